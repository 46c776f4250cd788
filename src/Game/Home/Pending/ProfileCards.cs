using Velmora.Game.Backend;

namespace Velmora.Game.Home;

/// <summary>Until there are profiles, nobody shows cards on one.</summary>
public static class ProfileCards
{
    public static Task<PlayerProfile?> GetPlayerProfile(string userId) => Task.FromResult<PlayerProfile?>(null);
}
