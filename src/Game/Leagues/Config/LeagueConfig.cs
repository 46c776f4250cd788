using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

public sealed class LeagueConfig
{
    public required int Id { get; init; }
    public required string Name { get; init; }
    public string NameLocalizationKey { get; init; } = "";

    /// <summary>A country's, or that of a league which belongs to none, such as "U23".</summary>
    public string CountryCode { get; init; } = "";

    public string LeagueRewardTrackId { get; init; } = "";
    public List<LeagueTierConfig> Tiers { get; init; } = [];
    public string SquadBuildingBackgroundTextureUrl { get; init; } = "";
    public Story Story { get; init; } = new();
    public LeagueUnlockRequirement? InitialUnlockRequirement { get; init; }

    /// <summary>Only a league that is open for a time has them.</summary>
    public DateTime? LeagueStartTime { get; set; }
    public DateTime? LeagueEndTime { get; set; }

    /// <summary>The steps of the prestige track, as they were last fetched.</summary>
    public List<LeagueRewardConfig> LeagueRewards { get; set; } = [];

    /// <summary>None when something else opens it, or nothing.</summary>
    public int? ClubLevelToUnlock => InitialUnlockRequirement is { ObjectiveType: "ClubProgression" } requirement ? requirement.ObjectiveTarget : null;

    /// <summary>The tutorial's league and those that are open only for a time aren't on the map.</summary>
    public bool IsSelectable => Id != GameConstants.Ftue.FTUE_LEAGUE_ID && LeagueStartTime == null && LeagueEndTime == null;

    public string StadiumURL => $"IMG_{Name}";
    public string FullNameLocalizationTerm => "Leagues/" + NameLocalizationKey;
}
