namespace Velmora.Game.Squad;

/// <summary>Which part of the squad screen is shown.</summary>
public enum ESquadScreenState
{
    Pitch = 0,
    Subs = 1,
    Collection = 2,
}

/// <summary>What the player is doing with a card.</summary>
public enum ESquadActionState
{
    Idle = 0,
    ExpendedCard = 1,
    Dragging = 2,
    SwapOverlay = 3,
    FreeSwap = 4,
    Updating = 5,
    Inspector = 6,
    SwapWith = 7,
}

/// <summary>Why the squad screen is open.</summary>
public enum ESquadContextState
{
    FullSquad = 0,
    PreGameHome = 1,
    PreGameAway = 2,
    HalfTime = 3,
}
