/*
 * Sets up the application that the assembly attribute names for the headless tests.
 * UseHeadlessDrawing is off, so Skia really draws the frames.
 */
using Avalonia;
using Avalonia.Headless;
using Avalonia.Markup.Xaml.Styling;
using Avalonia.Themes.Simple;
using Velmora.Tests;

[assembly: AvaloniaTestApplication(typeof(TestApp))]

namespace Velmora.Tests;

/// <summary>Tests marked [AvaloniaFact] run on this application's thread, with the game's look and no window.</summary>
public sealed class TestApp : Application
{
    public static AppBuilder BuildAvaloniaApp() => AppBuilder.Configure<TestApp>()
        .UseSkia()
        .WithInterFont()
        .UseHeadless(new AvaloniaHeadlessPlatformOptions { UseHeadlessDrawing = false });

    public override void Initialize()
    {
        Styles.Add(new SimpleTheme());
        // The game's styles come after the simple theme, because among styles of equal priority
        // the later one wins.
        foreach (var file in (string[])["Theme", "Cards/CardMaterials"])
            Styles.Add(new StyleInclude(new Uri("avares://Velmora.Game")) { Source = new Uri($"avares://Velmora.Game/UI/{file}.axaml") });
    }
}
