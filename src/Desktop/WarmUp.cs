using System.Runtime;
using Avalonia.Media;
using Velmora.Engine;
using Velmora.Game.App;
using Velmora.Game.Composition;

namespace Velmora.Desktop;

/// <summary>Most of a start goes into running code for the first time. Other cores can do that before the window's thread comes to it.</summary>
static class WarmUp
{
    static Task _notes = Task.CompletedTask;
    static string _folder = "";

    public static void Begin(DataFolder data)
    {
        ProfileOptimization.SetProfileRoot(_folder = data.Path);
        Expect("window");
        Beside(() => FontFeature.Parse("tnum"));
        Beside(Rehearsal.OfContainer, Rehearsal.OfMetrics, Rehearsal.OfDrawings);
        Beside(Rehearsal.OfRecords, Rehearsal.OfAnswers, Rehearsal.OfTutorial);
    }

    /// <summary>
    /// The runtime notes which methods this stretch of the start needs, and the next time prepares them ahead. One note holds 16,384 of them,
    /// and a start needs twice as many. Changing notes writes the last one, which takes a while.
    /// </summary>
    public static void Expect(string stretch) => Change($"{stretch}.profile");

    /// <summary>The start is over. What the screens after home need is noted until the end of the program.</summary>
    public static void ExpectScreens()
    {
        const string stretch = "screens";
        _notes = _notes.ContinueWith(_ => KeepFullest(new(Path.Combine(_folder, $"{stretch}.profile"))), TaskScheduler.Default);
        Expect(stretch);
    }

    /// <summary>Writes the last note, which the runtime doesn't do by itself.</summary>
    public static Task End()
    {
        Change(null);
        return _notes;
    }

    /// <summary>What the screens after home would stop to draw.</summary>
    public static void DrawAhead() => Beside(Pictures.DrawAhead);

    static void Change(string? note) => _notes = _notes.ContinueWith(_ => ProfileOptimization.StartProfile(note), TaskScheduler.Default);

    /// <summary>The runtime only notes what this run has used. A short one must not cost the next what a longer one knew, unless the program has changed.</summary>
    static void KeepFullest(FileInfo last)
    {
        var fullest = new FileInfo($"{last.FullName}.fullest");
        var isOld = fullest.LastWriteTimeUtc < File.GetLastWriteTimeUtc(typeof(WarmUp).Assembly.Location);
        if (last.Exists && (isOld || !fullest.Exists || last.Length > fullest.Length)) last.CopyTo(fullest.FullName, overwrite: true);
        else if (fullest.Exists) fullest.CopyTo(last.FullName, overwrite: true);
    }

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
