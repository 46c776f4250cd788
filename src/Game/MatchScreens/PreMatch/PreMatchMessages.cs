namespace Velmora.Game.MatchScreens;

/// <summary>The steps before a match, in their order.</summary>
public enum PreMatchSubState
{
    GameModeIntro = 0,
    Matching = 1,
    Reveal = 2,
    Profile = 3,
    HomeSquad = 4,
    AwaySquad = 5,
    KickOff = 6,
}

/// <summary>The player is done with this step.</summary>
public readonly record struct PreMatchNextEvent(PreMatchSubState SubState);

/// <summary>The kick-off has been shown.</summary>
public readonly record struct OnPreMatchFinishedEvent;
