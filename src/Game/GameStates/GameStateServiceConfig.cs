namespace Velmora.Game;

/// <summary>The state that the game's start asks for.</summary>
public sealed record GameStateServiceConfig(bool SetStateOnStart = true, EGameState InitialState = EGameState.Welcome);
