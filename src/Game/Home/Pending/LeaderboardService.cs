/*
 * Both fetches finish at once without asking for anything, so awaiting callers go straight on.
 */
using Velmora.Game.Backend;

namespace Velmora.Game.Home;

/// <summary>Nobody is ranked yet.</summary>
public sealed class LeaderboardService
{
    public Task FetchAllLeaderboards() => Task.CompletedTask;

    public Task FetchLeaderboard(ELeaderboardType type) => Task.CompletedTask;
}
