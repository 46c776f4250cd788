/*
 * Turns rewards into the objects that clients read, at three stages: promised, waiting in a
 * bundle, and redeemed. Pending builds on Promised, and both Promised and Redeemed rest on
 * ValueOf, so a kind keeps its value type before and after the claim. A named card is shown as a
 * pack at each stage. Nothing is changed here; the giving is already done when Redeemed is called.
 */
using Velmora.Server.Cards;
using Velmora.Server.Players;

namespace Velmora.Server.Rewards;

/// <summary>Rewards as clients get them. Their documents pick a value's members by the name of its type.</summary>
sealed class RewardAnswers(CardAnswers cards)
{
    /// <summary>Clients take cards only out of packs: a named card waits and arrives in one that looks like this.</summary>
    const string Signing = "swap_signing";

    sealed record RewardAmount(int Value);
    sealed record PackName(string Name);
    sealed record LeagueId(int Value);
    sealed record LeagueTierId(int Value);
    sealed record LeagueStatBoostsRewardValue(int StatBoostId);
    /// <summary>
    /// Name stays null when a bought pack is opened, since Pack passes only the cards.
    /// </summary>
    sealed record PackCards(IEnumerable<object> Cards, string? Name = null);

    /// <summary>What is still to be won or claimed.</summary>
    public static object Promised(string kind, string value) =>
        kind == RewardKind.Card ? Promised(RewardKind.Pack, Signing) : new { rewardKind = kind, rewardValue = ValueOf(kind, value) };

    /// <summary>
    /// A bundle leaves the player's list when it is redeemed, so whatever is listed here is
    /// unclaimed.
    /// </summary>
    public static object Pending(RewardBundle bundle) => new
    {
        bundleId = bundle.Id,
        bundleKind = bundle.Kind,
        sourceId = bundle.Source,
        rewards = bundle.Rewards.Select(reward => new { id = reward.Id, bundleId = bundle.Id, claimed = false, reward = Promised(reward.Kind, reward.Value) }),
    };

    /// <summary>
    /// Cards decide the shape first, then amounts. An amount tells what was really added: of 50
    /// stamina with room for 30 it says 30, not the promised 50. An unlock has Amount 0, so its own
    /// value is kept.
    /// </summary>
    public object Redeemed(Player player, string bundleId, GivenReward given) => new
    {
        id = given.Reward.Id,
        bundleId,
        rewardKind = given.Cards is null ? given.Reward.Kind : RewardKind.Pack,
        redeemedRewardValue = given.Cards is { } drawn ? new PackCards(cards.Cards(player, drawn), given.Reward.Kind == RewardKind.Pack ? given.Reward.Value : Signing)
            : ValueOf(given.Reward.Kind, given.Reward.Value) is var value && value is RewardAmount ? new RewardAmount(given.Amount)
            : value,
    };

    public object Pack(Player player, IEnumerable<OwnedCard> drawn) => new PackCards(cards.Cards(player, drawn));

    static object ValueOf(string kind, string value)
    {
        // A pack's key is no number and reads as 0 here, which does no harm because PackName takes
        // the text itself.
        var number = int.TryParse(value, out var read) ? read : 0;
        return kind switch
        {
            RewardKind.Pack => new PackName(value),
            RewardKind.League => new LeagueId(number),
            RewardKind.LeagueTier => new LeagueTierId(number),
            RewardKind.LeagueBoost => new LeagueStatBoostsRewardValue(number),
            _ => new RewardAmount(number),
        };
    }
}
