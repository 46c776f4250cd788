using Velmora.Game.App;
using Velmora.Game.Cards;
using Velmora.Game.Collection;
using Velmora.Game.Daily;
using Velmora.Game.Events;
using Velmora.Game.Home;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Shop;
using Velmora.Game.Social;

namespace Velmora.Game.Composition;

/// <summary>What each feature has for the home screen. A new greeting is one class and its place in this order.</summary>
public sealed class GameHome(
    MaintenanceGreeting maintenance, StreakGreeting streak, VersusGreeting versus, TwoTeamGreeting twoTeams, LeftoversGreeting leftovers, LinkGreeting links,
    FriendsGreeting friends, MessageGreeting messages, StageEndGreeting stageEnd, LeagueNewsGreeting leagueNews,
    DateTimeUtil time, PlayerManager player, SupportDesk support, CollectionService collection, CardUpgradeService upgrades, LeaderboardService boards,
    DailyDrillsService drills) : IHomeTable
{
    public IReadOnlyList<IHomeGreeting> Greetings { get; } = [maintenance, streak, versus, twoTeams, leftovers, links, friends, messages, stageEnd, leagueNews];

    public IReadOnlyList<Func<Task>> Fetches { get; } =
    [
        time.TryInitializeAsync,
        player.UpdateGlobalRanking,
        support.RequestUnreadMessageCount,
        collection.Fetch,
        upgrades.FetchDiscountedCards,
        () => boards.FetchAllLeaderboards(leftovers.Listing),
        () => drills.GetLatest(forceUpdate: true, doAutoClaimReward: true),
    ];
}
