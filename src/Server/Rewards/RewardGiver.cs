using System.Globalization;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;

namespace Velmora.Server.Rewards;

/// <summary>The one road of every prize: it waits in a bundle, and is given when the player claims that, once.</summary>
sealed class RewardGiver(World world, SecretDice chance)
{
    /// <summary>Clients show no more of one bundle.</summary>
    const int MostPacks = 2;

    /// <summary>Lets the rewards wait for the player. Amounts of one kind are added up; amounts of 0 are left out.</summary>
    /// <param name="kind">One of <see cref="BundleKind"/>.</param>
    /// <returns>The bundle; one with nothing in it doesn't wait.</returns>
    public RewardBundle Promise(Player player, string kind, string source, params IEnumerable<Reward> rewards)
    {
        var id = Guid.NewGuid().ToString();
        var bundle = new RewardBundle(id, kind, source, [.. Merge([.. rewards]).Select((reward, i) => new BundledReward($"{id}/{i}", reward.Kind, reward.Value))]);
        var packs = bundle.Rewards.Where(reward => reward.Kind == RewardKind.Pack).Select(reward => FindPack(reward.Value)).ToList();
        ArgumentOutOfRangeException.ThrowIfGreaterThan(packs.Count, MostPacks);
        if (bundle.Rewards.Count > 0)
            player.Bundles.Add(bundle);
        return bundle;
    }

    /// <summary>A pack that was bought. It waits as a bundle until it is opened, so it can't be lost on the way.</summary>
    /// <returns>The id under which clients open it.</returns>
    public string GrantPack(Player player, string key) => Promise(player, BundleKind.Shop, key, new Reward(RewardKind.Pack, key)).Id;

    /// <exception cref="Refusal">No such bundle waits for this player.</exception>
    public IReadOnlyList<GivenReward> Redeem(Transaction transaction, Player player, string bundleId)
    {
        var bundle = player.Bundles.Find(waiting => waiting.Id == bundleId) ?? throw new Refusal("This reward isn't waiting for you.", "reward_not_pending");
        player.Bundles.Remove(bundle);
        List<GivenReward> given = [.. bundle.Rewards.Select(reward => Give(transaction, player, reward))];
        transaction.Announce(new BundleClaimed(player, bundle, given));
        return given;
    }

    /// <summary>Takes all of one kind out of the bundles that wait.</summary>
    /// <returns>How much it was.</returns>
    public static int TakeBack(Player player, string kind)
    {
        var waiting = player.Bundles.SelectMany(bundle => bundle.Rewards).Where(reward => reward.Kind == kind).Sum(reward => Number(reward.Value));
        for (var i = 0; i < player.Bundles.Count; i++)
            player.Bundles[i] = player.Bundles[i] with { Rewards = [.. player.Bundles[i].Rewards.Where(reward => reward.Kind != kind)] };
        player.Bundles.RemoveAll(bundle => bundle.Rewards.Count == 0);
        return waiting;
    }

    GivenReward Give(Transaction transaction, Player player, BundledReward reward)
    {
        if (reward.Kind == RewardKind.Pack)
            return new(reward, Cards: Open(transaction, player, new PackDrum(world, FindPack(reward.Value), transaction.Now).Draw(chance.For(player))));
        // players see it come in a pack, too
        if (reward.Kind == RewardKind.Card)
            return new(reward, Cards: Open(transaction, player, [world.Footballer(Number(reward.Value))]));
        if (!IsAmount(reward.Kind))
        {
            player.Unlocks.Add(reward);
            return new(reward);
        }
        var won = Number(reward.Value);
        var amount = Math.Clamp(CapOf(reward.Kind) - player.Amount(reward.Kind), 0, won);
        if (amount < won)
            Keep(player, new(reward.Kind, $"{won - amount}"));
        if (reward.Kind == RewardKind.Supporters)
            player.Supporters += amount;
        else
            player.Earn(reward.Kind, amount);
        return new(reward, amount);
    }

    /// <summary>What finds no room goes on waiting, in one bundle.</summary>
    void Keep(Player player, Reward rest)
    {
        var kept = player.Bundles.Find(bundle => bundle.Source == BundleKind.NoRoom)?.Rewards.Select(reward => new Reward(reward.Kind, reward.Value));
        player.Bundles.RemoveAll(bundle => bundle.Source == BundleKind.NoRoom);
        Promise(player, BundleKind.TrackTask, BundleKind.NoRoom, [rest, .. kept ?? []]);
    }

    static List<OwnedCard> Open(Transaction transaction, Player player, IEnumerable<Footballer> footballers)
    {
        List<OwnedCard> cards = [.. footballers.Select(footballer => new OwnedCard { Id = Guid.NewGuid().ToString(), Footballer = footballer.Id, StaminaAt = transaction.Now })];
        player.Cards.AddRange(cards);
        transaction.Announce(new PackOpened(player, cards));
        return cards;
    }

    Pack FindPack(string key) => Array.Find(world.Shop.Packs, pack => pack.Key == key) ?? throw new ArgumentException($"There is no pack \"{key}\".");

    int CapOf(string kind) => kind switch
    {
        Currency.Stamina => world.Economy.Stamina.Cap,
        Currency.Injury => world.Economy.Injury.Cap,
        _ => int.MaxValue,
    };

    /// <summary>Clients count only the first amount of a kind.</summary>
    static IEnumerable<Reward> Merge(List<Reward> rewards) => rewards
        .Where(reward => IsAmount(reward.Kind)).GroupBy(reward => reward.Kind, reward => Number(reward.Value)).Where(kind => kind.Sum() > 0)
        .Select(kind => new Reward(kind.Key, kind.Sum().ToString(CultureInfo.InvariantCulture)))
        .Concat(rewards.Where(reward => !IsAmount(reward.Kind)));

    static bool IsAmount(string kind) => kind switch
    {
        RewardKind.Pack or RewardKind.Card or RewardKind.League or RewardKind.LeagueTier or RewardKind.LeagueBoost or RewardKind.ScoutRefresh => false,
        RewardKind.ScoutPoints => true,
        RewardKind.Supporters or RewardKind.EventTokens or RewardKind.WeeklyPoints or RewardKind.ShopCoins or Currency.Stamina or Currency.Injury => true,
        _ => Currency.Money.Contains(kind) ? true : throw new ArgumentException($"Nobody can be given \"{kind}\"."),
    };

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
