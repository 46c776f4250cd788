using Autofac;
using Autofac.Builder;
using Autofac.Core;

namespace Velmora.Engine;

/// <summary>How scopes register their services: one instance in each registering scope, made at its first use, then injected.</summary>
public static class Registrations
{
    /// <summary>Found under its own class; add <c>.As&lt;X&gt;()</c> or <c>.AsImplementedInterfaces()</c> for more.</summary>
    public static IRegistrationBuilder<T, ConcreteReflectionActivatorData, SingleRegistrationStyle> Service<T>(this ContainerBuilder builder) where T : class =>
        builder.RegisterType<T>().AsSelf().SingleInstance().OnActivated(made => made.Context.Inject<object>(made.Instance));

    /// <summary>A small configuration record that others take like a service. It is read from the catalogue, under its type's name, when its scope is built.</summary>
    public static void Record<T>(this ContainerBuilder builder) where T : class =>
        builder.Register(scope => scope.Resolve<ContentCatalogue>().Load<T>(typeof(T).Name)).AsSelf().SingleInstance().AutoActivate();

    /// <summary>
    /// All services of a kind that a scope can see: its own first, then those of each ancestor, each in order of registration.
    /// </summary>
    public static IReadOnlyList<T> ResolveNearestFirst<T>(this ILifetimeScope scope) where T : notnull
    {
        var visible = scope.Resolve<IEnumerable<T>>().ToList();
        if ((scope as ISharingLifetimeScope)?.ParentLifetimeScope is not { } parent) return visible;
        var inherited = parent.ResolveNearestFirst<T>();
        return [.. visible.Except(inherited), .. inherited];
    }
}
