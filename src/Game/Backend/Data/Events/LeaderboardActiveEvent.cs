/*
 * Ties the event's round to its ranking and to the player's status in it. Event and Leaderboard
 * can each be null, so check them before going deeper.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>The event in which pairs of players are ranked, and how far the player has come in it.</summary>
public sealed class LeaderboardActiveEvent
{
    public LeaderboardEventStatus Status { get; set; }
    public Leaderboard? Leaderboard { get; set; }
    public Event? Event { get; set; }
}

/// <summary>
/// None is -1, so a status that nothing sets holds ACTIVE, the value 0.
/// </summary>
[JsonConverter(typeof(OpenEnumConverter))]
public enum LeaderboardEventStatus
{
    None = -1,
    ACTIVE = 0,
    JOINED = 1,
    PARTNERED = 2,
    COMPLETED = 3,
}

public sealed class Leaderboard
{
    /// <summary>Invites a partner.</summary>
    public string InviteCode { get; set; } = "";

    public EventUserPosition? UserPosition { get; set; }

    /// <summary>
    /// The JSON name repeats that of the enclosing object, so the rows lie at
    /// leaderboard.leaderboard.
    /// </summary>
    [JsonProperty("leaderboard")]
    public List<EventUserPosition> LeaderboardList { get; set; } = [];

    public string RewardBundleId { get; set; } = "";
    public bool RewardsProcessed { get; set; }
}

/// <summary>
/// Serves for a row of the list and for the player's own place alike; points are summed here, while
/// the rank stands on each user.
/// </summary>
public sealed class EventUserPosition
{
    public int TotalPoints { get; set; }
    public EventUser? User { get; set; }
    public EventUser? Partner { get; set; }
}

public sealed class EventUser
{
    public string UserId { get; set; } = "";
    public string Username { get; set; } = "";
    public int Rank { get; set; }
    public int UserPoints { get; set; }
    public string CrestUrl { get; set; } = "";
}
