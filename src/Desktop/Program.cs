using Velmora.Desktop;
using Velmora.Engine;

// Velmora [--data DIR] [--server ADDRESS] [LINK]
var options = StartOptions.Parse(args);
// the window must be made on this thread, so the wait can't be an await
if (options.Link != null && new Letterbox(options.Data).TryPost(options.Link).GetAwaiter().GetResult()) return;
Memory.KeepNoPictures();
Memory.LeaveStartAlone();
SessionBus.DontStartOne();
WarmUp.Begin(options.Data);
var server = options.Server == null ? new ServerInside(options.Data) : null;

Toolkit.Run(program => program.MainWindow = new GameWindow(options, server));
