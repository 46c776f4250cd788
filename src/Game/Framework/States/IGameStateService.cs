using R3;

namespace Velmora.Game.Framework;

/// <summary>Moves the game from one state to another.</summary>
public interface IGameStateService
{
    /// <summary>The state that the game has reached; none before the first change.</summary>
    VelmoraGameState? CurrentState { get; }

    /// <summary>The state asked for last, set before any hook of the change runs; 0 before the first change.</summary>
    ReadOnlyReactiveProperty<EGameState> CurrentStateRp { get; }

    /// <summary>Ends when the change has ended. A failure never reaches the caller: the player hears of it, and the game begins again at the welcome state.</summary>
    Task SetStateAsync(EGameState state, CancellationToken token = default);
}
