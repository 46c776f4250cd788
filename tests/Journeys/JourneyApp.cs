/*
 * Builds the application that the assembly's headless tests share, with Skia drawing real frames
 * instead of the headless stub.
 */
using Avalonia;
using Avalonia.Headless;
using Velmora.Tests;

[assembly: AvaloniaTestApplication(typeof(JourneyApp))]
[assembly: AvaloniaTestIsolation(AvaloniaTestIsolationLevel.PerAssembly)]

namespace Velmora.Tests;

/// <summary>The game's own application without a display.</summary>
public static class JourneyApp
{
    public static AppBuilder BuildAvaloniaApp()
    {
        // Zeroed before the application is configured, so it starts with no waiting in these four
        // durations.
        Durations.Quick = Durations.Move = Durations.Reveal = Durations.Feast = TimeSpan.Zero;
        return AppBuilder.Configure<GameApp>().UseSkia().UseHarfBuzz().WithInterFont()
            .UseHeadless(new AvaloniaHeadlessPlatformOptions { UseHeadlessDrawing = false });
    }
}
