/*
 * Builds the game's window and leads it from start to end. The constructor ties stage, tray,
 * GameRun and FrameTimer together and sets off Play, which waits for the game and then for home
 * before it sweeps memory and warms up later screens. Closing takes two rounds: OnClosing cancels
 * the first, hides the window and starts End, which shuts down the game, the server and the
 * warm-up in turn, then sets _hasEnded and closes for good.
 */
using System.Diagnostics;
using System.Globalization;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Avalonia.Controls;
using Avalonia.Rendering.Composition;
using Avalonia.Threading;
using Tmds.DBus.Protocol;
using Velmora.Engine;
using Velmora.Game.App;
using Velmora.Game.Composition;

namespace Velmora.Desktop;

/// <summary>The window of the program: it holds the stage, turns the frames, and ends the game in order when it closes.</summary>
sealed class GameWindow : Window
{
    /// <summary>
    /// Counts for each step of End by itself, not for all of them together.
    /// </summary>
    static readonly TimeSpan LongestEnd = TimeSpan.FromSeconds(5);

    static readonly TimeSpan LongestWayHome = TimeSpan.FromSeconds(5);

    readonly StartOptions _options;
    readonly Frames _frames = new(TimeProvider.System);
    readonly FrameTimer _timer;
    readonly GameRun _run;
    readonly Bag _signals = new();
    readonly CancellationTokenSource _closing = new();
    readonly ServerInside? _server;
    bool _hasEnded;

    /// <param name="server">None when the options name one elsewhere.</param>
    public GameWindow(StartOptions options, ServerInside? server)
    {
        (_options, _server) = (options, server);
        Title = "Velmora";
        FitToScreen();
        var stage = new GameStage();
        Content = stage;
        Pictures.Folder = options.Data.File("pictures");
        INotificationTray tray = OperatingSystem.IsLinux() ? new DBusTray(DBusAddress.Session) : new LogTray();
        // Window members belong to the UI thread, whichever thread reports the press.
        tray.Pressed += _ => Dispatcher.UIThread.Post(Raise);
        _run = new GameRun(stage, _frames, new GameOptions(options.Data, FindServer, Close)
        {
            Culture = CultureInfo.CurrentUICulture,
            Server = options.Server,
            Tray = tray,
            OpenPage = OperatingSystem.IsLinux() ? LinuxBrowser.Open : null,
            KeepAwake = () => ScreenSaver.Inhibit(this),
        });
        _timer = new FrameTimer(_frames, this);
        Activated += (_, _) => _run.TellFocus(true);
        Deactivated += (_, _) => _run.TellFocus(false);
        PropertyChanged += (_, change) =>
        {
            // PropertyChanged reports every property of the window. Restoring it comes through
            // here too, and ends the pause.
            if (change.Property == WindowStateProperty) _run.TellPause(WindowState == WindowState.Minimized);
        };
        EndOn(PosixSignal.SIGTERM);
        EndOn(PosixSignal.SIGINT);
        Dispatcher.UIThread.UnhandledException += GoOn;
        if (options.Link != null) _run.OpenLink(options.Link);
        _run.Occupied += () => Detached.Run(TakeLinks);
        // this thread now waits for the first picture, and doesn't feel the change
        Opened += (_, _) => WarmUp.Expect("game");
        Detached.Run(Play);
    }

    protected override void OnClosing(WindowClosingEventArgs e)
    {
        base.OnClosing(e);
        if (_hasEnded) return;
        e.Cancel = true;
        Hide();
        Detached.Run(End);
    }

    /// <summary>A press that fails must not cost the player his game.</summary>
    static void GoOn(object sender, DispatcherUnhandledExceptionEventArgs failed)
    {
        Detached.Failed(failed.Exception);
        failed.Handled = true;
    }

    /// <summary>The system's request to end closes the window like the player would.</summary>
    void EndOn(PosixSignal signal) => _signals.Add(PosixSignalRegistration.Create(signal, request =>
    {
        // Keeps the runtime from ending the process at once, which would leave End no time. The
        // handler runs on another thread, hence the post.
        request.Cancel = true;
        Dispatcher.UIThread.Post(Close);
    }));

    async Task Play()
    {
        await _run.Play();
        Tell("Ready");
        // Started once and awaited twice. If home comes after 2 seconds, the sweep follows then;
        // if it takes 20 minutes, the sweep comes after 5 seconds, or once a press has been
        // answered, and the rest still waits for home.
        var home = ComeHome();
        // a newcomer has a season to play before
        await Task.WhenAny(home, Task.Delay(LongestWayHome));
        while (_timer.IsAnswering) await Task.Delay(100);
        Memory.Sweep();
        await home;
        Tell("Home");
        WarmUp.ExpectScreens();
        WarmUp.DrawAhead();
    }

    /// <summary>No wait of the frames, which would keep them from resting on every screen before home.</summary>
    async Task ComeHome()
    {
        // Else the rest of this method could run inside the tick, and dispose of the watcher while
        // it is being called.
        var home = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        using var looking = _frames.OnTick(() =>
        {
            // Once the game is closing, home is no longer reached, so Play doesn't go on to new
            // warm-ups while End finishes the old ones. Later ticks may come here again, which
            // TrySetResult bears.
            if (!_closing.IsCancellationRequested && _run.CanPlayAtHome) home.TrySetResult();
        });
        await home.Task;
        // Waits until the picture has been rendered, so that the time told for home includes
        // drawing it.
        await ElementComposition.GetElementVisual(this)!.Compositor.RequestCompositionBatchCommitAsync().Rendered;
    }

    /// <summary>
    /// Counts from the start of the process, so the runtime's own start is included.
    /// </summary>
    static void Tell(string reached) => Console.WriteLine($"{reached} after {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds:0} ms");

    /// <summary>Those of later starts of the program.</summary>
    async Task TakeLinks()
    {
        try
        {
            await new Letterbox(_options.Data).Listen(OpenLink, _closing.Token);
        }
        catch (Exception failure) when (failure is IOException or SocketException or UnauthorizedAccessException)
        {
            EngineLog.Error($"Links can't be handed to this game: {failure.Message}");
        }
    }

    void Raise()
    {
        if (WindowState == WindowState.Minimized) WindowState = WindowState.Normal;
        Activate();
    }

    void OpenLink(string link)
    {
        Raise();
        _run.OpenLink(link);
    }

    async Task End()
    {
        _closing.Cancel();
        // The game ends before the server it may be using. A step that fails or takes too long
        // skips those after it, but the window still closes.
        try
        {
            await _run.DisposeAsync().AsTask().WaitAsync(LongestEnd);
            if (_server != null) await _server.DisposeAsync().AsTask().WaitAsync(LongestEnd);
            await WarmUp.End().WaitAsync(LongestEnd);
        }
        finally
        {
            // Must be set before Close, or OnClosing would cancel again and start another End.
            _hasEnded = true;
            _timer.Stop();
            _signals.Dispose();
            Close();
        }
    }

    async Task<Uri> FindServer() => _server == null ? AddressOf(_options.Server!) : await _server.Find();

    /// <summary>
    /// Takes only absolute http and https addresses. "localhost:8080" is refused, because
    /// "localhost" is read as its scheme.
    /// </summary>
    static Uri AddressOf(string server) =>
        Uri.TryCreate(server, UriKind.Absolute, out var address) && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps)
            ? address
            : throw new FormatException($"\"{server}\" is not the address of a server.");

    /// <summary>As tall as the screen allows, in the shape of the stage.</summary>
    void FitToScreen()
    {
        var screen = Screens.Primary ?? Screens.All.FirstOrDefault();
        // The working area is in pixels, so it is divided by the scaling. 1080 pixels at scaling 1
        // give a height of about 1015 and a width of 571; 1440 would give 1354 and is held to
        // 1280.
        var height = screen == null ? 960 : Math.Min(1280, screen.WorkingArea.Height / screen.Scaling * 0.94);
        (Width, Height) = (height * 9 / 16, height);
        // smaller, and the tiles' names can't be read
        MinHeight = Math.Min(720, height);
        MinWidth = MinHeight * 9 / 16;
        WindowStartupLocation = WindowStartupLocation.CenterScreen;
    }
}
