using Autofac;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>Knows the scope that new objects get their services from: the one of the present game state or, before there is one, the newest scope of the start.</summary>
public sealed class VelmoraContextHandler(ILifetimeScope platform)
{
    ILifetimeScope _default = platform;
    IGameStateService? _states;

    public ILifetimeScope Current => _states?.CurrentState?.Container ?? _default;

    public void SetDefaultContainer(ILifetimeScope scope) => _default = scope;

    public void SetGameStateService(IGameStateService states) => _states = states;
}
