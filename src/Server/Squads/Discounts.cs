using Velmora.Server.Cards;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Server.Squads;

/// <summary>Each day some cards of every squad can be upgraded for less. Which ones follows from the day, so nothing is stored.</summary>
sealed class Discounts(World world, CardRules cards, SecretDice chance, GameServerOptions options)
{
    readonly Discount _rules = world.Upgrades.Discount;

    public int Percent => _rules.Percent;
    public DateTimeOffset Start => DateTimeOffset.UnixEpoch + Period * Math.Floor((options.Clock.GetUtcNow() - DateTimeOffset.UnixEpoch) / Period);
    public DateTimeOffset End => Start + Period;

    TimeSpan Period => TimeSpan.FromHours(_rules.Hours);

    public IEnumerable<OwnedCard> Of(Player player, Squad squad) => SquadRules.Cards(player, squad.Roster)
        .Where(card => card.Level < CardRules.LastLevel)
        .OrderBy(card => chance.For($"{player.Id}/discount/{card.Footballer}/{Start:O}").Next())
        .Take(_rules.Cards);

    public int Price(OwnedCard card) => cards.Coins(card) * (100 - Percent) / 100;

    /// <summary>What the next level costs this player today.</summary>
    public int Coins(Player player, OwnedCard card) =>
        player.Squads.Exists(squad => Of(player, squad).Contains(card)) ? Price(card) : cards.Coins(card);
}
