/*
 * Pairs, row by row, a function that tells when something is due with one that fetches what
 * follows. Most rows pass on a time that their service holds; others give Renewal.Overdue while a
 * condition holds, such as an open screen, and null otherwise. Both halves are functions, so each
 * call reads the service's present state, and a fetch can move the next end without the table
 * being rebuilt.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Daily;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Shop;
using Velmora.Game.Social;
using Velmora.Game.TalentScout;

namespace Velmora.Game.Composition;

/// <summary>What ends by itself: when, and how what follows is fetched. A feature whose data end has a row here, and no clock of its own.</summary>
public sealed class GameRenewals(
    ShopService shop, AdsService ads, CardUpgradeService upgrades, DailyDrillsService drills, DailyRewardsService streak, SwapsService swaps, TalentScoutService scout,
    VersusEventService versus, StageEventService stage, LeaderboardService boards, LeagueService leagues, PlayerManager player, DateTimeUtil time, IViewService views) : IRenewalTable
{
    /// <summary>
    /// Used by both halves of its row, so that the board whose end is watched is also the one
    /// fetched.
    /// </summary>
    const ELeaderboardType WeeklyBoard = ELeaderboardType.WEEKLY_LEAGUE_POINTS;

    /// <summary>
    /// The last row reports the next change of condition only while one of these is open, and null
    /// on other screens; a new screen that shows condition needs its key here.
    /// </summary>
    static readonly EViewKey[] ScreensWithCards = [EViewKey.MainMenu, EViewKey.Squad, EViewKey.SquadCollection, EViewKey.LeagueSquadBuilding];

    public IReadOnlyList<Renewal> All { get; } =
    [
        // by its word all others count
        new(() => time.HasSlept ? Renewal.Overdue : null, time.TryInitializeAsync),
        new(() => shop.NextEnd, () => shop.GetLatest(forceUpdate: true)),
        new(() => views.IsOpen(EViewKey.Shop) && shop.AwaitsSellCards ? Renewal.Overdue : null, shop.UpdateSellingCards),
        new(() => ads.NextReset, ads.GetAdsData),
        new(() => upgrades.NextEnd, upgrades.FetchDiscountedCards),
        new(() => drills.NextEnd, () => drills.GetLatest(forceUpdate: true, doAutoClaimReward: false)),
        new(() => streak.NextReward, streak.RequestDailyRewards),
        new(() => swaps.NextEnd, swaps.Refresh),
        new(() => scout.NextEnd, scout.RenewDeal),
        new(() => scout.TrackEnd, scout.RenewTrack),
        new(() => versus.NextEnd, versus.GetLatest),
        new(() => stage.NextChange, stage.FetchActiveStageEvent),
        new(() => boards.GetEnd(WeeklyBoard), () => boards.FetchLeaderboard(WeeklyBoard)),
        new(() => boards.NextEventEnd, boards.RefreshWidget),
        new(() => leagues.NextWindowEnd, leagues.RefreshWindows),
        // home tells the next match's number
        new(() => views.IsOpen(EViewKey.MainMenu) && leagues.Outdated != null ? Renewal.Overdue : null, leagues.RefreshOutdated),
        // rest and healing have no end, but are seen
        new(() => ScreensWithCards.Any(views.IsOpen) ? player.NextConditionChange : null, player.RefreshCondition),
    ];
}
