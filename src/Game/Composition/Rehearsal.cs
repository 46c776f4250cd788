/*
 * Exercises the container, metrics, configs, tutorial script, drawing and JSON code on throwaway
 * objects. The methods share no state, return nothing and can run in any order.
 */
using Autofac;
using Prometheus;
using SkiaSharp;
using Velmora.Art;
using Velmora.Game.Backend;
using Velmora.Game.Home;
using Velmora.Game.Tutorial;

namespace Velmora.Game.Composition;

/// <summary>What takes long only the first time, done once for nothing. It touches no control and nothing of the player's, so any thread may do it.</summary>
public static class Rehearsal
{
    public static void OfContainer()
    {
        var builder = new ContainerBuilder();
        builder.Service<Bus>();
        using (var container = builder.Build()) container.Resolve<Bus>();
        // These builders are never built, so nothing that the two Register calls add is resolved
        // here; only the registering itself is run.
        PlatformServices.Register(new ContainerBuilder());
        GameServices.Register(new ContainerBuilder());
    }

    /// <summary>
    /// The custom registry keeps this sample out of the default one, where it would appear among
    /// the program's real metrics.
    /// </summary>
    public static void OfMetrics() => Metrics.WithCustomRegistry(Metrics.NewCustomRegistry()).CreateHistogram("first", "").Observe(0);

    public static void OfRecords()
    {
        var catalogue = new ContentCatalogue();
        catalogue.AddFolder(Path.Combine(DataFolder.Content, "configs"));
        catalogue.Load<NetworkSettings>(nameof(NetworkSettings));
        catalogue.Load<SettingsLanguagesConfig>(nameof(SettingsLanguagesConfig));
    }

    public static void OfTutorial() => FtueScript.Load();

    public static void OfDrawings()
    {
        Portraits.Draw(new("", Woman: false, Age: 20, Country: null, ClubSeed: ""), size: 8).Dispose();
        Drawing.Render(8, 8, canvas => TierCrests.Draw(canvas, SKRect.Create(8, 8), "GB-ENG", 1)).Dispose();
    }

    public static void OfAnswers()
    {
        new GetAllUserDataQuery().GetBody();
        BackendJson.Prepare(typeof(GetAllUserDataResponse));
    }
}
