using System.Globalization;
using System.Runtime.CompilerServices;
using Autofac;
using Avalonia.Controls;
using Velmora.Server;

namespace Velmora.Tests;

/// <summary>
/// A player at the whole game: the real screens without a display, the real server, one clock for both. It presses what can be seen, waits for
/// what should be seen, turns the time, and saves pictures under artifacts/shots. At its end it fails for every fault that it met on the way:
/// an error in the log, an unknown term, sound or member of an answer, a spoilt text in a picture.
/// </summary>
public sealed partial class Journey : IAsyncDisposable
{
    /// <summary>A player who comes back finds time and chance where he left them.</summary>
    static readonly Dictionary<string, (HandClock Clock, Luck Luck)> Left = [];

    /// <summary>For a journey that puts its player back into the tutorial, and leads him itself.</summary>
    public const string NoScript = "<FtueAsset />";

    /// <summary>The game's own tutorial.</summary>
    public static readonly string Script = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "tutorial", "script.xml"));

    /// <summary>The story before the sign-in comes before any server can tell that the player is past the tutorial.</summary>
    static readonly string ScriptWithoutIntro = Script.Replace("<FirstLoginPromptTrigger ", "<FirstLoginPromptTrigger UseTrigger=\"false\" ");

    readonly string _name;
    readonly Display _display;
    readonly GameRun _run;
    readonly LogWatch _log;
    readonly Background _background;
    readonly Luck _luck;
    readonly bool _ownsFolder;
    bool _hasEnded, _hasFailed;

    Journey(string name, string? folder, string language, bool motion, int seed, Func<Journey, Task<Uri>> findServer, string? server = null, bool? consent = false,
        EHomeScreen? home = null, string? script = null, bool machineFonts = true)
    {
        _name = language == "en" ? name : $"{name}-{language}";
        _ownsFolder = folder == null;
        Folder = folder ?? Directory.CreateTempSubdirectory("velmora-").FullName;
        Left.TryAdd(Folder, (new() { RingsTimers = true }, new(seed)));
        (Clock, _luck) = Left[Folder];
        Line = new(Clock);
        _log = new(Line);
        _background = new(() => Line.IsQuiet && !AwaitsSeasonMatch || Server?.Switches.Delay > TimeSpan.Zero);
        JourneyApp.SetMotion(motion);
        Pictures.Folder = Folders.Drawn;
        Frames = new Frames(Clock);
        Stage = new GameStage();
        _display = new(Stage);
        _run = new GameRun(Stage, Frames, new GameOptions(new DataFolder(Folder), () => findServer(this), () => HasQuit = true, SoundDriver.None)
        {
            Culture = CultureInfo.GetCultureInfo(language),
            Server = server,
            Consent = consent,
            Home = home,
            UsesMachineFonts = machineFonts,
            TutorialScript = script ?? ScriptWithoutIntro,
            Tray = Tray,
            CreateHttpClient = Line.CreateClient,
        });
        Detached.Run(_run.Play);
    }

    public string Folder { get; }
    public Frames Frames { get; }
    public GameStage Stage { get; }
    public GameServer? Server { get; private set; }
    public bool HasQuit { get; private set; }

    /// <summary>It has met what will fail it at its end.</summary>
    public bool HasFaults => _log.Unexpected().Any();

    /// <summary>Makes the server slow, gone, refusing or forgetful, for all requests or a chosen one.</summary>
    public Line Line { get; }

    Window Window => _display.Window;

    /// <summary>What measures 1440 x 2560, inside the stage.</summary>
    Control Boards => Stage.FindControl<Control>("Stage")!;

    /// <summary>Starts the game with its own server.</summary>
    /// <param name="folder">A folder from an earlier journey continues that player's game.</param>
    /// <param name="language">What the machine speaks.</param>
    /// <param name="motion">Animations have their real lengths, not none.</param>
    /// <param name="seed">The same one gives the same club, cards and matches.</param>
    /// <param name="prepare">Sets the server's switches before the game's first request.</param>
    /// <param name="configure">Changes the server's options.</param>
    /// <param name="consent">What the player has answered to the question about records; with null he is asked.</param>
    /// <param name="script">A tutorial of the journey's own.</param>
    public static Journey Start(string? folder = null, [CallerMemberName] string name = "", string language = "en", bool motion = false, int seed = 0,
        Action<GameServer>? prepare = null, Func<GameServerOptions, GameServerOptions>? configure = null, bool? consent = false, EHomeScreen? home = null,
        string? script = null, bool machineFonts = true) =>
        new(name, folder, language, motion, seed, journey => journey.FindOwnServer(prepare, configure), consent: consent, home: home, script: script, machineFonts: machineFonts);

    /// <summary>Starts the game where its server is what the journey says, or nowhere.</summary>
    /// <param name="server">The name under which the player knows it.</param>
    public static Journey StartAt(Func<Task<Uri>> findServer, string? folder = null, [CallerMemberName] string name = "", string? server = null) =>
        new(name, folder, "en", motion: false, seed: 0, _ => findServer(), server);

    /// <summary>As from another program. Right after the start, it is the link with which the game was opened.</summary>
    public void OpenLink(string link) => _run.OpenLink(link);

    /// <summary>The journey provokes an error with these words in the log, and fails without it. Lost requests and the line's refusals need no notice.</summary>
    public void ExpectError(string part) => _log.Expect(part);

    /// <summary>An error with these words may come, or not.</summary>
    public void AllowError(string part) => _log.Allow(part);

    /// <summary>An error with these words may come at a moment when this holds.</summary>
    public void AllowError(string part, Func<bool> when) => _log.Allow(part, when);

    /// <summary>The game may complain of anything, but not throw.</summary>
    public void AllowLoggedErrors() => _log.AllowsErrors = true;

    public async ValueTask DisposeAsync()
    {
        if (_hasEnded) return;
        _hasEnded = true;
        if (!_hasFailed) await HearOut();
        _log.Dispose();
        await _run.DisposeAsync();
        Window.Close();
        Line.Dispose();
        if (Server != null) await Server.DisposeAsync();
        _background.Finish();
        if (_ownsFolder) Directory.Delete(Folder, recursive: true);
        if (!_hasFailed) Judge();
    }

    /// <summary>The sound's own thread may not yet have come to the last events.</summary>
    async Task HearOut()
    {
        if (_run.Scope?.Resolve<SoundPlayer>() is { } sounds) await sounds.PlayingAsync();
    }

    void Judge()
    {
        List<string> faults = [.. _log.Unexpected()];
        // an assertion that ended the journey early must not be hidden by what therefore didn't come
        if (_log.Thrown is { } thrown && faults.Count > 0) faults.Add($"The last assertion that failed: {thrown.Message}");
        if (_log.Thrown == null) faults.AddRange(_log.Missing());
        if (faults.Count > 0) Assert.Fail($"The journey met faults (ExpectError tells of those that it provokes):\n{string.Join('\n', faults)}");
    }

    async Task<Uri> FindOwnServer(Action<GameServer>? prepare, Func<GameServerOptions, GameServerOptions>? configure)
    {
        if (Server == null)
        {
            var options = _luck.Fix(new GameServerOptions(Path.Combine(Folder, "server"))
            {
                Clock = Clock,
                PictureFolder = Folders.Drawn,
                Log = _log.Add,
                UnknownMember = member => _log.Add($"A request selects what the answer doesn't have: {member}"),
            });
            Server = await Task.Run(() => GameServer.StartAsync(configure?.Invoke(options) ?? options));
            Server.GreetNobody();
            prepare?.Invoke(Server);
        }
        return new Uri(Server.Address);
    }
}
