using System.Runtime;
using Avalonia.Media;
using Material.Icons;
using Velmora.Engine;
using Velmora.Game.App;
using Velmora.Game.Composition;

namespace Velmora.Desktop;

/// <summary>Most of a start goes into running code for the first time. Other cores can do that before the window's thread comes to it.</summary>
static class WarmUp
{
    public static void Begin(DataFolder data)
    {
        ProfileOptimization.SetProfileRoot(data.Path);
        Expect("window");
        Beside(() => FontFeature.Parse("tnum"), () => MaterialIconDataProvider.GetData(default));
        Beside(Rehearsal.OfContainer, Rehearsal.OfMetrics);
        Beside(Rehearsal.OfRecords, Rehearsal.OfAnswers);
    }

    /// <summary>The first requests take far longer than later ones, on both sides.</summary>
    public static void Call(string server) => Beside(() => Rehearsal.OfRequests(server).GetAwaiter().GetResult());

    /// <summary>
    /// The runtime notes which methods this stretch of the start needs, and the next time prepares them ahead. One note holds 16,384 of them,
    /// and a start needs twice as many.
    /// </summary>
    public static void Expect(string stretch) => ProfileOptimization.StartProfile($"{stretch}.profile");

    /// <summary>Writes the last note, which otherwise only an orderly end would do.</summary>
    public static void End() => ProfileOptimization.StartProfile(null);

    /// <summary>What the screens after home would stop to draw.</summary>
    public static void DrawAhead() => Beside(Pictures.DrawAhead);

    static void Beside(params Action[] steps) => new Thread(() => Take(steps)) { IsBackground = true, Name = "Warm-up" }.Start();

    static void Take(Action[] steps)
    {
        try
        {
            foreach (var step in steps) step();
        }
        catch (Exception failure)
        {
            // the start itself will meet it again, and tell the player
            EngineLog.Log($"The warm-up has ended early: {failure.Message}");
        }
    }
}
