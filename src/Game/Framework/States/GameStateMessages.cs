namespace Velmora.Game.Framework;

/// <summary>Asks for a change of state. An awaited publish ends when the change has.</summary>
/// <param name="AfterError">Also clears away what lies over the state screens, and begins the welcome state anew when the game is already there.</param>
public readonly record struct GameStateChangeEvent(EGameState State, bool AfterError = false);

/// <summary>A change of state has begun.</summary>
public readonly record struct LoadStateStartedEvent;

/// <summary>A change of state has reached its target.</summary>
public readonly record struct LoadStateCompletedEvent;
