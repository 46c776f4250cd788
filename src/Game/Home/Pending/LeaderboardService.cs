namespace Velmora.Game;

/// <summary>Nobody is ranked yet.</summary>
public sealed class LeaderboardService
{
    public Task FetchAllLeaderboards() => Task.CompletedTask;
}
