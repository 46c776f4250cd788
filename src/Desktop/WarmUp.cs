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
    static Task _notes = Task.CompletedTask;

    public static void Begin(DataFolder data)
    {
        ProfileOptimization.SetProfileRoot(data.Path);
        Expect("window");
        Beside(() => FontFeature.Parse("tnum"), () => MaterialIconDataProvider.GetData(default));
        Beside(Rehearsal.OfContainer, Rehearsal.OfMetrics, Rehearsal.OfDrawings);
        Beside(Rehearsal.OfRecords, Rehearsal.OfAnswers, Rehearsal.OfTutorial);
    }

    /// <summary>
    /// The runtime notes which methods this stretch of the start needs, and the next time prepares them ahead. One note holds 16,384 of them,
    /// and a start needs twice as many. Changing notes writes the last one, which takes a while.
    /// </summary>
    public static void Expect(string stretch) => Change($"{stretch}.profile");

    /// <summary>Writes the last note, which otherwise only an orderly end would do.</summary>
    public static void End() => Change(null);

    /// <summary>What the screens after home would stop to draw.</summary>
    public static void DrawAhead() => Beside(Pictures.DrawAhead);

    static void Change(string? note) => _notes = _notes.ContinueWith(_ => ProfileOptimization.StartProfile(note), TaskScheduler.Default);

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
