namespace Velmora.Game.Home;

/// <summary>Nobody is ranked yet.</summary>
public sealed class LeaderboardService
{
    public Task FetchAllLeaderboards() => Task.CompletedTask;
}
