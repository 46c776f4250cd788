namespace Velmora.Game.MatchScreens;

/// <summary>Where the presentation of a half stands.</summary>
public enum ESequenceState
{
    None = 0,

    /// <summary>Before the kick-off, or the ball travels.</summary>
    MovingToNextEntry = 1,

    Entry = 2,
    Narrative = 3,
    ProbabilityAndBonuses = 4,

    /// <summary>A duel shows its outcome.</summary>
    FinalizeEntry = 5,

    SequenceComplete = 6,

    /// <summary>The next event has not arrived yet.</summary>
    WaitingEntry = 7,

    CardsIntro = 8,
    Skipping = 9,
}
