using Velmora.Game.Framework;

namespace Velmora.Game.Home;

public sealed record PlayerProfileViewInfo(string UserId, bool CanEditProfile);

/// <summary>Profiles have no screen yet: it only says so.</summary>
public sealed class SocialViews(IGameStateService states)
{
    public Task ShowProfile(PlayerProfileViewInfo info) => states.SetStateAsync(EGameState.PlayerProfile);
}
