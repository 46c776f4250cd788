using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>The swaps that are offered for a while.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class ScheduledSwaps
{
    public DateTime StartTime { get; set; }
    public DateTime EndTime { get; set; }
    public List<ScheduledSwap> Swaps { get; set; } = [];
}

[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class ScheduledSwap
{
    public int Id { get; set; }
    public string Name { get; set; } = "";

    /// <summary>How often it can be completed in its schedule; 0 is without end.</summary>
    public int RepeatsPerCycle { get; set; }

    public int NumberOfCards { get; set; }
    public string SwapLocalizationKey { get; set; } = "";
    public string SwapLocalizationTitleKey { get; set; } = "";
    public TagTypes Difficulty { get; set; }

    /// <summary>The address of its picture.</summary>
    public string Background { get; set; } = "";

    public List<SwapRequirements> Requirements { get; set; } = [];
    public List<SwapReward> Rewards { get; set; } = [];

    public bool IsRepeatable => RepeatsPerCycle != 1;
    public string TitleTerm => $"Swaps/{SwapLocalizationTitleKey}";
    public string DescriptionTerm => $"Swaps/{SwapLocalizationKey}";
}

/// <summary>The labels of a swap.</summary>
[JsonConverter(typeof(OpenEnumConverter))]
public enum TagTypes
{
    None = -1,
    Repeatable = 0,
    Easy = 1,
    Medium = 2,
    Hard = 3,
}
