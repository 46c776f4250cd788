namespace Velmora.Game.GameStates;

/// <summary>The player has confirmed that he signs out. Whoever holds anything of him forgets it.</summary>
public readonly record struct LogOutEvent;
