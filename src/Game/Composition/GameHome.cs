/*
 * Hands home its fetches as functions that run only when called, so building the list requests
 * nothing; the drills are fetched here with automatic claiming of rewards, while their row in
 * GameRenewals fetches them without it.
 */
using Velmora.Game.App;
using Velmora.Game.Cards;
using Velmora.Game.Collection;
using Velmora.Game.Daily;
using Velmora.Game.Home;
using Velmora.Game.Social;

namespace Velmora.Game.Composition;

/// <summary>What home asks of each feature.</summary>
public sealed class GameHome(
    DateTimeUtil time, SupportDesk support, CollectionService collection, CardUpgradeService upgrades, LeaderboardService boards,
    LeftoversGreeting leftovers, DailyDrillsService drills) : IHomeTable
{
    public IReadOnlyList<Func<Task>> Fetches { get; } =
    [
        time.TryInitializeAsync,
        support.RequestUnreadMessageCount,
        collection.Fetch,
        upgrades.FetchDiscountedCards,
        () => boards.FetchAllLeaderboards(leftovers.Listing),
        () => drills.GetLatest(forceUpdate: true, doAutoClaimReward: true),
    ];
}
