namespace Velmora.Server.Tutorial;

/// <summary>What a player has had of the tutorials.</summary>
public sealed class TutorialProgress
{
    /// <summary>When the tutorial of stamina gave him its refills.</summary>
    public DateTimeOffset? StaminaAt { get; set; }

    /// <summary>When the tutorial of upgrades paid for one.</summary>
    public DateTimeOffset? UpgradeAt { get; set; }

    /// <summary>The ids of the scripted matches that he has finished.</summary>
    public SortedSet<string> Matches { get; init; } = [];
}
