using Avalonia;
using Avalonia.Headless;

namespace Velmora.Tests;

/// <summary>Journeys inside the bench.</summary>
static class Headless
{
    static readonly HeadlessUnitTestSession Session = HeadlessUnitTestSession.StartNew(typeof(Headless));

    /// <summary>Draws on a thread of its own, as the real program does.</summary>
    public static AppBuilder BuildAvaloniaApp()
    {
        Durations.Quick = Durations.Move = Durations.Reveal = Durations.Feast = TimeSpan.Zero;
        return AppBuilder.Configure<GameApp>().UseSkia().UseHarfBuzz().WithInterFont()
            .UseHeadless(new AvaloniaHeadlessPlatformOptions { UseHeadlessDrawing = false, ShouldRenderOnUIThread = false });
    }

    public static Task Play(Func<Task> journey) => Session.Dispatch(async () =>
    {
        await journey();
        return true;
    }, CancellationToken.None);

    /// <summary>A new player in this folder. The next start of the game takes him home.</summary>
    public static Task SignIn(string folder) => Play(async () =>
    {
        await using var player = Journey.Start(folder);
        await player.SignIn();
    });
}
