namespace Velmora.Game.MatchScreens;

/// <summary>The pace of a match and its grounds; the view's layout sets them.</summary>
public sealed class ShortMatchExperienceSettings
{
    /// <summary>After the player's first skip, every later moment of the match skips itself.</summary>
    public bool AutoSkipAfterFirstSkip { get; set; }

    /// <summary>Skills take part in duels, beside the traits.</summary>
    public bool ActivateShowSkills { get; set; }

    /// <summary>In seconds.</summary>
    public double BallAnimationDuration { get; set; } = 2;

    public int KickoffAnimationDurationMS { get; set; } = 1000;
    public int FirstNarrativeDurationMS { get; set; } = 700;
    public int DelayBeforePercentageReveal { get; set; } = 500;
    public int DelayAfterProbabilityShowMS { get; set; } = 300;
    public int DelayAfterTraitRevealMS { get; set; } = 200;
    public int DelayAfterProbabilityIntensityLessThanThreeMS { get; set; } = 1000;
    public int DelayAfterProbabilityNoTraitsMS { get; set; } = 1000;
    public int DelayAfterProbabilityWithTraitsMS { get; set; } = 500;

    /// <summary>So long stands the end of a skipped moment.</summary>
    public int FinalSkipDelayMS { get; set; } = 500;

    public List<BackgroundsPerDivision> BackgroundsPerDivision { get; } = [];
}
