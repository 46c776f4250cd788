using Avalonia;
using Avalonia.Headless;
using Velmora.Tests;

[assembly: AvaloniaTestApplication(typeof(JourneyApp))]
[assembly: AvaloniaTestIsolation(AvaloniaTestIsolationLevel.PerAssembly)]
// the game is one to a process
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Velmora.Tests;

/// <summary>The game's own application without a display.</summary>
public static class JourneyApp
{
    static readonly (TimeSpan, TimeSpan, TimeSpan, TimeSpan) RealLengths = (Durations.Quick, Durations.Move, Durations.Reveal, Durations.Feast);

    public static AppBuilder BuildAvaloniaApp()
    {
        Background.Begin();
        SetLengths(real: false);
        return AppBuilder.Configure<GameApp>().UseSkia().UseHarfBuzz().WithInterFont()
            .UseHeadless(new AvaloniaHeadlessPlatformOptions { UseHeadlessDrawing = false });
    }

    /// <summary>Gives animations their real lengths, or none. Styles read them when they are loaded.</summary>
    public static void SetMotion(bool real)
    {
        if (real == Durations.Move > TimeSpan.Zero) return;
        SetLengths(real);
        Application.Current!.Styles.Clear();
        Application.Current.Initialize();
    }

    public static void SetLengths(bool real)
    {
        var lengths = RealLengths;
        (Durations.Quick, Durations.Move, Durations.Reveal, Durations.Feast) = real ? lengths : default;
    }
}
