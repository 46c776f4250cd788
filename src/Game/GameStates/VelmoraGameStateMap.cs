using Autofac;

namespace Velmora.Game;

/// <summary>The tree of the game's states. A new state is one class and one row here.</summary>
public sealed class VelmoraGameStateMap
{
    readonly Dictionary<EGameState, VelmoraGameState> _states;

    public VelmoraGameStateMap(ILifetimeScope game)
    {
        var initialization = new InitializationGameState();
        initialization.Inject(game);
        _states = new()
        {
            [EGameState.Initialization] = initialization,
            [EGameState.Welcome] = new WelcomeGameState { Parent = initialization },
            [EGameState.Login] = new LoginGameState { Parent = initialization },
            [EGameState.UserInfo] = new SetUserInfoGameState { Parent = initialization },
            [EGameState.ForceUpdate] = new ForceUpdateGameState { Parent = initialization },
            [EGameState.MainMenu] = new SetUserInfoGameState { Parent = initialization }, // until there is a home
            [EGameState.ServerMaintenance] = new ServerMaintenanceGameState { Parent = initialization },
        };
    }

    public VelmoraGameState GetState(EGameState state) => _states[state];
}
