/*
 * Describes a tier as JSON brings it: its place in a league, its season, its opponents and what
 * opens it. Tier holds an optional UnlockRequirement, which in turn lists the cards that are asked
 * for. These classes only carry the conditions; nothing here checks them.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>One tier of a league.</summary>
public sealed class Tier
{
    public int Id { get; set; }
    public int LeagueId { get; set; }
    public string Name { get; set; } = "";

    /// <summary>
    /// Read from the key "tier", and separate from Id, which is what CompletedTierIds and the like
    /// refer to.
    /// </summary>
    [JsonProperty("tier")]
    public int TierLevel { get; set; }

    public int MatchesPerSeason { get; set; }

    /// <summary>The id of the season's reward track.</summary>
    public string SeasonRewardTrack { get; set; } = "";

    /// <summary>
    /// Null when the JSON names no requirement, so test it before reading its members.
    /// </summary>
    [JsonProperty("tierRequirement")]
    public UnlockRequirement? UnlockRequirement { get; set; }

    public List<TraitsEffect> TraitsEffects { get; set; } = [];
    public List<string> OpponentSquadIds { get; set; } = [];

    [JsonProperty("quickMatchBackground")]
    public string QuickMatchBackgroundUrl { get; set; } = "";

    public int TargetTeamOvr { get; set; }
}

/// <summary>What opens a tier.</summary>
public sealed class UnlockRequirement
{
    public string Name { get; set; } = "";
    /// <summary>
    /// Null means that no level was given, which stays distinct from a given 0.
    /// </summary>
    public int? MinimumClubLevel { get; set; }
    public int? PreviousSeasonPoints { get; set; }
    public List<int> UnlockedLeagueIds { get; set; } = [];
    public List<int> CompletedTierIds { get; set; } = [];
    public List<CardRequirement> CardRequirements { get; set; } = [];
}

/// <summary>
/// Count and rating are each nullable, so a requirement may carry one, both or neither.
/// </summary>
public sealed record CardRequirement(string RequirementType, string RequirementValue, int? NumberOfCards, int? MinimumOvr);

/// <summary>A trait whose effect a league or tier multiplies.</summary>
public sealed record TraitsEffect(string TraitName, int TraitId, int EffectMultiplier);
