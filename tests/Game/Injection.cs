/*
 * Builds a one-off Autofac container for a test; each service is found under its concrete type,
 * not its interfaces, and is not disposed by it.
 */
using Autofac;

namespace Velmora.Tests;

static class Injection
{
    /// <summary>Gives an object just these services.</summary>
    public static void InjectWith(this object target, params object[] services)
    {
        var builder = new ContainerBuilder();
        foreach (var service in services) builder.RegisterInstance(service).As(service.GetType()).ExternallyOwned();
        builder.Build().Inject(target);
    }
}
