using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>
/// What the client remembers of a player on every machine. The server keeps it and doesn't read it, but other versions of the game do:
/// the names in quotes never change.
/// </summary>
public sealed class ClientGameStateObject
{
    /// <summary>The player has taken the free gems.</summary>
    [JsonProperty("gemReceived")]
    public bool GemReceived { get; set; }

    [JsonProperty("newLeaguePopupShown")]
    public bool NewLeaguePopupShown { get; set; }

    [JsonProperty("gameIntroFtueDone")]
    public bool GameIntroFtueDone { get; set; }

    /// <summary>The season of the tutorial that is being played.</summary>
    [JsonProperty("ftueCurrentMatch")]
    public int FtueCurrentMatch { get; set; }

    [JsonProperty("ftueLastCompletedSeason")]
    public int FtueLastCompletedSeason { get; set; }

    [JsonProperty("ftueCollectionSetIntroduced")]
    public bool FtueCollectionSetIntroduced { get; set; }

    /// <summary>The tutorial's finished steps and the chosen star, under their keys in the preferences.</summary>
    [JsonProperty("ftueMarkers", NullValueHandling = NullValueHandling.Ignore)]
    public Dictionary<string, string>? FtueMarkers { get; set; }

    [JsonProperty("lastPlayedLeague")]
    public LastPlayedLeague? LastPlayedLeague { get; set; }

    /// <summary>The stories of two earlier versus events, from before <see cref="DueloIdIntroPlayed"/>.</summary>
    [JsonProperty("quilletIntroPlayed")]
    public bool DueloQuilletIntroPlayed { get; set; }

    [JsonProperty("dorrowIntroPlayed")]
    public bool DueloDorrowIntroPlayed { get; set; }

    /// <summary>The versus event whose story the player has seen.</summary>
    [JsonProperty("dueloIdIntroPlayed")]
    public string? DueloIdIntroPlayed { get; set; }

    /// <summary>When the player last looked for friends who came by his invitation, in UTC.</summary>
    [JsonProperty("socialLastCheckDateNewFriend")]
    public DateTime? SocialLastCheckDateNewFriend { get; set; }

    /// <summary>In UTC.</summary>
    [JsonProperty("TimeFirstOpen")]
    public DateTime? TimeFirstOpen { get; set; }

    /// <summary>It has been told that the player came back after a day.</summary>
    [JsonProperty("retentionSet")]
    public bool D1RetentionSet { get; set; }

    /// <summary>Those that the player has seen, each once.</summary>
    [JsonProperty("announcements")]
    public List<AnnouncementData>? Announcements { get; set; }

    /// <summary>What the player was last shown on each leaderboard.</summary>
    [JsonProperty("leaderboardLastPosition")]
    public List<LeaderboardLastPosition>? LeaderboardLastPosition { get; set; }

    /// <summary>The player knows how a free kick is taken.</summary>
    [JsonProperty("freeKickPlayed")]
    public bool FreeKickPlayedAtLeastOnce { get; set; }

    /// <summary>The partner event that the player joined last; a blank before the first.</summary>
    [JsonProperty("lastEventJoined")]
    public string? LastEventIdJoined { get; set; } = " ";

    /// <summary>A link that waits until it can be opened.</summary>
    [JsonProperty("DeeplinkUrl")]
    public string? DeeplinkUrl { get; set; }

    [JsonProperty("DeeplinkData")]
    public string? DeeplinkData { get; set; }

    public void SetAnnouncementSeen(string id, DateTime localTime)
    {
        Announcements ??= [];
        Announcements.RemoveAll(seen => seen.Id == id);
        Announcements.Add(new(id, localTime));
    }
}

/// <param name="LastSeen">By the clock of the machine where it was.</param>
public sealed record AnnouncementData([property: JsonProperty("id")] string Id, [property: JsonProperty("lastSeen")] DateTime LastSeen);

public sealed record LeaderboardLastPosition([property: JsonProperty("rank")] int Rank, [property: JsonProperty("leaderboardType")] ELeaderboardType Type);

public sealed record LastPlayedLeague(string RegionId, int LeagueId, int TierId);

public enum ELeaderboardType
{
    None = 0,
    COMPLETED_COLLECTIONS = 1,
    DUELO_X_CONTRIBUTION = 2,
    WEEKLY_LEAGUE_POINTS = 3,
}
