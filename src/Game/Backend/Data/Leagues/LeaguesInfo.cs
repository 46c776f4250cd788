/*
 * Describes a league as JSON carries it: its looks, its tiers, its time span and the objective
 * that unlocks it. Attributes map the members whose JSON names differ, so renaming such a member
 * leaves the reading intact, while renaming another one breaks it.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>One league with its tiers.</summary>
public sealed class LeaguesInfo
{
    public int ID { get; set; }
    public string Name { get; set; } = "";
    public string NameLocalizationKey { get; set; } = "";
    public string LeagueRewardDisplay { get; set; } = "";
    public string LeagueAssetId { get; set; } = "";
    public List<Tier> Tiers { get; set; } = [];

    [JsonProperty("leagueCountryCode")]
    public string CountryCode { get; set; } = "";

    /// <summary>The id of the league's reward track.</summary>
    public string LeagueRewardTrack { get; set; } = "";

    [JsonProperty("squadBuildingBackground")]
    public string SquadBuildingBackgroundUrl { get; set; } = "";

    public Story? Story { get; set; }
    /// <summary>
    /// Null when no objective was told.
    /// </summary>
    public LeagueUnlockRequirement? InitialUnlockRequirement { get; set; }

    [JsonProperty("startTime")]
    public DateTime? LeagueStartTime { get; set; }

    /// <summary>
    /// Without an end this is null, and now &lt; LeagueEndTime is then false, so test for null
    /// first.
    /// </summary>
    [JsonProperty("endTime")]
    public DateTime? LeagueEndTime { get; set; }
}

/// <summary>The objective that opens a league.</summary>
public sealed class LeagueUnlockRequirement
{
    public string ObjectiveType { get; set; } = "";
    public string ObjectiveTargetType { get; set; } = "";
    public int ObjectiveTarget { get; set; }

    /// <summary>
    /// Json.NET overlooks case but not spelling, so "localisation" needs this mapping.
    /// </summary>
    [JsonProperty("objectiveLocalisationKey")]
    public string ObjectiveLocalizationKey { get; set; } = "";

    [JsonProperty("sourceLeague")]
    public string SourceLeagueLocalizationKey { get; set; } = "";
}
