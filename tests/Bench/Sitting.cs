/*
 * Runs the game in a real window against a server in the same process, and gives the benches the
 * means to act as its player. Play is the way in: it starts the server, builds the sitting, waits
 * for home, settles what would interrupt a measurement and only then calls the bench. Some methods
 * change the player stored on the server and then have the game fetch him; others steer the game's
 * states or press keys and buttons. Until and PressOnUntil tie these together, as they poll the
 * screen until an aim is reached.
 */
using Autofac;
using Avalonia;
using Avalonia.Controls;
using Avalonia.Interactivity;
using Avalonia.VisualTree;
using Velmora.Desktop;
using Velmora.Server;
using Velmora.Server.Matches.Engine;
using StoredPlayer = Velmora.Server.Players.Player;

namespace Velmora.Tests;

/// <summary>A player who is past the tutorial sits at the game: a real window, the real clock, the server inside.</summary>
sealed class Sitting
{
    readonly GameRun _game;

    Sitting(GameServer server, string data)
    {
        Server = server;
        var stage = new GameStage();
        Window = new Window { Width = 540, Height = 960, Content = stage };
        Window.Show();
        Mouse = new(Window);
        _ = new FrameTimer(Frames, Window);
        Pictures.Folder = Path.Combine(data, "pictures");
        _game = new(stage, Frames, new GameOptions(new DataFolder(data), () => Task.FromResult(new Uri(server.Address)), () => { }, SoundDriver.None) { Consent = false });
    }

    public Frames Frames { get; } = new(TimeProvider.System);
    public GameServer Server { get; }
    public Window Window { get; }
    public BenchMouse Mouse { get; }

    public EGameState State => Get<IGameStateService>().CurrentStateRp.CurrentValue;

    public static async Task Play(string data, Func<Sitting, Task> play)
    {
        await using var server = await GameServer.StartAsync(new GameServerOptions(Path.Combine(data, "server")));
        server.GreetNobody();
        server.Switches.Drills = true;
        // no injury, which would wait for a choice
        server.Switches.Match.FirstHalf = [new(MomentKind.Goal), new(MomentKind.Save, Home: false)];
        server.Switches.Match.SecondHalf = [new(MomentKind.Miss), new(MomentKind.Goal, Home: false)];
        server.Switches.Match.SparesCards = true;
        var sitting = new Sitting(server, data);
        // Declared after the server and therefore disposed of before it, so the server is still
        // there while the game shuts down.
        await using var game = sitting._game;
        await game.Play();
        await sitting.Until(() => game.CanPlayAtHome, "home");
        Memory.Sweep();
        foreach (var story in Enum.GetNames<EOnBoarding>().Append("ONBOARDING_LEAGUE_0")) sitting.Get<PreferenceStore>().Set(story, 0);
        // only the first free kick waits for the player without end
        await sitting.Get<ClientGameStateService>().UpdateClientGameState(state => state.FreeKickPlayedAtLeastOnce = true);
        WarmUp.ExpectScreens();
        WarmUp.DrawAhead();
        // until the memory of the start has been tidied up
        await Task.Delay(12000);
        await play(sitting);
        await WarmUp.End();
    }

    /// <summary>
    /// Needs the game's scope, which may be null, so Play asks for nothing here until the game can
    /// be played at home.
    /// </summary>
    public T Get<T>() where T : notnull => _game.Scope!.Resolve<T>();

    /// <summary>
    /// Changes only what the server has stored. Where the game must know of it at once, as in Own
    /// and OpenPack, a refresh has to follow.
    /// </summary>
    public Task Change(Action<StoredPlayer> change) => Server.Players.Change(Get<PlayerManager>().GetUserDetails()!.CoreId, change);

    public Task Go(EGameState state) => Get<IGameStateService>().SetStateAsync(state);

    public bool Shows(EViewKey key) => Get<IViewService>().TryGetView(key, out var view) && view is { IsOpen: true, IsVisible: true };

    public T View<T>(EViewKey key) where T : VelmoraBaseView => Get<IViewService>().GetView<T>(key);

    /// <summary>No wait of the frames, which would keep them from resting.</summary>
    public async Task Until(Func<bool> condition, string aim, int everyMilliseconds = 20, int seconds = 300)
    {
        // The condition is asked before the first delay, so one that already holds ends the wait
        // at once. The limit is in real seconds, whatever the time scale of the frames.
        for (var end = DateTime.UtcNow.AddSeconds(seconds); !condition(); await Task.Delay(everyMilliseconds))
            if (DateTime.UtcNow > end)
                throw new TimeoutException($"No {aim}. On the screen: {string.Join(" | ", Journey.TextsIn(Window))}");
    }

    /// <summary>Gives the player cards until he has this many.</summary>
    public async Task Own(int cards)
    {
        // Only the missing cards are added: a player with 40 who is to own 1,000 gets 960. He must
        // not have more than asked for, as Range throws on a negative count. Steps of 11 within
        // 800 meet 800 different footballers before one repeats: card 73 gives 803 % 800 = 3, so
        // 10004. Every fourth card is tired: card 72 has a stamina of 20 + 2 = 22.
        await Change(player => player.Cards.AddRange([.. Enumerable.Range(0, cards - player.Cards.Count).Select(i =>
            new Server.Players.OwnedCard { Id = $"many-{i}", Footballer = 10001 + i * 11 % 800, Stamina = i % 4 == 0 ? 20 + i % 70 : 100, StaminaAt = DateTimeOffset.UtcNow })]));
        await Get<PlayerManager>().RefreshPlayerReserve();
    }

    /// <summary>From the squad back to the squad.</summary>
    public Task PlayMatch() => PlayThrough(EGameState.PreMatch, until: EGameState.Squad);

    /// <summary>From home back to home.</summary>
    public Task PlaySeason()
    {
        // Both are set anew each time, because visits to the league screens change them. They must
        // be in place before the state is entered.
        var leagues = Get<LeagueService>();
        (leagues.SkipWorldMap, leagues.QuickMatchGameStateInfo) = (true, new(EQuickMatchRedirect.PlayOrResumeSeason));
        return PlayThrough(EGameState.QuickMatch, until: EGameState.MainMenu);
    }

    /// <summary>Watches each card come out, and leaves them.</summary>
    public async Task OpenPack(string pack)
    {
        var id = Guid.NewGuid().ToString();
        await Change(player => player.Bundles.Add(new(id, "SHOP_REWARDS", "", [new($"{id}/0", "CARD_PACK", pack)])));
        await Get<RewardsService>().UpdatePendingRewards();
        // The claim is kept and not awaited here, because the presses that lead through the pack
        // are made while it runs. The end needs both: the claim completed and its views gone.
        var claim = Get<RewardsService>().ClaimReward(id, Showing.Bought);
        await PressOnUntil(() => claim.IsCompleted && !Shows(EViewKey.RewardsView) && !Shows(EViewKey.PackOpeningSummaryPopup), "end of the pack");
    }

    /// <summary>False when none is shown. A pack that is in motion is watched.</summary>
    public bool TakeReward()
    {
        // The summary is closed with Escape, the rest goes on with Enter. All is true for an empty
        // list, so a level-up without a pack gets its Enter at once, while a pack in motion gets
        // no key and the answer is still true.
        if (Shows(EViewKey.PackOpeningSummaryPopup)) Mouse.Key(Avalonia.Input.Key.Escape);
        else if (!Shows(EViewKey.RewardsView) && !Shows(EViewKey.LevelUp)) return false;
        else if (Seen(Window).OfType<PackOpeningSequence>().All(pack => pack.IsPaused)) Mouse.Key(Avalonia.Input.Key.Enter);
        return true;
    }

    async Task PlayThrough(EGameState state, EGameState until)
    {
        // Every card is rested first, so that a match or season starts from the same stamina
        // however many went before.
        await Change(player => player.Cards.ForEach(card => card.Stamina = 100));
        await Go(state);
        await PressOnUntil(() => State == until, $"way back to {until}");
    }

    /// <summary>
    /// Presses at most once per poll, and not at all once the condition holds. The interval follows
    /// the game's clock: 1000 ms at its normal pace, 50 ms at 20 times the speed. It is worked out
    /// when the wait begins.
    /// </summary>
    Task PressOnUntil(Func<bool> condition, string aim) => Until(() =>
    {
        if (condition()) return true;
        PressOn();
        return false;
    }, aim, (int)(1000 / Frames.TimeScale));

    /// <summary>Presses only what waits for it: duels play by themselves, so that all of them is drawn.</summary>
    void PressOn()
    {
        if (TakeReward()) return;
        // Of several such buttons the last in tree order is taken. Its click is raised directly,
        // so it does not matter where the button lies in the window.
        if (State == EGameState.MatchInteractions) Mouse.Key(Avalonia.Input.Key.Enter);
        else if (Seen(Window).OfType<Button>().LastOrDefault(button => button.Name is "Next" or "BackToMatch" or "Neutral" or "Continue" or "Leave") is { } next)
            next.RaiseEvent(new RoutedEventArgs(Button.ClickEvent));
    }

    static List<Visual> Seen(Visual root, List<Visual>? seen = null)
    {
        (seen ??= []).Add(root);
        // A hidden element is left out with all that is inside it, even where a child is itself
        // marked visible. The calls share one list, with parents before their children.
        foreach (var child in root.GetVisualChildren().Where(child => child.IsVisible)) Seen(child, seen);
        return seen;
    }
}
