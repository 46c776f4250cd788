/*
 * Runs the game's analytics on a machine without screens, against a server in the same process,
 * and checks what reaches each sink. The test object registers itself as the product analytics and
 * the attribution sink, so their records land as text in one list, in the order of their arrival.
 * Begin has to come first in a test, because it makes the machine that the other helpers and the
 * clean-up use. Publish puts a message on the bus and returns what was recorded at once. Records
 * held in a queue come out only after Step has moved the frames on.
 */
using System.Collections;
using System.Text.RegularExpressions;
using Autofac;
using Avalonia.Headless.XUnit;
using Newtonsoft.Json;
using Velmora.Server;

namespace Velmora.Tests;

/// <summary>The service on a machine without screens. Product analytics and attribution are the test's; the other two sinks write their files.</summary>
public sealed class AnalyticsTests : IAsyncLifetime, IProductAnalytics, IAttribution
{
    /// <summary>
    /// The test of the log makes an account with these and afterwards searches everything recorded
    /// for both, so neither may be a text that turns up by chance.
    /// </summary>
    const string Email = "keeper@velmora.test", Password = "three sticks";

    /// <summary>
    /// Server and game keep their data in separate folders below this one, which is deleted as a
    /// whole at the end.
    /// </summary>
    readonly string _folder = Directory.CreateTempSubdirectory("velmora-").FullName;
    /// <summary>
    /// The game gets this as its TimeProvider, so its time jumps only by Turn and a test can skip
    /// hours at once.
    /// </summary>
    readonly HandClock _clock = new();
    /// <summary>
    /// Both sinks add to this one list, which lets a test check the order between them. Publish
    /// empties it first, so records that a test still needs must be read before the next Publish.
    /// </summary>
    readonly List<string> _sent = [];
    GameServer _server = null!;
    Machine _machine = null!;
    /// <summary>
    /// While this is set, the attribution sink throws when it is started, as one that can't come up
    /// would.
    /// </summary>
    bool _attributionFails;

    public string DeviceId { get; set; } = "";
    public string? UserId { get; set; }

    IAnalyticsService Analytics => _machine.Get<IAnalyticsService>();

    public async ValueTask InitializeAsync() => _server = await GameServer.StartAsync(new GameServerOptions(Path.Combine(_folder, "server")));

    /// <summary>
    /// The machine goes first because it talks to the server, and the folder goes last because both
    /// have their data in it. A test that never called Begin would fail here, since there would be
    /// no machine to dispose.
    /// </summary>
    public async ValueTask DisposeAsync()
    {
        _machine.Dispose();
        await _server.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// Each row pairs a message with the records it must cause, joined by a bar, and an empty text
    /// means none. The rows show the rules: 2:2 gives 'draw', a load time of 1.5 becomes 1500.0,
    /// and ranks 5 and 30 also reach attribution, the first padded to 05, while 12 and 35 don't. An
    /// empty progLevel is left out. One machine serves all rows, so a message that leaves state
    /// behind can affect the rows after it.
    /// </summary>
    [AvaloniaFact]
    public void Records_that_compute_something()
    {
        Begin(isAllowed: true);
        // Without a SeasonOutcomeCategory the record must end at team_stamina. The copy further
        // down has an empty one, which must still be sent as ''. Null and empty are thus different
        // here.
        var season = new LeagueSeasonFinishedAnalyticEvent("L", 1, true, 0, 0, 0, 0, 0, 0, 0, null, null);
        // The first prize has the value 1 but two cards, and the expected quantity is 2.0, so the
        // cards are counted. The second has no cards and keeps its value, 250.0.
        Bundle[] prizes = [new() { Id = "a", Kind = "CARD_PACK", Value = new() { Value = 1, Cards = [new(), new()] } }, new() { Id = "b", Kind = "COINS", Value = new() { Value = 250 } }];
        // a star stands for any text
        (object Message, string Sent)[] cases =
        [
            (new HalfTimeReachedAnalyticEvent(2, 2), "P *{userOutcome:'draw',*"),
            (new HalfTimeReachedAnalyticEvent(1, 0), "P *{userOutcome:'win',*"),
            (new MatchEndedAnalyticEvent(0, 3, 4), "P *{userOutcome:'loss',userGoalsScored:0,userGoalsConceded:3,userMatchSkip:4}"),
            (new MatchFoundAnalyticEvent(1.5f), "P *{loadTime:1500.0}"),
            (new PlayMatchAnalyticEvent((GameMode)5, "Home", TeamOvr: 99), "P match-pennant-playMatch {game_mode:'',team_ovr:0,*"),
            (new PlayMatchAnalyticEvent(GameMode.LEAGUES, "Home", LeagueName: "League_France"), "A match-pennant-playMatch-france {game_mode:'leagues',*|P match-pennant-playMatch *"),
            (new ClubRankedUpAnalyticEvent(5), "P club-pennant-newRank {rank:5}|A club-pennant-newRank05 {rank:5}"),
            (new ClubRankedUpAnalyticEvent(30), "P *|A club-pennant-newRank30 *"),
            (new ClubRankedUpAnalyticEvent(12), "P *"),
            (new ClubRankedUpAnalyticEvent(35), "P *"),
            (new UpgradeAnalyticEvent(new(), 4, FastTrack: true), "P *-upgradeNow {upgrade_quality:4,*|A *-upgradeNow *"),
            (new UpgradeAnalyticEvent(new(), 4, FastTrack: false), "P *-upgrade {*|A *"),
            (new TrainingUpgradeAnalyticEvent(4, "c"), "P *{upgrade_quality:'4',*|A *"),
            (new CardClickedAnalyticEvent(1, "GEMS", FromHomeScreen: true, IsInsufficientCoinClicked: true), "P dialog-*"),
            (new CardClickedAnalyticEvent(1, "GEMS", FromHomeScreen: true), "P view-pennant-homeScreen-*|A view-pennant-homeScreen-*"),
            (new RewardClaimedAnalyticEvent(prizes, "s", "7", "3"), "P *RewardDesc:'a',Quantity:2.0,Level:'7'*RewardDesc:'b',Quantity:250.0,Level:'7'}],source:'s',progLevel:'3'}"),
            (new RewardClaimedAnalyticEvent([], "s", null, ""), "P *{rewardsList:[],source:'s'}"),
            (season, "P *team_stamina:0}|A *"),
            (season with { SeasonOutcomeCategory = "" }, "P *team_stamina:0,season_outcome_category:''}|A *"),
            (new SendOnBoardingSquadViewData(0, 3, false), ""),
            (new SendOnBoardingSquadViewData(0, 2, true), ""),
            (new SendOnBoardingSquadViewData(0, 3, true), "P *tacticalTraitsExplanation {}"),
            (new SendOnBoardingSquadViewData(1, 7, false), "P tutorial-collection-firstContact {}"),
            (new SendFtueAnalyticEventAnalyticEvent(AnalyticsEvents.Ftue2ShopInfo(), false, true), "A ftue2-shopInfo null"),
            (new SendFtueAnalyticEventAnalyticEvent(AnalyticsEvents.FtueEventTutorialCompleted("t", null), true, true), "P * {}|A * {qel_attr_content_type:'t',qel_attr_content:null}"),
            (new TalentScoutAnalyticEvent(ETalentScoutEvent.ReceiveGift, true, 80, "c", "GEMS", 5), "P talentScout-gift-receive *|A talentScout-gift-receive *"),
            (new TalentScoutAnalyticEvent((ETalentScoutEvent)3, true, 80, "c", "GEMS", 5), ""),
            (new DailyDrillsMilestoneReachedAnalyticEvent(3), "P *{milestoneReached:'3'}"),
            (new ApplicationPause(false), ""),
            (new LoginResultAnalyticEvent(false, "password", IsFtue: true), "P *loginFailure {authMethod:'password',errorMessage:'Error Unknown'}|A qel_login {qel_attr_success:false,*"),
            (new LoginResultAnalyticEvent(true, "password", IsFtue: true), "P *loginSuccess {}|A * {qel_attr_registration_method:''}|A qel_login {qel_attr_success:true,*"),
            (new HomePageLoadingCompletedAnalyticEvent(1.5f), ""),
        ];
        // Escaping turns the bar and the braces into plain text and the star into \*, which is
        // then replaced by "anything but a bar". A star therefore can't reach into the next
        // record: "P *" accepts exactly one product record and fails as soon as an attribution
        // record follows it.
        foreach (var (message, sent) in cases) Assert.Matches($"^{Regex.Escape(sent).Replace(@"\*", "[^|]*")}$", Publish(message));

        // The same message was silent in the last row above. With this key set it is recorded, but
        // only the first time.
        _machine.Get<PreferenceStore>().Set(PlayerManager.FtueCompletedKey, 1);
        Assert.EndsWith("{loadTime:1.5}", Publish(new HomePageLoadingCompletedAnalyticEvent(1.5f)));
        Assert.Empty(Publish(new HomePageLoadingCompletedAnalyticEvent(1.5f)));
    }

    /// <summary>
    /// Finds the messages by reflection, so a new public struct whose name fits the pattern is
    /// checked without being added here. It fails unless something subscribes to the message and
    /// passes a record on to one of the two sinks.
    /// </summary>
    [AvaloniaFact]
    public void No_feature_tells_of_a_deed_that_nobody_records()
    {
        Begin(isAllowed: true);
        // These are exempt from the check. A new message that gives neither sink a record has to
        // be listed here, or the test fails.
        Type[] unrecorded = [typeof(FootballerPositionChangedAnalyticEvent), typeof(CardPackclaimedAnalyticEvent), typeof(AuthAttemptAnalyticEvent)];
        // Needed for the messages that are recorded only once this key is set, such as
        // HomePageLoadingCompletedAnalyticEvent.
        _machine.Get<PreferenceStore>().Set(PlayerManager.FtueCompletedKey, 1);
        var messages = typeof(GameRun).Assembly.GetExportedTypes().Where(type => type.IsValueType && Regex.IsMatch(type.Name, "Analytic.*Event$")).Except(unrecorded);

        // Comparing names with an empty list, instead of asserting inside a loop, makes a failure
        // show all the silent messages together.
        Assert.Empty(messages.Where(type => Publish(Sample(type)) == "").Select(type => type.Name).ToList());

        // Builds a value by filling the parameters of the first public constructor, each by the
        // same method. A number or an enum has no such constructor and becomes its default, zero.
        // The arm for string must stay above the one for IEnumerable, because a string is one too
        // but has no type argument to make a list of.
        static object Sample(Type type) => type switch
        {
            _ when type == typeof(string) => "text",
            _ when type == typeof(bool) => true,
            _ when type == typeof(AnalyticsEvent) => new AnalyticsEvent("step"),
            _ when type.IsAssignableTo(typeof(IEnumerable)) => Activator.CreateInstance(typeof(List<>).MakeGenericType(type.GenericTypeArguments))!,
            _ => Activator.CreateInstance(type, type.GetConstructors().FirstOrDefault()?.GetParameters().Select(member => Sample(member.ParameterType)).ToArray())!,
        };
    }

    /// <summary>
    /// Tries a click before the match, during it and after it. Only the one during the match may
    /// show up as tapSubs:true.
    /// </summary>
    [AvaloniaFact]
    public void A_substitution_counts_for_the_half_time_of_its_own_match()
    {
        Begin(isAllowed: true);
        Publish(new SubButtonClicked());
        Publish(new MatchStartedAnalyticEvent());
        Assert.Contains("tapSubs:false", Publish(new HalfTimeBackToMatchEvent()));
        Publish(new MatchStartedAnalyticEvent());
        Publish(new SubButtonClicked());
        Assert.Contains("tapSubs:true", Publish(new HalfTimeBackToMatchEvent()));
        // Clearing the flag at the end of the match wouldn't be enough here, as the click comes
        // after it. A click must not count at all while no match is running.
        Publish(new MatchEndedAnalyticEvent());
        Publish(new SubButtonClicked());
        Assert.Contains("tapSubs:false", Publish(new HalfTimeBackToMatchEvent()));
    }

    /// <summary>
    /// Product analytics and attribution each have a queue and a consent of their own. The test
    /// covers a shut gate, a sink that doesn't start, and a record that the sink throws on.
    /// </summary>
    [AvaloniaFact]
    public void Each_queue_waits_for_its_own_gate_and_one_bad_record_holds_up_no_other()
    {
        Begin(isAllowed: false);
        foreach (var name in (string[])["first", "bad", "last"]) Analytics.SendProductAnalyticsEvent(new(name));
        Analytics.SendAttributionEvent(new("milestone"));
        Step();
        Assert.Empty(_sent);

        _attributionFails = true;
        // The two names are written in different cases and both must be recognised. A name that
        // belongs to neither queue must change nothing.
        Analytics.ActivateAnalytics([new("Product Analytics", true), new("attribution", true), new("somebody else", false)]);
        // The gate is open by now, so this record goes out at once, ahead of the older ones, which
        // wait for the next frame. That is why "direct" comes first below.
        Analytics.SendProductAnalyticsEvent(new("direct"));
        Step();
        // "bad" is lost, but "last" behind it still gets through. "milestone" is missing because
        // its sink failed to start, and it has to stay in its queue.
        Assert.Equal(["P direct {}", "P first {}", "P last {}"], _sent);

        _sent.Clear();
        _attributionFails = false;
        // Consent given again starts the attribution sink a second time. Product analytics isn't
        // mentioned, so its gate must stay as it was, which is open.
        Analytics.ActivateAnalytics([new("attribution", true)]);
        // The sink's exception must not reach the caller, or the test would end here.
        Analytics.SendProductAnalyticsEvent(new("bad"));
        Analytics.SendProductAnalyticsEvent(new("still open"));
        Step();
        Assert.Equal(["P still open {}", "A milestone null"], _sent);
        // Nobody cancels the flush loop that Begin started, yet with nothing left to send it must
        // not keep the frames moving.
        Assert.False(_machine.Get<Frames>().IsMoving);
    }

    /// <summary>
    /// With no stored answer everything is recorded, while a stored no still counts although the
    /// player isn't asked.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(null, true)]
    [InlineData("{'product analytics':false}", false)]
    public void A_build_that_needs_no_question_asks_none_and_still_holds_to_a_no(string? answers, bool isRecorded)
    {
        Begin(isAllowed: false);
        if (answers != null) _machine.Get<PreferenceStore>().Set(ConsentService.AnswersKey, answers);
        // The consent service is built by hand from the machine's own parts, so that it alone gets
        // settings with the banner switched off.
        var settings = _machine.Get<AnalyticsSettings>() with { IsConsentBannerRequired = false };
        var consent = new ConsentService(_machine.Get<PreferenceStore>(), _machine.Get<NativeDialog>(), settings, _machine.Get<GameOptions>(), _machine.Get<PerformanceMonitor>());

        // The task has to be complete on return, without a frame in between. Waiting for an answer
        // would leave it open.
        Assert.True(consent.Activate(Analytics).IsCompletedSuccessfully);
        Assert.Equal(isRecorded, Publish(new QuickSwapAnalyticEvent()) != "");
    }

    /// <summary>
    /// Writes to the log and signs in before, during and after consent, then searches the files and
    /// both sinks for what must and must not be there.
    /// </summary>
    [AvaloniaFact]
    public async Task Log_and_sign_ins_are_kept_only_while_allowed_and_hold_no_secret()
    {
        // The account is made directly at the server, before the game runs, so that one sign-in
        // below fails only because of its password and the other succeeds.
        using (var browser = new HttpClient())
            await browser.PostAsync(_server.Address + "/account/create", new FormUrlEncodedContent([new("email", Email), new("password", Password)]));
        Begin(isAllowed: false);
        // Must be dropped, not held back: the text may not appear even after consent is given.
        EngineLog.Log("too early");
        await _machine.Login.DoEmailLoginAsync(Email, "a wrong password");
        Analytics.ActivateAnalytics();
        Step();
        EngineLog.Log("in time");
        await _machine.Login.GuestButtonAction();
        await _machine.Login.DoEmailLoginAsync(Email, Password);
        // UserId is expected below to be that of the signed-in player in spite of this call.
        Analytics.SetUserId("another");
        Analytics.ActivateAnalytics(ConsentEntry.All(_machine.Get<AnalyticsSettings>(), isGranted: false));
        EngineLog.Log("too late");
        Analytics.OnLogin(true, "too late", false);

        var files = _machine.Get<RecordFiles>();
        // The files are written in the background, and reading them sooner could miss the last
        // records.
        await files.Written;
        var kept = string.Concat(Directory.GetFiles(files.Folder).Select(File.ReadAllText).Concat(_sent));
        Assert.Equal("vluser-" + _machine.Player!.PlatformId, UserId);
        foreach (var part in (string[])["Log :: in time", nameof(BackendQueryErrorException), "backend-query-error", "auth_attempt", "\"developer_tester\":\"true\""]) Assert.Contains(part, kept);
        // Looks for secrets in the sinks as well as the files, and includes the token of the
        // session that is running now.
        foreach (var part in (string[])["too early", "too late", Email, Password, "a wrong password", _machine.Get<QueryManager>().AuthToken]) Assert.DoesNotContain(part, kept);
    }

    /// <summary>
    /// The limits are those of the calendar day, not of 24 hours. Counted from noon, 11.9 hours is
    /// 23:54 on the first day and 12.1 is 00:06 on the next. 35.9 is still 23:54 on that next day,
    /// and 36.1 is already the day after it.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(11.9, 0)]
    [InlineData(12.1, 1)]
    [InlineData(35.9, 1)]
    [InlineData(36.1, 0)]
    public async Task Who_comes_back_on_the_day_after_his_first_is_counted_once(double hoursAfterNoon, int records)
    {
        Begin(isAllowed: false);
        await _machine.Login.GuestButtonAction();
        List<AnalyticsEvent> told = [];
        Task Check() => _machine.Get<RetentionCheck>().Run(told.Add);
        await Check();

        _clock.Turn(TimeSpan.FromHours(hoursAfterNoon));
        // The refused request must neither throw out of the check nor use up the record. The two
        // checks after it must give one record together, not two.
        using (_machine.Line.Refuse("clientGameState {", times: 1)) await Check();
        await Check();
        await Check();

        Assert.Equal(Enumerable.Repeat("qel_d1_retention", records), told.Select(record => record.Name));
    }

    [AvaloniaFact]
    public async Task A_first_day_that_only_the_machine_knows_counts_as_soon_as_the_player_allows_it()
    {
        Begin(isAllowed: false);
        // The month comes first in this text. It is there before the player signs in, and the
        // server's state must take over this moment instead of the time of the sign-in.
        _machine.Get<PreferenceStore>().Set("timeFirstOpen", "07/31/2026 23:50:00");
        await _machine.Login.GuestButtonAction();
        Analytics.ActivateAnalytics();
        Step();

        var stored = new ClientGameStateObject();
        // Nothing here can be awaited for the change of the stored state, so it is asked for up to
        // 500 times until the flag is set.
        for (var tries = 0; tries < 500 && !stored.D1RetentionSet; tries++) stored = (await _machine.Get<ClientGameStateService>().GetClientGameState())!;
        Assert.Equal(new DateTime(2026, 7, 31, 23, 50, 0), stored.TimeFirstOpen);
        Assert.Single(_sent, "A qel_d1_retention null");
    }

    [AvaloniaFact]
    public async Task A_sink_keeps_its_newest_records_in_two_files_at_most()
    {
        Begin(isAllowed: false);
        var files = _machine.Get<RecordFiles>();
        // Each record is a little larger than a tenth of the limit, so a file is full after ten.
        // The 35 records fill three files and half of a fourth, and the last two of these hold 20
        // to 34.
        for (var number = 0; number < 35; number++) files.Add("product", new { number, filling = new string('x', RecordFiles.LargestFile / 10) });
        await files.Written;

        // Reverse order by name puts the older file first, which gives the numbers in rising
        // order.
        var kept = Directory.GetFiles(files.Folder).OrderDescending().SelectMany(File.ReadLines).Select(line => (int)Newtonsoft.Json.Linq.JObject.Parse(line)["number"]!);
        Assert.Equal(Enumerable.Range(20, 15), kept);
    }

    /// <summary>
    /// Throws while the arguments are still being worked out, so a bad record leaves nothing in the
    /// list.
    /// </summary>
    void IProductAnalytics.LogEvent(string name, IReadOnlyDictionary<string, object?> props) => Note("P", name == "bad" ? throw new IOException("A bad record") : name, props);

    void IAttribution.Event(string name, IReadOnlyDictionary<string, object?>? attributes) => Note("A", name, attributes);

    void IAttribution.Start()
    {
        if (_attributionFails) throw new IOException("No start");
    }

    /// <summary>
    /// Takes the quotes from the keys and makes the others single, so {"rank":5} becomes {rank:5}
    /// and the expected texts need no escaping. Missing attributes appear as null.
    /// </summary>
    void Note(string sink, string name, object? props) => _sent.Add($"{sink} {name} {Regex.Replace(JsonConvert.SerializeObject(props), "\"([^\"]*)\":", "$1:").Replace('"', '\'')}");

    void Begin(bool isAllowed)
    {
        _machine = new Machine(_server, Path.Combine(_folder, "game"), builder =>
        {
            // Without ExternallyOwned the container could dispose the test object along with the
            // machine.
            builder.RegisterInstance(this).As<IProductAnalytics>().As<IAttribution>().ExternallyOwned();
            builder.RegisterInstance<TimeProvider>(_clock);
        });
        // The loop runs as long as the machine and is therefore not awaited. Queued records leave
        // only through it.
        _ = Analytics.FlushEventQueuesLoop(CancellationToken.None);
        if (isAllowed) Analytics.ActivateAnalytics();
        Step();
    }

    /// <summary>
    /// Runs the waiting jobs after each frame, so that code awaiting the frame goes on before the
    /// next one comes. Two frames also reach work that the first one only set going.
    /// </summary>
    void Step()
    {
        for (var frame = 0; frame < 2; frame++)
        {
            _machine.Get<Frames>().Step();
            Avalonia.Threading.Dispatcher.UIThread.RunJobs();
        }
    }

    /// <summary>Gives what the two sinks get for it.</summary>
    string Publish(object message)
    {
        _sent.Clear();
        // The bus is generic in the message type, but here only an object is known. Reflection
        // calls it with the actual type, as otherwise the message would go out as an object.
        typeof(Bus).GetMethod(nameof(Bus.Publish))!.MakeGenericMethod(message.GetType()).Invoke(_machine.Get<Bus>(), [message]);
        return string.Join('|', _sent);
    }
}
