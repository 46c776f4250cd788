namespace Velmora.Game;

/// <summary>Asks for a change of state. An awaited publish ends when the change has.</summary>
public readonly record struct GameStateChangeEvent(EGameState State);

/// <summary>A change of state has begun.</summary>
public readonly record struct LoadStateStartedEvent;

/// <summary>A change of state has reached its target.</summary>
public readonly record struct LoadStateCompletedEvent;
