using Microsoft.Extensions.DependencyInjection;
using Velmora.Server;
using Velmora.Server.Changes;
using Velmora.Server.Matches;
using Velmora.Server.Rewards;
using Velmora.Server.Shop;
using Velmora.Server.Storage;
using StoredPlayer = Velmora.Server.Players.Player;

namespace Velmora.Tests;

/// <summary>A second bookkeeping inside the server: a row for everything that brings or costs coins and cards, written together with it.</summary>
sealed class Ledger(Database data) : IListener<ItemBought>, IListener<BundleClaimed>, IListener<MatchEnded>
{
    public const string Given = "given", Bought = "bought", Claimed = "claimed", Played = "played", Swapped = "swapped";

    /// <param name="What">For a claim, the bundle's kind and source.</param>
    public sealed record Entry(string Kind, string What, int Coins = 0, int Cards = 0);

    /// <summary>A row is written, and not yet on the disk.</summary>
    public Action Writing { get; set; } = () => { };

    public List<Entry> Entries => data.All("select * from ledger", row => new Entry(row.GetString(0), row.GetString(1), row.GetInt32(2), row.GetInt32(3)));

    public static GameServerOptions HangInto(GameServerOptions options) => options with { Extend = HangIn };

    public static string NameOf(RewardBundle bundle) => $"{bundle.Kind} {bundle.Source}";

    /// <summary>Nobody announces a swap: it is known by its receipt.</summary>
    public static IEnumerable<Entry> Receipts(StoredPlayer club) =>
        club.Swaps.Where(swap => swap.Receipt != null).Select(swap => new Entry(Swapped, swap.Id, Cards: -swap.Receipt!.Cards.Count));

    public void Hear(Transaction transaction, ItemBought item) => Write(new(Bought, item.Ware.Id, -item.Ware.Cost.Price));

    public void Hear(Transaction transaction, MatchEnded match) => Write(new(Played, match.MatchId));

    public void Hear(Transaction transaction, BundleClaimed claim) => Write(new(Claimed, NameOf(claim.Bundle),
        claim.Given.Where(given => given.Reward.Kind == "COINS").Sum(given => given.Amount), claim.Given.Sum(given => given.Cards?.Count ?? 0)));

    public void Write(Entry entry)
    {
        data.Run("insert into ledger values ($kind, $what, $coins, $cards)", ("$kind", entry.Kind), ("$what", entry.What), ("$coins", entry.Coins), ("$cards", entry.Cards));
        Writing();
    }

    static void HangIn(IServiceCollection services)
    {
        services.HangIn(typeof(Ledger));
        services.HangIn(typeof(Tables));
    }

    sealed class Tables : ITables
    {
        public string Name => "ledger";

        public string[] Steps => ["create table ledger (kind text, what text, coins integer, cards integer)"];

        public string Forget => "select $player";
    }
}
