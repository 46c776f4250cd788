/*
 * Runs PlayerManager with its real helpers against a fake server and checks how the player's state
 * is loaded, changed, refreshed and cleared. The constructor sets the answers that a sign-in
 * needs, and a test replaces one by calling Answer again with the same word. Most state comes from
 * Ada through Initialize; wallet, squad and other refreshes then change parts of it. Several
 * answers are functions that save, heal or sign out while a request is under way, which fixes the
 * overlap exactly. The bus carries wallet and unlock news out, and a LogOutEvent in.
 */
using Avalonia;
using Newtonsoft.Json.Linq;

namespace Velmora.Tests;

public sealed class PlayerManagerTests : IDisposable
{
    /// <summary>
    /// A GraphQL answer with errors and no data: the request itself goes through, but the query
    /// counts as failed.
    /// </summary>
    const string Failure = """{ "errors": [{ "message": "no" }] }""";

    readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory();
    readonly FakeServer _server = new();
    readonly Bus _bus = new();
    readonly PlayerManager _player;

    public PlayerManagerTests()
    {
        var preferences = new PreferenceStore(Path.Combine(_folder.FullName, "preferences"));
        var queries = _server.CreateQueries(preferences);
        var endpoints = new BackEndEndpointConfig();
        endpoints.Initialize(new BackEndEndpoint(BackEndEndpointType.Production, new("http://game.test")));
        var cache = new CacheService(_server.Connect(), endpoints, new(), new(_folder.FullName));
        var time = new DateTimeUtil(new(new HandClock()), queries);
        // The manager and the test share _bus, so a LogOutEvent published in a test reaches it, as
        // its news reaches the test. The preferences are one store for all helpers. The clocks are
        // kept by nobody here, so no time passes for them.
        _player = new(queries, new(queries), cache, new(cache), time, preferences, new(new(new HandClock())), new(queries, _bus), new(queries, preferences), new(new HandClock()), _bus);
        _server.Answer("experiments", """{ "data": { "experiments": { "staminaInjuryExperiment": { "injuryEnabled": true } } } }""");
        // VERSUS is listed twice, which the load has to bear. TALENT_SCOUT is not unlocked yet but
        // asks for club level 3, exactly the level that Ada has.
        _server.Answer("featureUnlocks", """
            { "data": { "init": { "featureUnlocks": { "unlockedFeatures": ["VERSUS", "VERSUS"],
              "unlockRequirements": [{ "feature": "TALENT_SCOUT", "values": [{ "kind": "CLUB_LEVEL", "value": 3 }] }] } } } }
            """);
        _server.Answer("tacticalTraits", """{ "data": { "init": { "tacticalTraits": [{ "id": 5 }] } } }""");
        // a sign-in that fails doesn't wait for the other clubs: their page would be noted in the preferences while the folder is deleted
        _server.Answer("getSocialProfileBatch", Failure);
        _server.Answer("setUserLanguage", """{ "data": {} }""");
        AnswerUserData(Ada);
    }

    /// <summary>
    /// Parsed anew at each use, so a test can cut parts out without touching the data of another.
    /// The values have edges on purpose of the checks: a balance with a fraction, a currency in
    /// another spelling, a booster at its cap, a card without a position on SUB, and f1 on LB with
    /// the lane MID.
    /// </summary>
    static JObject Ada => JObject.Parse("""
        { "user": { "userDetails": { "username": "ada", "language": "en_US" }, "userGlobalRanking": { "tierId": 2 }, "userClub": { "name": "FC Ada" },
                    "userWallets": [{ "currency": "COINS", "availableBalance": 99.9 }, { "currency": "TalentTokens", "availableBalance": 3 }],
                    "userBoosters": { "boosters": [{ "boosterType": "INJURY_HEAL_BOOSTER", "quantity": 2, "rewardCap": 2 }] },
                    "discoveredTraits": [], "userClubProgression": { "level": 3 } },
          "footballers": { "userFootballers": [
            { "id": "f1", "stamina": 20, "staminaUiColor": "Red", "cardData": { "overallRating": 80, "player": { "position": "FORWARD" } } },
            { "id": "f2", "cardData": { "overallRating": 85, "player": { "position": "FORWARD" } } },
            { "id": "f3", "cardData": { "overallRating": 70, "player": { "position": "GOALKEEPER" } } },
            { "id": "f4", "cardData": { "overallRating": 90, "player": { "position": "MIDFIELDER" } } },
            { "id": "f5", "cardData": { "overallRating": 99 } }] },
          "squads": { "userSquads": [{ "id": "s1", "name": "First", "roster": [
            { "footballerId": "f1", "pitchArea": "LB", "positionalLane": "MID" }, { "footballerId": "f2", "pitchArea": "ST" }, { "footballerId": "f3", "pitchArea": "GK" },
            { "footballerId": "f4", "pitchArea": "CM" }, { "footballerId": "f5", "pitchArea": "SUB" }] }] },
          "init": { "matchInteractions": ["+5"], "clubLevels": [], "tiers": [] } }
        """);

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public async Task A_sign_in_loads_everything()
    {
        await _player.Initialize();

        Assert.True(_player.IsInitialized);
        Assert.Equal(("ada", "FC Ada", 99, 3), (_player.GetUserDetails()!.Username, _player.GetUserClub()!.Name,
            _player.GetUserUserCurrency(CurrencyType.COINS), _player.GetUserUserCurrency(CurrencyType.TALENT_TOKENS)));
        Assert.True(_player.IsBoosterCapReached(CurrencyType.InjuryHeal));
        // Forwards come first, then midfielder and goalkeeper, and within a position the higher
        // rating leads: f2 with 85 before f1 with 80. f4 has 90 and still stands third. f5, on
        // SUB, is not in the squad.
        Assert.Equal(["f2", "f1", "f4", "f3"], _player.GetFootballerSquad().Select(footballer => footballer.FootballerId));
        // Roster and collection must hold the same card object, not equal copies, or a change of
        // stamina would show in only one of them.
        Assert.All(_player.GetPlayerSquad()!.Roster, entry => Assert.Same(_player.GetFootballerById(entry.FootballerId!), entry.FootballerData));
        Assert.True(_player.SquadContainsLowStaminaPlayer());
        Assert.True(_player.TacticalTraitsCache.ContainsKey(5));
    }

    [Theory]
    [InlineData("user.userWallets")]
    [InlineData("squads.userSquads")]
    [InlineData("init")]
    public async Task A_sign_in_fails_when_a_part_is_missing(string part)
    {
        var data = Ada;
        // SelectToken finds the value, and its parent is the property that holds it. Removing that
        // parent takes the name away too, so the part is absent and not just null.
        data.SelectToken(part)!.Parent!.Remove();
        AnswerUserData(data);

        await Assert.ThrowsAsync<InvalidDataException>(() => _player.Initialize());

        Assert.False(_player.IsInitialized);
    }

    /// <summary>
    /// The subscription comes before the sign-in, so news sent too early would be counted as well.
    /// UpdateFeatureUnlock finds level 3 enough and tells it once, though called twice. The unlock
    /// stays due to be played until UpdateLastUnlockedState notes it. VERSUS, open from the start,
    /// is never due.
    /// </summary>
    [Fact]
    public async Task A_feature_opens_once_with_the_clubs_level()
    {
        var opened = 0;
        _bus.Subscribe<TalentScoutUnlocked>(_ => opened++);
        await _player.Initialize();
        Assert.False(_player.IsFeatureUnlocked(EFeature.TALENT_SCOUT));
        Assert.False(_player.ShouldPlayFeatureUnlocked(EFeature.VERSUS));

        _player.UpdateFeatureUnlock();
        _player.UpdateFeatureUnlock();

        Assert.Equal(1, opened);
        Assert.True(_player.ShouldPlayFeatureUnlocked(EFeature.TALENT_SCOUT));
        _player.UpdateLastUnlockedState(EFeature.TALENT_SCOUT);
        Assert.False(_player.ShouldPlayFeatureUnlocked(EFeature.TALENT_SCOUT));
    }

    [Fact]
    public async Task A_new_balance_is_told_and_leaves_the_others()
    {
        List<PlayerWalletUpdatedEvent> told = [];
        _bus.Subscribe<PlayerWalletUpdatedEvent>(told.Add);
        await _player.Initialize();
        // The answer leaves out the talent tokens, which must stay at 3. It does carry a booster
        // quantity of 1, but with updateBoosters false the old 2 has to remain.
        AnswerWallet("""{ "userWallets": [{ "currency": "COINS", "availableBalance": 7 }], "userBoosters": { "boosters": [{ "boosterType": "INJURY_HEAL_BOOSTER", "quantity": 1 }] } }""");

        await _player.RefreshPlayerWallet(updateBoosters: false);

        Assert.Equal(CurrencyType.COINS, Assert.Single(told).CurrencyType);
        Assert.Equal((7, 3, 2), (_player.GetUserUserCurrency(CurrencyType.COINS), _player.GetUserUserCurrency(CurrencyType.TALENT_TOKENS),
            _player.GetUserUserCurrency(CurrencyType.InjuryHeal)));
    }

    /// <summary>
    /// The subscriber acts as the end of the flying animation and calls the callback it is given.
    /// The count must be 1 in each case: 2 would mean that event and refresh both called, 0 that a
    /// failed refresh left the caller waiting.
    /// </summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public async Task Whoever_waits_for_a_gain_is_called_once(bool isAnswered, bool flies)
    {
        var calls = 0;
        _bus.Subscribe<PlayerWalletUpdatedEvent>(gain => gain.AnimCompletedCallback?.Invoke());
        if (isAnswered) AnswerWallet("{}");
        else _server.Answer("userWallets(", Failure);

        await _player.RefreshPlayerWallet(flies ? new Point(1, 2) : null, () => calls++);

        Assert.Equal(1, calls);
    }

    [Theory]
    [InlineData("""{ "data": { "squads": { "refillStamina": { "isSuccess": true } } } }""", 100)]
    [InlineData("""{ "data": { "squads": { "refillStamina": { "isSuccess": false } } } }""", 20)]
    [InlineData(Failure, 20)]
    public async Task Stamina_is_full_only_when_the_server_says_so(string answer, float stamina)
    {
        await _player.Initialize();
        _server.Answer("refillStamina", answer);
        // Fetching the squad is made to fail, so the stamina seen below can't come from the
        // server's squad. It is 100 only if the manager filled it after a success, and otherwise
        // the 20 from the sign-in.
        _server.Answer("getSquad", Failure);

        Assert.Equal(stamina == 100, await _player.RefillStaminaServer(_player.GetPlayerSquad()!, "GEMS", ["f1"]));

        Assert.Equal(stamina, _player.GetPlayerSquad()!.Roster[0].FootballerData!.Stamina);
    }

    [Fact]
    public async Task A_squad_is_saved_with_the_lanes_of_its_areas_and_never_with_a_card_twice()
    {
        await _player.Initialize();
        _server.Answer("updateSquad", """{ "data": { "squads": { "updateSquad": { "id": "s1" } } } }""");

        // Nothing has changed since the sign-in, so this save has nothing to send. The single
        // request found below belongs to the save after f1 has moved.
        await _player.UpdateSquadServer(refreshFootballers: false);
        _player.AddCardSquad(new() { FootballerId = "f1", PitchArea = "RB" });
        await _player.UpdateSquadServer(refreshFootballers: false);

        var saved = JObject.Parse(Assert.Single(_server.Requests, request => request.Body.Contains("updateSquad")).Body);
        // The lanes follow from the areas: RB gives DEF, ST gives FWD, GK gives GKP and CM gives
        // MID. The lane MID that f1 came with is not sent on. Four lanes also mean four entries,
        // so f1 left its old place when it was added on RB.
        Assert.Equal(["DEF", "FWD", "GKP", "MID"], saved.SelectTokens("variables.squad.roster[*].positionalLane").Select(lane => (string?)lane));
    }

    [Fact]
    public async Task For_a_refused_squad_the_servers_own_comes_back()
    {
        await _player.Initialize();
        // The squad differs from the server's once f1 is dropped, so there is something to save
        // and to refuse. Afterwards the answer of getSquad replaces it: f1 is back with its card
        // data, and the entry on SUB is left out.
        _player.DropCardSquad("f1");
        _server.Answer("updateSquad", """{ "errors": [{ "message": "Not your card." }] }""");
        _server.Answer("getSquad", """{ "data": { "squads": { "getSquad": { "id": "s1", "roster": [{ "footballerId": "f1", "pitchArea": "LB" }, { "footballerId": "f2", "pitchArea": "SUB" }] } } } }""");

        Assert.False(await _player.UpdateSquadServer(refreshFootballers: false));

        Assert.Equal("f1", Assert.Single(_player.GetPlayerSquad()!.Roster).FootballerData!.FootballerId);
    }

    /// <summary>
    /// The save starts inside the answer to a refresh, so the refresh brings a roster that is older
    /// than the save. Taking it over would bring f1 back. This holds for the refresh of one squad
    /// as for that of all.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_refresh_that_a_save_overtakes_brings_no_card_back(bool ofAllSquads)
    {
        await _player.Initialize();
        Task<bool>? saving = null;
        var roster = """{ "footballerId": "f1", "pitchArea": "LB" }, { "footballerId": "f2", "pitchArea": "ST" }""";
        _server.Answer("updateSquad", () =>
        {
            roster = """{ "footballerId": "f2", "pitchArea": "ST" }""";
            return new() { Content = new StringContent("""{ "data": { "squads": { "updateSquad": { "id": "s1" } } } }""") };
        });
        _server.Answer(ofAllSquads ? "userSquads(" : "getSquad", () =>
        {
            // The text is built before the save starts and so still lists f1. Only an answer to a
            // later request can carry the roster that the save left on the server.
            var squad = $$"""{ "id": "s1", "roster": [{{roster}}] }""";
            _player.DropCardSquad("f1");
            // A repeated refresh runs this function again, and the assignment on null keeps it
            // from starting a second save.
            saving ??= _player.UpdateSquadServer(refreshFootballers: false);
            return new() { Content = new StringContent($$"""{ "data": { "squads": { "userSquads": [{{squad}}], "getSquad": {{squad}} } } }""") };
        });

        await (ofAllSquads ? _player.RefreshAllSquadsAsync() : _player.RefreshPlayerSquad());

        Assert.True(await saving!);
        Assert.Equal("f2", Assert.Single(_player.GetPlayerSquad()!.Roster).FootballerId);
    }

    [Fact]
    public async Task A_balance_from_before_a_change_does_not_come_back_after_it()
    {
        await _player.Initialize();
        var coins = 500;
        _server.Answer("healInjury", """{ "data": { "footballers": { "healInjury": { "isSuccess": true } } } }""");
        _server.Answer("userWallets(", () =>
        {
            var told = coins;
            // The heal is waited for inside the answer, so it is complete before the old balance
            // of 500 goes out. The new 250 can be told only by a further request, which makes the
            // final check prove that the wallet was asked for again. Later calls skip this branch
            // because coins is no longer 500.
            if (coins == 500) (coins, _) = (250, _player.HealInjuryServer("COINS", "f1").Wait(TimeSpan.FromSeconds(10)));
            return new() { Content = new StringContent($$"""{ "data": { "user": { "userWallets": [{ "currency": "COINS", "availableBalance": {{told}} }] } } }""") };
        });

        await _player.RefreshPlayerWallet();

        Assert.Equal(250, _player.GetUserUserCurrency(CurrencyType.COINS));
    }

    /// <summary>
    /// Four different refreshes fail side by side. Tier, cards and squad must stay as the sign-in
    /// left them, and the flag for a running refresh has to be cleared after a failure too, or the
    /// reserve would seem busy for good.
    /// </summary>
    [Fact]
    public async Task A_failed_refresh_leaves_what_was_there()
    {
        await _player.Initialize();
        foreach (var word in (string[])["getSquad", "userGlobalRanking", "footballers { userFootballers", "userSquads("]) _server.Answer(word, Failure);

        await Task.WhenAll(_player.UpdateGlobalRanking(), _player.RefreshAllPlayer(), _player.RefreshAllSquadsAsync(), _player.RefreshDivisionSquadAsync());

        Assert.Equal((2, 5, "First"), (_player.GetUserGlobalRanking()!.TierId, _player.UserFootballers.Count, _player.GetPlayerSquad()!.Name));
        Assert.False(_player.IsRefreshPlayerReserveInProgress);
    }

    [Fact]
    public async Task A_match_changes_squads_only_until_they_are_restored()
    {
        await _player.Initialize();
        // The flag is set before the copy is made, and so must come back with it. The dropped card
        // returns as the same object that the collection holds, so a copy of the squad may not
        // copy its cards.
        _player.FlagPlayerSquadsToRefresh("f1");
        _player.SavePlayerSquadCopy();
        _player.DropCardSquad("f1");

        _player.RestorePlayerSquadFromCopy();

        Assert.Same(_player.GetFootballerById("f1"), _player.GetPlayerSquad()!.Roster[0].FootballerData);
        Assert.True(_player.GetPlayerSquad()!.NeedToBeRefreshed);
    }

    /// <summary>
    /// The sign-out happens while the wallet's answer is being made, so the 500 arrives for a
    /// player who has gone. It must be dropped: the balance is 0, not 500 and not the earlier 99.
    /// </summary>
    [Fact]
    public async Task Nothing_is_left_after_a_sign_out_also_not_of_answers_under_way()
    {
        await _player.Initialize();
        _server.Answer("userWallets(", () =>
        {
            _bus.Publish(new LogOutEvent());
            return new() { Content = new StringContent("""{ "data": { "user": { "userWallets": [{ "currency": "COINS", "availableBalance": 500 }] } } }""") };
        });

        await _player.RefreshPlayerWallet();

        Assert.False(_player.IsInitialized);
        Assert.Null(_player.GetUserDetails());
        Assert.Null(_player.GetPlayerSquad());
        Assert.Empty(_player.UserFootballers);
        Assert.Equal(0, _player.GetUserUserCurrency(CurrencyType.COINS));
    }

    /// <summary>
    /// Unlike a failed load, which throws InvalidDataException, a load overtaken by a sign-out ends
    /// as cancelled. The complete data that still arrives must not be stored.
    /// </summary>
    [Fact]
    public async Task A_sign_out_ends_the_load_of_the_player()
    {
        _server.Answer("userDetails", () =>
        {
            _bus.Publish(new LogOutEvent());
            return new() { Content = new StringContent(new JObject { ["data"] = Ada }.ToString()) };
        });

        await Assert.ThrowsAsync<OperationCanceledException>(() => _player.Initialize());

        Assert.Null(_player.GetUserDetails());
    }

    /// <summary>
    /// Without these two answers features would look switched off, so the sign-in fails instead of
    /// going on with defaults. The lost request is also reported as an error, and exactly once.
    /// </summary>
    [Theory]
    [InlineData("experiments")]
    [InlineData("featureUnlocks")]
    public async Task Nobody_plays_on_with_everything_switched_off(string lost)
    {
        _server.Answer(lost, () => throw new HttpRequestException("lost"));

        await Assert.ThrowsAsync<InvalidDataException>(() => _player.Initialize());

        Assert.False(_player.IsInitialized);
        Assert.IsType<QueryFailedError>(Assert.Single(_server.Errors));
    }

    [Fact]
    public async Task What_has_happened_since_the_sign_in_outlives_a_reload_but_not_the_player()
    {
        await _player.Initialize();
        _player.SetBaseFtueCompleted();
        _player.HasSeenDivisionsView = true;

        // Without force the reload might be skipped as already done. The marks of this session are
        // no part of the server's data, so the reload has to leave them alone, while the
        // LogOutEvent below must clear them for the next player.
        await _player.Initialize(force: true);

        Assert.True(_player.ForceDisableNotifications && _player.HasSeenDivisionsView);
        Assert.False(_player.ShouldGoToDueloAfterFtue());

        _bus.Publish(new LogOutEvent());

        Assert.False(_player.ForceDisableNotifications || _player.HasSeenDivisionsView || _player.BaseFtueCompletedThisSession);
    }

    void AnswerUserData(JObject data) => _server.Answer("userDetails", new JObject { ["data"] = data }.ToString());

    /// <summary>
    /// Wraps the given user object in the envelope of an answer. With "{}" the query succeeds but
    /// brings no balance at all.
    /// </summary>
    void AnswerWallet(string user) => _server.Answer("userWallets(", $$"""{ "data": { "user": {{user}} } }""");
}
