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
        if (!_leaderboards.Leaderboards.ContainsKey(HomeLeaderboardWidget.Type)) return;
        LeaderboardWidget.IsActive = true;
        LeaderboardWidget.Init();
        LeaderboardWidget.RequestContainerUpdate();
    }
}
