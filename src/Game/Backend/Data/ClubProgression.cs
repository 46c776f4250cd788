using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>How far the player's club has come.</summary>
public sealed class UserClubProgression
{
    public int SupportersCount { get; set; }

    /// <summary>As the player reads it, from 1 on.</summary>
    public int Level { get; set; }

    /// <summary>The place of the reached level in the table, from 0 on.</summary>
    public int Id { get; set; }
}

/// <summary>How far another player's club has come, as the profile tells it.</summary>
public sealed class ClubProgression
{
    public int Id { get; set; }
    public int Level { get; set; }

    [JsonProperty("supportersCount")]
    public string SupporterCount { get; set; } = "";
}

/// <summary>A level that clubs can reach, with what it brings.</summary>
public sealed class ClubLevel
{
    /// <summary>The level's place in the table, from 0 on.</summary>
    public int Id { get; set; }

    [JsonProperty("neededSupporters")]
    public int TotalNeededSupporters { get; set; }

    public List<ClubProgressionReward> Rewards { get; set; } = [];
}

public sealed class ClubProgressionReward
{
    public string Kind { get; set; } = "";
    public string Value { get; set; } = "";
}
