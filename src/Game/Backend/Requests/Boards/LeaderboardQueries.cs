namespace Velmora.Game.Backend;

/// <summary>Where the server shows a leaderboard in the browser. The game can do without.</summary>
public sealed class GetLeaderboardUrlQuery() : BackendQuery<LeaderboardPageSettings>("init.leaderboard", "query Init { init { leaderboard { leaderboardUrl isActive } } }")
{
    public override bool NeedsPlayer => false;

    public override bool IsQuiet => true;
}

public sealed record LeaderboardPageSettings(string? LeaderboardUrl);

/// <summary>Lets that page know the player, once.</summary>
public sealed class GetLeaderboardPageCodeQuery() : BackendQuery<string>("user.leaderboardPageCode", "query User { user { leaderboardPageCode } }");

public sealed class FetchLeaderboardQuery(ELeaderboardType type) : BackendQuery<VelmoraLeaderboard>(
    "user.leaderboard",
    $$"""query User($request:GetLeaderboardInput!) { user { leaderboard(request:$request) { startTime endTime top20 { {{Position}} } userPosition { {{Position}} } } } }""",
    new { request = new { leaderboardType = $"{type}", leaderboardSourceId = (string?)null } })
{
    const string Position = "score rank username userId crestUrl isBlacklisted";
}
