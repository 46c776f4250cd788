using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>A contest of two teams.</summary>
public sealed class VersusEventData
{
    public string EventId { get; set; } = "";

    /// <summary>A word in it tells the edition.</summary>
    public string EventName { get; set; } = "";

    public DateTime StartTime { get; set; }
    public DateTime? EndTime { get; set; }
    public string? EventBackgroundUrl { get; set; }

    /// <summary>The left side, then the right one.</summary>
    [JsonProperty("teams")]
    public List<VersusEventTeams> VersusEventTeams { get; set; } = [];

    [JsonIgnore]
    public VersusEventType Type { get; set; } = VersusEventType.None;

    [JsonIgnore]
    public VersusEventState State { get; set; }

    /// <summary>None before the player has joined.</summary>
    [JsonIgnore]
    public VersusEventPlayer? PlayerInfo { get; set; }

    [JsonIgnore]
    public TeamSide PlayerSide => (TeamSide)(VersusEventTeams.FindIndex(team => team.TeamId == PlayerInfo?.TeamId) + 1);

    /// <summary>A tie goes to the right side.</summary>
    [JsonIgnore]
    public TeamSide LeadingSide => VersusEventTeams[0].CurrentPoints > VersusEventTeams[1].CurrentPoints ? TeamSide.Left : TeamSide.Right;

    public bool IsRunning(DateTime now) => StartTime <= now && EndTime > now;
}

public sealed class VersusEventTeams
{
    public string TeamId { get; set; } = "";
    public string EventId { get; set; } = "";
    public string TeamName { get; set; } = "";
    public string? DivisionBackgroundUrl { get; set; }
    public string LeaderName { get; set; } = "";
    public string? LeaderPicUrl { get; set; }
    public int CurrentPoints { get; set; }
}

/// <summary>The player's part in an event.</summary>
public sealed class VersusEventPlayer
{
    public string TeamId { get; set; } = "";
    public int PlayerPointsContributed { get; set; }

    /// <summary>The prize of the end.</summary>
    public bool RewardsClaimed { get; set; }
}

/// <summary>An event that the player has joined.</summary>
public sealed record PlayerEvent(VersusEventData Event, VersusEventPlayer Player);

public enum VersusEventState
{
    /// <summary>No side is chosen.</summary>
    Default = 0,
    Active = 1,

    /// <summary>Its prize waits.</summary>
    Ended = 2,
    RewardClaimed = 3,
}

public enum TeamSide
{
    None = 0,
    Left = 1,
    Right = 2,
}

public enum VersusEventType
{
    None = -1,
    DueloIndonesia = 0,
    DueloBrazil = 1,
    DueloVireya = 2,
    DueloTorvane = 3,
    DueloXmas2024 = 4,
    DueloEnglandItaly = 5,
}
