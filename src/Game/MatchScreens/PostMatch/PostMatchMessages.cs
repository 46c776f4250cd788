namespace Velmora.Game.MatchScreens;

/// <summary>The player goes on from the result.</summary>
public readonly record struct PostMatchResultNextEvent;

/// <summary>The player wants to see the match's key events.</summary>
public readonly record struct PostMatchResultKeyEventsEvent;

/// <summary>The cards have their XP, and the player of the match has been seen.</summary>
public readonly record struct PostMatchXpAssignationEndedEvent;

public readonly record struct KeyEventClickedAnalyticEvent;
