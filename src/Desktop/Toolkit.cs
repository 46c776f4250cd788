using Avalonia;
using Avalonia.Controls;
using Avalonia.Controls.ApplicationLifetimes;
using Velmora.Game.Composition;

namespace Velmora.Desktop;

static class Toolkit
{
    /// <summary>Runs the windows' toolkit until the program ends.</summary>
    /// <param name="begin">Called as soon as there can be a window.</param>
    public static void Run(Action<IClassicDesktopStyleApplicationLifetime> begin, ShutdownMode end = ShutdownMode.OnLastWindowClose) => AppBuilder.Configure<GameApp>()
        .UsePlatformDetect()
        .With(Drawing.Options)
        .WithInterFont()
        .AfterSetup(builder =>
        {
            var program = (IClassicDesktopStyleApplicationLifetime)builder.Instance!.ApplicationLifetime!;
            program.Startup += (_, _) => begin(program);
        })
        .StartWithClassicDesktopLifetime([], end);
}
