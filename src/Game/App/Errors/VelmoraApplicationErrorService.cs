using Autofac;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>The game's error service. Until its handlers are there, errors are only logged.</summary>
public sealed class VelmoraApplicationErrorService(ILifetimeScope platform) : ApplicationErrorService
{
    /// <summary>Called once, when the game states are there: the handlers lead to them.</summary>
    public void Initialize()
    {
        RegisterHandler(platform.Resolve<NoInternetErrorHandler>());
        RegisterHandler(platform.Resolve<GenericQueryFailedHandler>());
    }
}
