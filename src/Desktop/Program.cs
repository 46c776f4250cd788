using Avalonia;
using Avalonia.Controls.ApplicationLifetimes;
using Velmora.Desktop;
using Velmora.Engine;
using Velmora.Game.Composition;

// Velmora [--data DIR] [--server ADDRESS] [LINK]
var options = StartOptions.Parse(args);
// the window must be made on this thread, so the wait can't be an await
if (options.Link != null && new Letterbox(options.Data).TryPost(options.Link).GetAwaiter().GetResult()) return;
Memory.GiveBack();
Memory.LeaveStartAlone();
SessionBus.DontStartOne();
WarmUp.Begin(options.Data);
var server = options.Server == null ? new ServerInside(options.Data) : null;

AppBuilder.Configure<GameApp>()
    .UsePlatformDetect()
    .With(Drawing.Options)
    .WithInterFont()
    .AfterSetup(builder =>
    {
        var program = (IClassicDesktopStyleApplicationLifetime)builder.Instance!.ApplicationLifetime!;
        program.Startup += (_, _) => program.MainWindow = new GameWindow(options, server);
    })
    .StartWithClassicDesktopLifetime(args);
