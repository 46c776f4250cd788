using Avalonia;
using Avalonia.Controls.ApplicationLifetimes;
using Velmora.Desktop;
using Velmora.Game.Composition;

// Velmora [--data DIR] [--server ADDRESS]
var options = StartOptions.Parse(args);
Memory.GiveBack();

AppBuilder.Configure<GameApp>()
    .UsePlatformDetect()
    .With(new X11PlatformOptions { RenderingMode = Drawing.Modes })
    .WithInterFont()
    .AfterSetup(builder =>
    {
        var program = (IClassicDesktopStyleApplicationLifetime)builder.Instance!.ApplicationLifetime!;
        program.Startup += (_, _) => program.MainWindow = new GameWindow(options);
    })
    .StartWithClassicDesktopLifetime(args);
