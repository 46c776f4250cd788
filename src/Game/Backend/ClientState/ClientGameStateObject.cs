namespace Velmora.Game;

/// <summary>What the client remembers of a player on every machine. The server keeps it and doesn't read it. Times are UTC.</summary>
public sealed class ClientGameStateObject
{
    /// <summary>The player has taken the free gems.</summary>
    public bool GemReceived { get; set; }

    public bool NewLeaguePopupShown { get; set; }

    /// <summary>The season of the tutorial that is being played.</summary>
    public int FtueCurrentMatch { get; set; }

    public int FtueLastCompletedSeason { get; set; }
    public bool FtueCollectionSetIntroduced { get; set; }
    public LastPlayedLeague? LastPlayedLeague { get; set; }

    /// <summary>The versus event whose story the player has seen.</summary>
    public string? DueloIdIntroPlayed { get; set; }

    /// <summary>When the player last looked for friends who came by his invitation.</summary>
    public DateTime? SocialLastCheckDateNewFriend { get; set; }

    public DateTime? TimeFirstOpen { get; set; }

    /// <summary>It has been told that the player came back after a day.</summary>
    public bool D1RetentionSet { get; set; }

    /// <summary>When each announcement was last seen, under its id.</summary>
    public Dictionary<string, DateTime> Announcements { get; set; } = [];

    /// <summary>The rank that the player was last shown on each leaderboard.</summary>
    public Dictionary<ELeaderboardType, int> LeaderboardLastPosition { get; set; } = [];

    /// <summary>The player knows how a free kick is taken.</summary>
    public bool FreeKickPlayedAtLeastOnce { get; set; }

    /// <summary>The partner event that the player joined last.</summary>
    public string? LastEventIdJoined { get; set; }

    /// <summary>A link that waits until it can be opened.</summary>
    public string? DeeplinkUrl { get; set; }

    public string? DeeplinkData { get; set; }
}

public sealed record LastPlayedLeague(string RegionId, int LeagueId, int TierId);

public enum ELeaderboardType
{
    None = 0,
    COMPLETED_COLLECTIONS = 1,
    DUELO_X_CONTRIBUTION = 2,
    WEEKLY_LEAGUE_POINTS = 3,
}
