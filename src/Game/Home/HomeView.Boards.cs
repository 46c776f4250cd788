/*
 * Hides both leaderboard tiles, then lets detached waits bring them in, bound to the screen's
 * close token. The event tile is filled once EventReady holds. The week's tile, started only where
 * the experiment is on, waits for its fetch and is filled again on each RenewedEvent.
 */
using R3;
using Velmora.Game.App;
using Velmora.Game.Social;

namespace Velmora.Game.Home;

/// <summary>The tiles of the partner event and of the week's leaderboard. Each comes in when the server has told of it.</summary>
public partial class HomeView
{
    [Inject] readonly LeaderboardService _leaderboards = null!;

    void InitLeaderboardWidgets()
    {
        LeaderboardEventWidget.IsActive = LeaderboardWidget.IsActive = false;
        Detached.Run(() => InitLeaderboardEventWidget(CloseCancellationToken));
        if (_player.Experiments.LeaderboardEnabled) Detached.Run(() => InitLeaderboardWidget(CloseCancellationToken));
    }

    async Task InitLeaderboardEventWidget(CancellationToken token)
    {
        if (!_leaderboards.EventReady) await _frames.Until(() => _leaderboards.EventReady, token);
        LeaderboardEventWidget.Init(token, isHome: true);
    }

    async Task InitLeaderboardWidget(CancellationToken token)
    {
        if (_leaderboards.IsFetching(HomeLeaderboardWidget.Type)) await _frames.Until(() => !_leaderboards.IsFetching(HomeLeaderboardWidget.Type), token);
        ShowLeaderboard();
        _bus.Subscribe<RenewedEvent>(_ => ShowLeaderboard()).RegisterTo(token);
    }

    void ShowLeaderboard()
    {
        // A fetch can end without this board; a later renewal may still bring the tile in.
        if (!_leaderboards.Leaderboards.ContainsKey(HomeLeaderboardWidget.Type)) return;
        var wasActive = LeaderboardWidget.IsActive;
        LeaderboardWidget.IsActive = true;
        LeaderboardWidget.Init();
        // Only the step from hidden to shown makes home lay out and play its tiles again.
        if (!wasActive) LeaderboardWidget.RequestContainerUpdate();
    }
}
