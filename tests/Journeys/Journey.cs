using System.Runtime.CompilerServices;
using Autofac;
using Avalonia;
using Avalonia.Controls;
using Avalonia.Controls.Primitives;
using Avalonia.Headless;
using Avalonia.Input;
using Avalonia.Media.Imaging;
using Avalonia.Threading;
using Avalonia.VisualTree;
using Velmora.Server;
using Velmora.Server.Content;

namespace Velmora.Tests;

/// <summary>
/// A player at the whole game: the real screens without a display, the real server. It presses what can be seen, waits for what should be seen,
/// turns the time, and saves pictures under artifacts/shots.
/// </summary>
public sealed class Journey : IAsyncDisposable
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(15);

    /// <summary>Frames don't count more than this.</summary>
    const double LongestStep = 0.33;

    readonly string _name;
    readonly HandClock _clock = new();
    readonly Window _window;
    readonly GameRun _run;
    readonly bool _ownsFolder;
    int _pictures;
    Point _held;

    Journey(string name, string? folder, Func<string, Task<Uri>> findServer)
    {
        _name = name;
        _ownsFolder = folder == null;
        Folder = folder ?? Directory.CreateTempSubdirectory("velmora-").FullName;
        Frames = new Frames(_clock);
        Stage = new GameStage();
        _window = new Window { Width = 540, Height = 960, Content = Stage };
        _window.Show();
        _run = new GameRun(Stage, Frames, new GameOptions(new DataFolder(Folder), () => findServer(Folder), () => HasQuit = true, SoundDriver.None));
    }

    public string Folder { get; }
    public Frames Frames { get; }
    public GameStage Stage { get; }
    public GameServer? Server { get; private set; }
    public bool HasQuit { get; private set; }

    /// <summary>What the last frame took: the game's own work and the layout, without the drawing.</summary>
    public TimeSpan FrameWork { get; private set; }

    /// <summary>Starts the game with its own server. A folder from an earlier journey continues that player's game.</summary>
    public static Journey Start(string? folder = null, [CallerMemberName] string name = "")
    {
        Journey? journey = null;
        journey = new Journey(name, folder, async data =>
        {
            journey!.Server ??= await Task.Run(() => GameServer.StartAsync(new GameServerOptions(Path.Combine(data, "server"))));
            return new Uri(journey.Server.Address);
        });
        Detached.Run(journey._run.Play);
        return journey;
    }

    /// <summary>Starts the game where its server is what the journey says, or nowhere.</summary>
    public static Journey StartAt(Func<Task<Uri>> findServer, string? folder = null, [CallerMemberName] string name = "")
    {
        var journey = new Journey(name, folder, _ => findServer());
        Detached.Run(journey._run.Play);
        return journey;
    }

    /// <summary>Waits until this text can be read on the screen.</summary>
    public Task See(string text) => Until(() => Texts().Any(shown => shown.Contains(text, StringComparison.OrdinalIgnoreCase)), $"see \"{text}\"");

    public Task NoLongerSee(string text) => Until(() => !Texts().Any(shown => shown.Contains(text, StringComparison.OrdinalIgnoreCase)), $"no longer see \"{text}\"");

    public bool Sees(string text) => Texts().Any(shown => shown.Contains(text, StringComparison.OrdinalIgnoreCase));

    /// <summary>All that can be read at this moment.</summary>
    public List<string> Read() => [.. Texts()];

    /// <summary>Whether the switch with this name is on.</summary>
    public bool IsOn(string name) => Seen<ToggleButton>().Single(one => one.Name == name).IsChecked == true;

    /// <summary>Presses the button that shows this text, or carries this name, as soon as nothing lies over it.</summary>
    public async Task Press(string button, int times = 1)
    {
        Control? target = null;
        await Until(() => (target = Find(button)) != null, $"press \"{button}\"");
        for (var i = 0; i < times; i++) PressAt(target!);
        await Pass(0.05);
    }

    /// <summary>Comes home as a new guest.</summary>
    public async Task SignIn()
    {
        await Press("PlayAsGuest");
        await Press("AsGuest");
        await Press("LetsPlay");
        await See("All cards");
    }

    public async Task OpenSettings()
    {
        await Press("More");
        await Press("Settings");
    }

    /// <summary>Presses the place where this text stands, whatever it belongs to.</summary>
    public async Task Touch(string text)
    {
        await See(text);
        await Touch(Seen<TextBlock>().First(shown => shown.Text?.Contains(text, StringComparison.OrdinalIgnoreCase) == true));
    }

    public async Task Touch(Control target)
    {
        PressAt(target);
        await Pass(0.05);
    }

    public void Key(Key key) => _window.KeyPress(key, RawInputModifiers.None, PhysicalKey.None, null);

    /// <summary>Drags what carries this name to the side, by units of the stage, and holds it there until <see cref="Drop"/>.</summary>
    public async Task Drag(string name, double across)
    {
        var start = Middle(Seen<Control>().First(one => one.Name == name));
        _window.MouseMove(start);
        _window.MouseDown(start, MouseButton.Left);
        const int Steps = 30;
        for (var i = 1; i <= Steps; i++)
        {
            _window.MouseMove(_held = start + new Vector(across * _window.Width / 1440 * i / Steps, 0));
            await Step();
        }
    }

    public async Task Drop()
    {
        _window.MouseUp(_held, MouseButton.Left);
        await Pass(0.05);
    }

    /// <summary>Goes where a button of the bars or a link would lead.</summary>
    public Task Go(EGameState state) => GameStateUtils.VelmoraGameStateService!.SetStateAsync(state);

    /// <summary>Gives the player cards until he has this many: of all levels, some tired, some injured, some ready to get better.</summary>
    public async Task Own(int cards)
    {
        var scope = GameStateUtils.VelmoraGameStateService!.CurrentState!.Container;
        var known = scope.Resolve<PlayerManager>();
        var footballers = new World(Path.Combine(AppContext.BaseDirectory, "content", "world")).Footballers;
        await Server!.Players.Change(known.GetUserDetails()!.CoreId, player =>
        {
            var now = TimeProvider.System.GetUtcNow();
            for (var i = player.Cards.Count; i < cards; i++)
                player.Cards.Add(new()
                {
                    Id = Guid.NewGuid().ToString(),
                    Footballer = footballers[i * 11 % footballers.Length].Id,
                    Xp = i % 6 == 0 ? 400 : 0,
                    Stamina = i % 4 == 0 ? 20 + i % 70 : 100,
                    StaminaAt = now,
                    Injury = i % 11 == 0 ? new(now.AddHours(-1), now.AddHours(5)) : null,
                });
        });
        var refresh = known.RefreshPlayerReserve();
        await Until(() => refresh.IsCompleted, "get the new cards");
    }

    /// <summary>Turns the wheel over the middle of the window; below 0 the page moves up.</summary>
    public void Wheel(double notches) => _window.MouseWheel(new Point(_window.Width / 2, _window.Height / 2), new Vector(0, notches));

    /// <summary>Writes into the field with this placeholder or name.</summary>
    public async Task Write(string field, string text)
    {
        TextBox? box = null;
        await Until(() => (box = Seen<TextBox>().FirstOrDefault(one => one.PlaceholderText == field || one.Name == field)) != null, $"write into \"{field}\"");
        PressAt(box!);
        box!.SelectAll();
        _window.KeyTextInput(text);
        await Pass(0.05);
    }

    /// <summary>Lets the game run until this work has ended.</summary>
    public async Task While(Task work)
    {
        await Until(() => work.IsCompleted, "wait for the server");
        await work;
    }

    /// <summary>Lets game time pass, frame by frame.</summary>
    public async Task Pass(double seconds)
    {
        for (var frame = 0; frame < Math.Max(1, seconds * 60); frame++) await Step();
    }

    /// <summary>Lets a longer time pass in great steps.</summary>
    public async Task Rest(double seconds)
    {
        for (var rested = 0.0; rested < seconds; rested += LongestStep) await Step(LongestStep);
    }

    public async Task Until(Func<bool> condition, string aim)
    {
        var start = TimeProvider.System.GetTimestamp();
        while (!condition())
        {
            if (TimeProvider.System.GetElapsedTime(start) > Patience)
                Assert.Fail($"The player could not {aim}. On the screen: {string.Join(" | ", Texts())}. Picture: {Picture("stuck")}");
            await Step();
        }
    }

    /// <summary>Saves what the player sees; in the large size too when asked.</summary>
    public string Picture(string name = "", bool large = false)
    {
        var folder = Directory.CreateDirectory(Path.Combine(Root, "artifacts", "shots")).FullName;
        var file = Path.Combine(folder, $"{_name}-{++_pictures:00}{(name == "" ? "" : "-" + name)}.png");
        if (large) Resize(1080, 1920);
        _window.CaptureRenderedFrame()!.Save(file, new PngBitmapEncoderOptions());
        if (large) Resize(540, 960);
        return file;
    }

    public async ValueTask DisposeAsync()
    {
        await _run.DisposeAsync();
        _window.Close();
        if (Server != null) await Server.DisposeAsync();
        if (_ownsFolder) Directory.Delete(Folder, recursive: true);
    }

    static string Root { get; } = FindRoot(AppContext.BaseDirectory);

    static string FindRoot(string folder) => File.Exists(Path.Combine(folder, "Velmora.slnx")) ? folder : FindRoot(Path.GetDirectoryName(folder)!);

    async Task Step(double seconds = 1.0 / 60)
    {
        _clock.Turn(TimeSpan.FromSeconds(seconds));
        var start = TimeProvider.System.GetTimestamp();
        Frames.Step();
        Dispatcher.UIThread.RunJobs();
        FrameWork = TimeProvider.System.GetElapsedTime(start);
        AvaloniaHeadlessPlatform.ForceRenderTimerTick();
        // lets answers of the server and finished background work come in
        await Task.Delay(1);
    }

    void Resize(double width, double height)
    {
        (_window.Width, _window.Height) = (width, height);
        Dispatcher.UIThread.RunJobs();
        AvaloniaHeadlessPlatform.ForceRenderTimerTick();
    }

    void PressAt(Control target)
    {
        // what has just appeared may have moved it
        _window.UpdateLayout();
        var place = Middle(target);
        _window.MouseMove(place);
        _window.MouseDown(place, MouseButton.Left);
        _window.MouseUp(place, MouseButton.Left);
    }

    Control? Find(string button) => Seen<Button>()
        .Where(one => one.IsEffectivelyEnabled && (one.Name == button || TextsIn(one).Contains(button, StringComparer.OrdinalIgnoreCase)))
        .FirstOrDefault(IsOnTop);

    bool IsOnTop(Control control) =>
        _window.InputHitTest(Middle(control)) is Visual hit && (hit == control || control.IsVisualAncestorOf(hit));

    Point Middle(Control control) => control.TranslatePoint(new Point(control.Bounds.Width / 2, control.Bounds.Height / 2), _window) ?? default;

    IEnumerable<string> Texts() => TextsIn(_window);

    static IEnumerable<string> TextsIn(Visual root) => root.GetSelfAndVisualDescendants().OfType<TextBlock>()
        .Where(text => text.IsEffectivelyVisible && !string.IsNullOrEmpty(text.Text)).Select(text => text.Text!);

    IEnumerable<T> Seen<T>() where T : Control => _window.GetVisualDescendants().OfType<T>().Where(control => control.IsEffectivelyVisible);
}
