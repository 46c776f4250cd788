/*
 * Registers the server's classes as singletons in the container. Add first registers what needs a
 * value or a factory, then the types in Plain, then through HangIn each class of this assembly
 * that implements one of the Hooks, and lets the options extend the result last. Whoever asks for
 * a hook interface gets the same instance as whoever asks for the class itself.
 */
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;
using Velmora.Server.Accounts;
using Velmora.Server.Album;
using Velmora.Server.Boards;
using Velmora.Server.Bundles;
using Velmora.Server.Cards;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Events;
using Velmora.Server.GraphQl;
using Velmora.Server.Init;
using Velmora.Server.Leagues;
using Velmora.Server.Matches;
using Velmora.Server.Neighbours;
using Velmora.Server.Pages;
using Velmora.Server.Pictures;
using Velmora.Server.Players;
using Velmora.Server.Profiles;
using Velmora.Server.Reporting;
using Velmora.Server.Rewards;
using Velmora.Server.Scout;
using Velmora.Server.Shop;
using Velmora.Server.Squads;
using Velmora.Server.Storage;
using Velmora.Server.Swaps;

namespace Velmora.Server;

/// <summary>What the server is made of: one of each, with its needs named in its constructor.</summary>
static class Services
{
    /// <summary>A class that has one of these needs no line below.</summary>
    static readonly Type[] Hooks = [typeof(IOperations), typeof(ITables), typeof(ICatchUp), typeof(ITracks), typeof(IListener<>)];

    /// <summary>
    /// Classes without a hook must be named here, or the container can't build what needs them.
    /// </summary>
    static readonly Type[] Plain =
    [
        typeof(Database), typeof(Secret), typeof(Transactions), typeof(CatchUps), typeof(Feed), typeof(SecretDice),
        typeof(GraphQlEndpoint), typeof(KeptAnswers), typeof(Switches), typeof(Configuration), typeof(Texts),
        typeof(BundleEndpoints), typeof(MetricsEndpoints), typeof(WebPages), typeof(OneTimeCodes), typeof(Gallery),
        typeof(Tokens), typeof(AccountStore), typeof(AccountEndpoints), typeof(SignInAttempts), typeof(Doorman),
        typeof(BrowserEndpoints), typeof(BrowserVisits), typeof(Proofs),
        typeof(PlayerRows), typeof(PlayerMemory), typeof(Newcomers), typeof(Names), typeof(Everybody), typeof(Progress),
        typeof(CardRules), typeof(CardAnswers), typeof(Stamina), typeof(AlbumBoard),
        typeof(SquadRules), typeof(SquadAnswers), typeof(Discounts), typeof(TeamRating),
        typeof(EventCalendar), typeof(VersusScores), typeof(EventPay),
        typeof(Shelves), typeof(PackFacts), typeof(Scouting), typeof(SwapAnswers),
        typeof(Neighbourhood), typeof(Ranking), typeof(MatchStore), typeof(Teams), typeof(Referee), typeof(Settlement), typeof(MatchXp),
        typeof(MatchEndpoint), typeof(MatchSockets), typeof(MatchTeller),
        typeof(SeasonReferee), typeof(SeasonMatchEndpoint),
        typeof(Seasons), typeof(Demands), typeof(LeagueWindows), typeof(LadderAnswers), typeof(LeagueAnswers),
        typeof(RewardGiver), typeof(RewardAnswers),
    ];

    public static void Add(IServiceCollection services, GameServerOptions options)
    {
        // The Lazy puts off getting the AccountStore until its Value is first read, so a class can
        // take it without having it built at once.
        services.AddSingleton(options).AddSingleton(options.Clock)
            .AddSingleton(_ => new World(Path.Combine(options.ContentFolder, "world")))
            .AddSingleton(s => new Lazy<AccountStore>(s.GetRequiredService<AccountStore>))
            .AddSingleton(s => new PlayerStore(
                s.GetRequiredService<PlayerMemory>(), s.GetRequiredService<PlayerRows>(), s.GetRequiredService<CatchUps>(), s.GetRequiredService<Transactions>(), options.Clock));
        foreach (var type in Plain)
            services.AddSingleton(type);
        // Static classes count as abstract, so they drop out here too.
        foreach (var type in typeof(Services).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false }))
            services.HangIn(type);
        // Comes last because the container gives the latest registration to whoever asks for a
        // single service, so one added here goes before those above.
        options.Extend(services);
    }

    /// <summary>
    /// Add looks through this assembly only; a class from another one can be hung in by calling
    /// this. Do so once per class, since each call adds its hooks again.
    /// </summary>
    public static void HangIn(this IServiceCollection services, Type type)
    {
        // IListener is listed without its type argument, so a hook such as
        // IListener<BundleClaimed> is compared by its generic definition but registered as it
        // stands.
        foreach (var hook in type.GetInterfaces().Where(hook => Hooks.Contains(hook.IsGenericType ? hook.GetGenericTypeDefinition() : hook)))
        {
            // TryAdd leaves a type that is registered already as it is. The hook then asks for
            // that type instead of building another: ScoutTrack is one object, found as itself, as
            // IOperations and as IListener<BundleClaimed>.
            services.TryAddSingleton(type);
            services.AddSingleton(hook, s => s.GetRequiredService(type));
        }
    }
}
