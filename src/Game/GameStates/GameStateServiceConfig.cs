using Velmora.Game.Framework;

namespace Velmora.Game.GameStates;

/// <summary>The state that the game's start asks for.</summary>
public sealed record GameStateServiceConfig(bool SetStateOnStart = true, EGameState InitialState = EGameState.Welcome);
