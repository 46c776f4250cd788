using Avalonia.Controls;
using Avalonia.Controls.Primitives;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Input.Platform;
using Avalonia.VisualTree;
using Velmora.Server.Matches.Engine;

namespace Velmora.Tests;

#if !DEV_TOOLS
public class PlayersBuildJourneys
{
    [AvaloniaFact]
    public async Task A_player_reaches_none_of_the_tools()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        AdminPanel.OpenPanel();
        await player.OpenSettings();

        Assert.DoesNotContain(player.Seen<Control>(), control => control is DebugPanel or AdminPanelButton or DebugVersionWatermark or ChoiceField);
        Assert.False(player.Sees("Dev Build"));
    }
}
#endif

/// <summary>Every build compiles them; only the developers' one runs them.</summary>
#if DEV_TOOLS
public class DevToolsJourneys
#else
public abstract class DevToolsJourneys
#endif
{
    readonly HashSet<DebugOption> _pressed = [];

    Journey _player = null!;

    DebugPanel Panel => _player.Seen<DebugPanel>().Single();

    [AvaloniaFact]
    public async Task Each_option_is_pressed_once()
    {
        await using var player = await Start();
        await player.See("Dev Build: " + VersionInfo.OfThisProgram.VersionToDisplay);
        player.Picture("home");

        await Switches();
        await Faults();
        await Memory();
        await Remembered();
        await Progress();
        await Streak();
        await Screens();
        await Endpoint();
        await Tutorial();

        Assert.Empty(Panel.Options.Except(_pressed).Select(option => option.Label));
    }

    [AvaloniaTheory]
    [InlineData("FullTest", 1, 1)]
    [InlineData("Win", 2, 1)]
    [InlineData("Lose", 1, 2)]
    [InlineData("Draw", 1, 1)]
    [InlineData("Custom", 2, 0)]
    public async Task A_mocked_match_shows_its_own_moments_and_ends(string type, int own, int other)
    {
        await using var player = await Start();
        player.Arrange([new(MomentKind.Injury), new(MomentKind.Goal), new(MomentKind.Goal), new(MomentKind.Goal)], [new(MomentKind.Goal)]);
        await Flip("UseMockMatchData");
        try
        {
            await Choose("GameType", type);
            await Flip("IsHome");
            foreach (var moment in (string[])["Goal", "FirstHalfEnd", "SecondHalfStart", "Goal"])
            {
                await Choose("MatchEventType", moment);
                await Run("AddEvent");
            }
            await player.Press("CloseTools");

            await player.StartMatch();
            if (type == "FullTest")
            {
                await player.HurryUntil(() => player.Seen<CardInspectorView>().Any(), "see the injured card");
                await MatchDecisionJourneys.ChooseFromTheList(player, "Replace");
            }
            await player.HurryTo(EGameState.PostMatch);
            var match = player.Get<ShortMatchService>();
            Assert.Equal((own, other), (match.HomeScore, match.AwayScore));
            await player.HurryTo(EGameState.Squad);

            await Run("REWARD_LOGS_TO_CLIPBOARD");
            Assert.Equal($"User Id: {player.Stored.Id} -> Last Match Id: {player.StoredMatch.Id}\n", await TopLevel.GetTopLevel(player.Stage)!.Clipboard!.TryGetTextAsync());
        }
        finally
        {
            MatchCheats.UseMockMatchData = false;
            new MatchCheats().ClearCustomEvents();
        }
    }

    async Task<Journey> Start([System.Runtime.CompilerServices.CallerMemberName] string name = "")
    {
        _player = Journey.Start(name: name, configure: options => options with { Developer = true });
        await _player.SignIn();
        return _player;
    }

    async Task Switches()
    {
        (string Option, Func<bool> Value)[] switches =
        [
            ("UseMockMatchData", () => MatchCheats.UseMockMatchData), ("ToggleSpeedRunLeagueMatches", () => LeaguesCheats.SpeedRunLeagueMatches),
            ("OverrideMatchInteractions", () => MatchCheats.OverrideMatchInteractionsEnabled), ("SetMatchInteractionsEnabled", () => MatchCheats.MatchInteractionsEnabled),
            ("SetUseRandomTraitsEnabled", () => MatchCheats.UseRandomTraitsEnabled), ("SetUsePlaceholderNarrative", () => MatchCheats.UsePlaceholderNarrative),
            ("ToggleAdError", () => AdsCheats.FakeAdError), ("ForceNextCursor", () => _player.Get<SocialService>().Cheats.ForceNextCursor),
        ];
        foreach (var (option, value) in switches)
        {
            await Flip(option);
            Assert.True(value(), option);
            await Flip(option);
        }

        (string Option, string Typed, object Kept)[] fields =
        [
            ("Intensity", "9", 4), ("Intensity", "-7", -4), ("RewindHours", "-5", 24), ("NextCursor", "3", 3), ("NextCursor", "x", 3),
            ("ForceMinCardsLoadingDelay", "0.5", 0.5f), ("Debug Special Offer Template", "DeFault", "default"),
        ];
        foreach (var (option, typed, kept) in fields) Assert.Equal(kept, (await Write(option, typed)).Value);

        await Choose("GameType", "Custom");
        await Flip("IsHome");
        await Choose("MatchEventType", "Goal");
        await Run("AddEvent");
        await Run("ClearCustomEvents");
        await Run("ActivateDebugMode");
        await Run("ToggleBoardDiscovered");
        Assert.True(_player.Get<CollectionService>() is { IsDebug: true, IsDiscoveredCheat: true });

        await Run("Apply");
        Assert.Equal(0, _player.Frames.TimeScale);
        await Write("Modifier", "1");
        await Run("Apply");
    }

    async Task Faults()
    {
        _player.ExpectError("test exception please ignore");
        _player.ExpectError(nameof(NullReferenceException));
        await Run("CrashApplication");
        await Run("CrashNullRef");
        await _player.Press("Log");
        await _player.See("test exception please ignore");
        _player.AllowError("in DebugPanel breaks inside a word");
        _player.Picture("log");
        await _player.Keys(Key.Escape);
        var button = await _player.Find<AdminPanelButton>();
        Assert.True(button.IsWarning);

        await Run("FakeDisconnection");
        Assert.False(button.IsWarning || _player.Get<InternetWatcherService>().IsInternetAvailable);
        await _player.Rest(InternetWatcherService.FakeDisconnectionSeconds * 2);
        await Dismiss();
        await _player.SeeHome();
    }

    async Task Memory()
    {
        (string Option, string Logged)[] reports =
        [
            ("LogMemoryInfo", "--- Memory info ---"), ("LogCatalogCache", "Edition evergreen: 0 bytes"),
            ("LoadAllPlayerCards", $"Loaded {_player.Stored.Cards.Count} cards"), ("LoadAllExistingCards", "Loaded 16 cards"),
        ];
        foreach (var (option, logged) in reports)
        {
            await Run(option);
            if (_player.CanPress("OpenTools")) await _player.Press("OpenTools");
            await _player.Press("Log");
            await _player.See(logged);
        }
    }

    async Task Remembered()
    {
        var (state, preferences, day) = (_player.Get<ClientGameStateService>(), _player.Get<PreferenceStore>(), new DateTime(2020, 5, 5));
        preferences.Set("LastHomePickOneBundleEvent", "seen");
        await _player.While(state.UpdateClientGameState(stored =>
        {
            stored.SetAnnouncementSeen("news", day);
            (stored.DueloIdIntroPlayed, stored.TimeFirstOpen) = ("versus-1", day);
        }));

        foreach (var option in (string[])["ClearViewedPopups", "ResetStory", "RemoveOneDay", "ResetMatchOfferSeen"]) await Run(option);
        await _player.While(state.UpdateClientGameState(_ => { }));

        var now = (await _player.While(state.GetClientGameState()))!;
        Assert.Equal((0, "", day.AddDays(-1)), (now.Announcements!.Count, now.DueloIdIntroPlayed, now.TimeFirstOpen));
        Assert.False(preferences.Has("LastHomePickOneBundleEvent"));
    }

    async Task Progress()
    {
        await Write("WantedClubProgressionTrackAmount", "5000");
        await Run("SET_CLUB_PROGRESSION_TRACK_AMOUNT");
        await _player.Until(() => _player.Get<ClubProgressionService>().HasLevelUp(), "see the club rise");

        await Choose("LeagueRewardTrackId", "England");
        foreach (var points in (int[])[200, 0])
        {
            await Write("WantedRewardTrackAmount", $"{points}");
            await Run("SET_LEAGUE_REWARD_TRACK_AMOUNT");
            await _player.Until(() => _player.Stored.Leagues[0].Prestige == points, "get the points");
            Assert.Equal(points > 0, _player.Stored.Bundles.Exists(bundle => bundle.Source.StartsWith("league-0/")));
        }

        _player.Server!.Switches.PartnerEvent = true;
        await Choose("Type", "BUY_APLAYER");
        await Run("ChangeEvent");
        await _player.NoLongerSee("Developer tools");
        var running = await _player.While(_player.Get<QueryManager>().Send(new FetchActiveLeaderboardEventQuery()));
        Assert.Equal(LeaderboardEventType.BUY_APLAYER, running.Data!.Event!.ActivityType);
    }

    async Task Streak()
    {
        _player.Server!.Switches.Streak = true;
        await _player.While(_player.Get<PlayerManager>().Initialize(force: true));
        var streak = _player.Get<DailyRewardsService>();
        await Choose("OverrideFtueStreak", "ForceFtue");
        await Run("ShowPopup");
        await _player.Find<DailyRewardsPopup>();
        await Run("ClosePopup");
        await _player.Until(() => !_player.Seen<DailyRewardsPopup>().Any(), "lose the popup");
        await Run("ClaimDailyReward");
        await _player.Until(() => streak.LastResponse?.HasReward == false, "claim the day");
        await Run("ApplyRewind");
        await _player.Until(() => streak.LastResponse?.HasReward == true, "reach the next day");
        Assert.Equal(2, _player.Stored.Streak.Day);
    }

    async Task Screens()
    {
        var cards = _player.Stored.Cards.Count;
        foreach (var amount in (string[])["Coins", "ClubSupporters", "EventTokens"]) await Write(amount, "77");
        await Choose("CardPack", "DUELO_2");
        await Run("REWARD_LOGS_TO_CLIPBOARD");
        await Run("PREVIEW_REWARDS_COINS");
        await _player.See("77");
        await _player.TakePack();
        await _player.Until(() => !_player.Seen<RewardsPopupView>().Any(), "leave the preview");
        Assert.Equal(cards, _player.Stored.Cards.Count);

        foreach (var option in (string[])["ShowRatePopup", "ShowMediationDebugger"])
        {
            await Run(option);
            Assert.NotNull(_player.Get<NativeDialog>().Current.CurrentValue);
            await Dismiss();
        }

        _player.Tray.IsBlocked = false;
        _player.Get<PreferenceStore>().Set(NotificationPermission.StoredKey, (int)PermissionStatus.Allowed);
        await _player.While(_player.Get<LocalNotificationsService>().Initialize(forced: false));
        await Run("Send12HourInactive");
        await Run("Send24HourInactive");
        Assert.Equal(
            [Terms.Get("LocalNotifications/LocalReminderInactive12"), Terms.Get("LocalNotifications/LocalReminderInactive24")],
            _player.Get<GameNotificationsManager>().PendingNotifications.Select(pending => pending.Notification.Body));

        await Run("Show");
        await _player.Find<CardGenerationView>();
        await _player.Press("Back");

        await Run("ReceiveGiftCard");
        await _player.HurryUntil(() => _player.Sees("My Best Friend"), "see the gift");
    }

    async Task Endpoint()
    {
        var endpoints = _player.Get<BackEndEndpointConfig>();
        await Choose("Endpoint", "Staging");
        Assert.Equal(BackEndEndpointType.Staging, endpoints.CurrentType);
        await _player.Press("CloseTools");

        await _player.While(_player.Go(EGameState.Settings));
        await _player.Press("Staging");
        _player.Picture("settings");
        await _player.Press("Production");
        Assert.Equal(BackEndEndpointType.Production, endpoints.CurrentType);
    }

    async Task Tutorial()
    {
        await Run("SkipFTUE");
        await _player.NoLongerSee("Developer tools");
        Assert.True(_player.Get<PlayerManager>().GetUserDetails()!.FtueCompleted);

        var preferences = _player.Get<PreferenceStore>();
        preferences.Set("STAR_CHOSEN_NAME", "Ilvo");
        await Run("ResetFTUE");
        await _player.Until(() => _player.HasQuit, "quit");
        Assert.Equal((false, false, "Ilvo"), (_player.Stored.FtueCompleted, preferences.Has(PlayerManager.FtueCompletedKey), preferences.GetText("STAR_CHOSEN_NAME")));
    }

    /// <summary>With the dialog's last button.</summary>
    async Task Dismiss()
    {
        if (_player.Get<NativeDialog>().Current.CurrentValue is { } dialog) await _player.Press(dialog.Buttons[^1].Text);
    }

    /// <summary>Opens the panel at the option's category.</summary>
    async Task<(DebugOption Option, T Control)> Reach<T>(string label, string name) where T : Control
    {
        if (!_player.Sees("Developer tools")) await _player.Press("OpenTools");
        var option = Panel.Options.Single(one => one.Label == label);
        _pressed.Add(option);
        await _player.Press(option.Category);
        var row = await _player.Find<DebugOptionRow>(one => one.Option == option);
        var control = row.GetVisualDescendants().OfType<T>().First(one => one.Name == name);
        Assert.True(_player.IsOnTop(control), $"{label} can't be reached");
        return (option, control);
    }

    async Task Run(string label) => await _player.Touch((await Reach<Button>(label, "Action")).Control);

    async Task Flip(string label) => await _player.Touch((await Reach<ToggleButton>(label, "Switch")).Control);

    async Task Choose(string label, string value)
    {
        var (option, current) = await Reach<ToggleButton>(label, "Current");
        await _player.Touch(current);
        if (label == "CardPack") _player.Picture("options", large: true);
        await _player.Touch(await _player.Find<Button>(one => one != current && ChoiceField.Caption(value).Equals(one.Content) && one.FindAncestorOfType<ChoiceField>() != null));
        Assert.Equal(value, option.Text);
    }

    async Task<DebugOption> Write(string label, string text)
    {
        var (option, field) = await Reach<TextBox>(label, "Field");
        await _player.Touch(field);
        field.SelectAll();
        _player.Type(text);
        await _player.Pass(0.05);
        return option;
    }
}
