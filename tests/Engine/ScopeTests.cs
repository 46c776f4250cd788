/*
 * Checks how services resolve across nested Autofac scopes: a parent's are shared, a match's own
 * end with it. Build makes the outermost container, and the private classes below serve as sample
 * services whose type names or identity the tests compare.
 */
using Autofac;

namespace Velmora.Tests;

public class ScopeTests
{
    [Fact]
    public void Services_of_a_kind_come_from_the_own_scope_first_then_from_each_ancestor()
    {
        using var platform = Build(builder =>
        {
            builder.Service<Player>().As<IPart>();
            builder.Service<Input>().As<IPart>();
        });
        using var game = platform.BeginLifetimeScope(builder => builder.Service<States>().As<IPart>());
        using var match = game.BeginLifetimeScope(builder =>
        {
            builder.Service<Score>().As<IPart>();
            builder.Service<Clock>().As<IPart>();
        });

        // Within a scope the order of registration holds, and the scopes go from the inside out:
        // match, then game, then platform. That is why Player and Input come last although they
        // were registered first.
        Assert.Equal(["Score", "Clock", "States", "Player", "Input"], match.ResolveNearestFirst<IPart>().Select(part => part.GetType().Name));
    }

    [Fact]
    public void Every_match_has_services_of_its_own_and_shares_the_others()
    {
        using var game = Build(builder => builder.Service<States>());
        Score first;
        using (var match = game.BeginLifetimeScope(builder => builder.Service<Score>()))
        {
            first = match.Resolve<Score>();
            Assert.Same(first, match.Resolve<Score>());
        }
        using var next = game.BeginLifetimeScope(builder => builder.Service<Score>());

        // The end of the using block above disposed the scope, and with it the Score it had made.
        Assert.True(first.IsDisposed);
        Assert.NotSame(first, next.Resolve<Score>());
        // States is registered in the game's scope, which outlives both matches.
        Assert.Same(first.States, next.Resolve<Score>().States);
    }

    static IContainer Build(Action<ContainerBuilder> register)
    {
        var builder = new ContainerBuilder();
        register(builder);
        return builder.Build();
    }

    interface IPart;

    sealed class Player : IPart;

    sealed class Input : IPart;

    sealed class States : IPart;

    sealed class Clock : IPart;

    /// <summary>Gets its services in <c>[Inject]</c> members, as objects do that the container didn't make.</summary>
    sealed class Score : IPart, IDisposable
    {
        /// <summary>
        /// The "field:" target puts the attribute on the field behind the property, so an injector
        /// has to look at private fields to find it.
        /// </summary>
        [field: Inject] public States? States { get; private set; }

        public bool IsDisposed { get; private set; }

        public void Dispose() => IsDisposed = true;
    }
}
