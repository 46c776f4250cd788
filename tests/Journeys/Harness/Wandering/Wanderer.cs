using System.Runtime.CompilerServices;
using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;

namespace Velmora.Tests;

/// <summary>
/// A player without a plan. He presses, drags, scrolls and types whatever he can reach, rather what he hasn't tried yet, often before the screen
/// has come to rest, while the line has its bad moments. Now and then he goes home and checks what he owns. He knows no screen but home.
/// </summary>
sealed class Wanderer(Journey player, int seed, bool isRich)
{
    const int StepsBetweenRests = 150, StepsToHome = 600, StepsTold = 40, MostGhosts = 3;
    const double LongestHelplessness = 20;

    static readonly Key[] SomeKeys = [Key.Tab, Key.Tab, Key.Tab, Key.Enter, Key.Enter, Key.Space, Key.Escape, Key.Left, Key.Right, Key.Up, Key.Down, Key.PageDown];
    static readonly string[] SomeTexts = ["a", "Kicker", "keeper@game.test", "  ", "WWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWW", "Größe <b>{0}</b> '\"\\", "⚽ نادي 球队", "12345"];
    static readonly string[] SomePages = ["home", "shop", "collection", "squad-builder", "leagues", "explore", "divisions", "talent-scout", "daily-drills"];
    static readonly double[] Pauses = [0, 0, 0.05, 0.1, 0.2, 0.3, 0.5, 1];

    readonly Random _chance = new(seed);
    readonly List<string> _steps = [];
    readonly List<int> _sentBeforeStep = [];
    readonly Dictionary<string, int> _tries = [];
    readonly ConditionalWeakTable<VelmoraBaseView, string> _met = [];
    readonly Pupil _pupil = new();
    bool _hasJoined;
    List<Target> _targets = [];
    double _lastChoice, _troubleEnds;

    /// <summary>All views that he has met.</summary>
    public SortedSet<string> Screens { get; } = [];

    bool IsAtHome => player.Seen<HomeView>().Any(home => home.IsOpen && player.IsOnTop(home)) && _targets.Exists(target => target.Control.Tag is EGameState.MainMenu);

    public Task Walk(int steps) => Tell(isRich ? "rich" : "new", async () =>
    {
        await Prepare();
        for (var step = 1; step <= steps; step++)
        {
            Trouble();
            await Act();
            await Wait(Pick(Pauses));
            if (step % StepsBetweenRests == 0 || step == steps) await Rest();
        }
        CountGhosts();
    });

    /// <summary>From the game's first picture on. Whatever he has done, the guide still brings him to the tutorial's end.</summary>
    public Task WalkThroughTutorial(int steps) => Tell("pupil", async () =>
    {
        for (var step = 0; step < steps && !(_hasJoined && player.Stored.FtueCompleted); step++)
        {
            if (player.Seen<HomeScreen>().Any()) _hasJoined = true;
            if (_hasJoined) Trouble();
            await (_hasJoined && step % 3 != 0 ? Act() : _pupil.Act(player));
            await Wait(Pick(Pauses));
        }
        Mend();
        await _pupil.Follow(player, () => player.Stored.FtueCompleted);
        // the farewell waits at home, also for who has gone elsewhere or follows a link that still waits
        player.Get<DeepLinkService>().DeeplinkUsed();
        if (player.State is not (EGameState.ClubProgression or EGameState.Squad)) await player.While(player.Go(EGameState.MainMenu));
        await _pupil.Follow(player, () => Pupil.IsDone(player));
    });

    /// <summary>When he meets a fault, his steps are told with it, and all of them kept in a file.</summary>
    async Task Tell(string who, Func<Task> walk)
    {
        try
        {
            await walk();
        }
        catch (Exception failure)
        {
            File.WriteAllLines(Path.Combine(Folders.Shots, $"Wanderer{seed}-{who}-steps.txt"), StepsWithRequests());
            Assert.Fail($"Seed {seed}, after {_steps.Count} steps: {failure.Message}\n{string.Join('\n', _steps.TakeLast(StepsTold))}\n{failure.StackTrace}");
        }
    }

    /// <summary>A rich one can afford things, and his club is great enough for the scout and the divisions.</summary>
    async Task Prepare()
    {
        await player.SignIn();
        if (isRich)
        {
            await player.Change(club =>
            {
                club.Earn("COINS", 40_000);
                club.Earn("GEMS", 900);
                club.Earn("TALENT_TOKENS", 120);
                club.Supporters = 130;
                (club.Tutorial.StaminaAt, club.Tutorial.UpgradeAt) = (null, null);
            });
            await player.Own(45);
            foreach (var currency in new[] { CurrencyType.COINS, CurrencyType.GEMS }) await player.While(player.Get<PlayerManager>().RefreshPlayerWallet(currencyType: currency));
        }
        // after a video that met a bad line, the game goes on asking for the reward for some seconds, and logs each try
        player.AllowError("Failed to claim ad reward", when: () => player.Line.HasFailedSince("videos/watched"));
        // home looks for the board whenever a leaderboard is closed, and a bad line may have kept it away
        player.AllowError("Cant find leaderboard type", when: () => player.Line.HasFailedSince("GetLeaderboardInput"));
        // a choice that a bad line has kept away is only given up when the server has told so
        player.AllowError("Versus Event team chosen failed", when: () => player.Line.HasFailedSince("joinEvent"));
        // his first free gems bring the question about reminders
        player.Tray.IsBlocked = false;
        player.Get<PreferenceStore>().Set(PlayerManager.FtueCompletedKey, 1);
        Pupil.MarkAsLed(player);
        // from his next visit on, home greets him as it does a real player
        var switches = player.Server!.Switches;
        switches.Streak = switches.TwoTeamOffers = true;
        await player.While(player.Get<PlayerManager>().Initialize(force: true));
        _lastChoice = player.Frames.UnscaledTime;
        await Wait(1);
    }

    Task Act() => (_targets.Count == 0 ? 90 + _chance.Next(10) : _chance.Next(100)) switch
    {
        < 58 => Press(Choose()),
        < 64 => PressTwice(Choose()),
        < 68 => PressTwo(Choose(), Choose()),
        < 78 => Drag(),
        < 80 => Hold(Choose()),
        < 84 => Scroll(),
        < 86 => Type(),
        < 94 => PressKeys(),
        < 97 => FollowLink(),
        _ => PressAnywhere(),
    };

    async Task Press(Target target)
    {
        Note($"press {target.Kind}");
        player.Click(target.Place);
        if (target.Control is TextBox) await Type();
    }

    async Task PressTwice(Target target)
    {
        await Press(target);
        if (_chance.Next(2) == 0) await player.Pass(0.08);
        await Press(target);
    }

    async Task PressTwo(Target one, Target other)
    {
        await Press(one);
        await player.Pass(0);
        await Press(other);
    }

    Task PressAnywhere()
    {
        var place = Anywhere();
        Note($"press at {place}");
        player.Click(place);
        return Task.CompletedTask;
    }

    async Task Drag()
    {
        var from = Pick(_targets);
        var to = _chance.Next(3) == 0 ? Anywhere() : Pick(_targets).Place;
        Note($"drag {from.Kind} from {from.Place} to {to}");
        await player.Hold(from.Place, _chance.Next(3) == 0 ? 0.5 : 0);
        await player.MoveTo(to, Pick([0.05, 0.2, 0.4]));
        if (_chance.Next(8) == 0) await PressKeys();
        await player.Drop();
    }

    async Task Hold(Target target)
    {
        Note($"hold {target.Kind}");
        await player.Hold(target.Place, 0.8);
        await player.Drop();
    }

    Task Scroll()
    {
        var (notches, place) = (_chance.Next(-12, 9), Pick(_targets).Place);
        Note($"scroll {notches} at {place}");
        player.Wheel(notches, place);
        return Task.CompletedTask;
    }

    Task Type()
    {
        var text = Pick(SomeTexts);
        Note($"type {text}");
        if (_chance.Next(2) == 0) player.Key(Key.A, RawInputModifiers.Control);
        player.Type(text);
        return Task.CompletedTask;
    }

    /// <summary>From another program, wherever he is.</summary>
    Task FollowLink()
    {
        var page = Pick(SomePages);
        Note($"link to {page}");
        player.OpenLink($"tessaroll://{page}");
        return Task.CompletedTask;
    }

    Task PressKeys()
    {
        var keys = _chance.GetItems(SomeKeys, _chance.Next(1, 5));
        Note($"keys {string.Join(' ', keys)}");
        return player.Keys(keys);
    }

    /// <summary>The line's moods are short: a longer wait would be the line's fault, not the game's.</summary>
    void Trouble()
    {
        if (_troubleEnds > 0 || _chance.Next(30) != 0) return;
        var (seconds, tries) = (Pick([1, 3, 7]), Pick([1, 3]));
        (string Name, Func<IDisposable> Begin)[] troubles =
        [
            ("is slow", () => player.Line.Slow(tries * 0.7)),
            ("is gone", () => player.Line.Cut()),
            ($"loses {tries} answers", () => player.Line.LoseAnswer("graphql", tries)),
            ($"loses {tries} answers to changes", () => player.Line.LoseAnswer("mutation", tries)),
        ];
        var trouble = Pick(troubles);
        Note($"the server {trouble.Name} for {seconds} s");
        trouble.Begin();
        _troubleEnds = player.Frames.UnscaledTime + seconds;
    }

    void Mend()
    {
        if (_troubleEnds > 0) Note("the server is well");
        player.Line.Mend();
        _troubleEnds = 0;
    }

    async Task Rest()
    {
        Mend();
        Note("go home");
        do
        {
            await GoHome();
            await Wait(6);
        }
        while (!IsAtHome);
        if (player.Get<InputService>().IsBlocked) player.Fail("At rest no card takes a press.");
        if (Books.Differences(player) is [_, ..] differences) player.Fail($"At rest {string.Join("; ", differences)}.");
        if (_chance.Next(3) != 0) return;
        var hours = Pick([1, 13, 24 * 8]);
        Note($"{hours} hours pass");
        await player.Skip(TimeSpan.FromHours(hours));
    }

    /// <summary>Somebody may remember the last screen of a kind. Whoever remembers all of them makes the game grow.</summary>
    void CountGhosts()
    {
        var (ghosts, before) = (Ghosts(), int.MaxValue);
        // what has been finalized sets others free
        while (ghosts.Count < before) (ghosts, before) = (Ghosts(), ghosts.Count);
        var kinds = ghosts.CountBy(kind => kind).Where(kind => kind.Value > MostGhosts).ToList();
        if (kinds.Count > 0) player.Fail($"Destroyed screens stay in memory: {string.Join(", ", kinds)}.");
    }

    List<string> Ghosts()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        return [.. _met.Where(view => !view.Key.IsAlive()).Select(view => view.Value)];
    }

    /// <summary>By the home tab, a way back or a main button; when these lead in a circle, by anything.</summary>
    async Task GoHome()
    {
        for (var step = 0; !IsAtHome; step++)
        {
            if (step == StepsToHome) player.Fail("Home can't be reached.");
            // the way back may undo the only way on: now and then he ignores it for a while
            var way = _targets.Find(target => target.Control.Tag is EGameState.MainMenu && !player.Seen<HomeView>().Any())
                ?? _targets.Find(target => target.Control.Classes.Contains("back") && step % 40 < 28)
                ?? _targets.Find(target => target.Control.Classes.Contains("primary"));
            await (way != null && step % 4 != 3 ? Press(way) : _targets.Count > 0 && step % 8 != 7 ? Press(Choose()) : PressAnywhere());
            await Wait(0.7);
        }
    }

    /// <summary>Lets time pass, then looks around.</summary>
    async Task Wait(double seconds)
    {
        await player.Pass(seconds);
        if (player.Frames.UnscaledTime > _troubleEnds) Mend();
        await LookAtNewScreens();
        _targets = Target.All(player);
        if (_targets.Count > 0) _lastChoice = player.Frames.UnscaledTime;
        if (player.Frames.UnscaledTime - _lastChoice > LongestHelplessness) player.Fail($"Nothing could be pressed for {LongestHelplessness} s.");
        if (player.HasFaults) player.Fail("A fault.");
    }

    async Task LookAtNewScreens()
    {
        List<VelmoraBaseView> open = [.. player.Seen<VelmoraBaseView>().Where(view => view.IsOpen)];
        open.ForEach(view => _met.TryAdd(view, view.GetType().Name));
        List<string> met = [.. open.Select(view => view.GetType().Name).Where(Screens.Add)];
        if (met.Count == 0) return;
        await player.Pass(1);
        player.Picture(met[^1]);
    }

    /// <summary>The less often a kind of thing was tried, the likelier it is now.</summary>
    Target Choose()
    {
        var kind = _targets.GroupBy(target => target.Kind).MinBy(kind => (_tries.GetValueOrDefault(kind.Key) + 1) * -Math.Log(1 - _chance.NextDouble()))!;
        _tries[kind.Key] = _tries.GetValueOrDefault(kind.Key) + 1;
        return Pick([.. kind]);
    }

    Point Anywhere() => new(_chance.Next(1440), _chance.Next(2560));

    T Pick<T>(IReadOnlyList<T> choices) => choices[_chance.Next(choices.Count)];

    void Note(string step)
    {
        _steps.Add($"{player.Frames.UnscaledTime,8:0.00} s {GameStateUtils.VelmoraGameStateService?.CurrentStateRp.CurrentValue}: {step}");
        _sentBeforeStep.Add(player.Line.Sent.Count());
    }

    /// <summary>Below each step, the beginnings of the requests that followed it.</summary>
    IEnumerable<string> StepsWithRequests()
    {
        List<string> sent = [.. player.Line.Sent];
        foreach (var (i, step) in _steps.Index())
        {
            yield return step;
            foreach (var request in sent[_sentBeforeStep[i]..(i + 1 < _steps.Count ? _sentBeforeStep[i + 1] : sent.Count)])
                yield return "             " + string.Concat(request.SkipWhile(letter => letter != ' ').Take(200));
        }
    }
}
