using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Home;

public sealed record LeaderboardInfo(ELeaderboardType LeaderboardType, Action? OnClose = null);

public sealed record PlayerProfileViewInfo(string UserId, bool CanEditProfile);

/// <summary>Boards and profiles have no screens yet: both only say so.</summary>
public sealed class SocialViews(IViewService views, IGameStateService states)
{
    public Task ShowLeaderboard(LeaderboardInfo info) =>
        views.ShowViewAsync(EViewKey.Leaderboard, new ComingSoonInfo($"Social/Leaderboard/{info.LeaderboardType}_Title"));

    public Task ShowProfile(PlayerProfileViewInfo info) => states.SetStateAsync(EGameState.PlayerProfile);
}
