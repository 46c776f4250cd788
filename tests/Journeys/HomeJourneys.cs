/*
 * Plays through the home screen and what surrounds it: tabs, menu, tiles, greeting and top bar. A
 * test starts a Journey, usually signs in, then presses and waits for words or controls to come or
 * go. Through player.Line it slows, holds or cuts answers, through player.Server it changes what
 * the server knows, and through the container it reaches the game's own services. The tests share
 * no fields. "await using" matters, as a Journey throws the faults it has gathered only when it is
 * disposed.
 */
using Autofac;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Media;

namespace Velmora.Tests;

public class HomeJourneys
{
    [AvaloniaFact]
    public async Task A_player_visits_every_tab_and_comes_home()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.See("League eleven");
        await player.Pass(1);
        player.Picture(large: true);

        foreach (var (tab, words) in new[] { ("Shop", "Card packs"), ("Leagues", "Choose a league") })
        {
            await player.Press(tab);
            await player.See(words);
            player.Picture(tab);
            // Two ways back are tried in turn: the Home tab from the shop, the Escape key from the
            // leagues.
            await (tab == "Shop" ? player.Press("Home") : player.Keys(Avalonia.Input.Key.Escape));
            await player.SeeHome();
        }
        await player.Press("Collection");
        // Home's words must be gone first, or finding them again at the end would prove nothing.
        await player.NoLongerSee("League eleven");
        await player.See("All cards");
        await player.Press("Home");
        await player.See("League eleven");
    }

    [AvaloniaFact]
    public async Task Who_leaves_home_doesnt_wait_for_its_greeting()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SeeHome();
        await player.Win("SHOP_REWARDS", "bronze_five", ("COINS", "100"));
        // While this answer is held back, home can't finish its greeting. The block's end lets it
        // go.
        using (player.Line.Hold("pendingRewardBundles"))
        {
            await player.ComeHomeAgain();
            // The busy button shows that home is still waiting, so the press on the shop surely
            // falls into that time.
            await player.Find<Button>(play => play.Name == "PlayLeague" && play.Classes.Contains("busy"));
            await player.Press("Shop");
            await player.Find<ShopView>();
        }
        await player.Pass(3);
        // The answer has arrived by now, but the reward must not pop up over the shop. It is kept
        // for the next visit home.
        Assert.Empty(player.Seen<RewardsPopupView>());
        await player.Press("Home");
        await player.Find<RewardsPopupView>();
    }

    /// <summary>
    /// Each case pairs a part of the request that fails with the tile that depends on it.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("dueloX", nameof(HomeDUELOWidget))]
    [InlineData("seasonalEvents", nameof(HomeStageEventWidget))]
    [InlineData("getRotating", nameof(HomeLeaderboardEventWidget))]
    public async Task An_event_that_the_server_could_not_tell_as_home_opened_comes_while_the_player_stays(string request, string tile)
    {
        // Both journeys use this folder, so the second finds the player whom the first signed in
        // and needs no sign-in of its own. The first must be disposed before the second starts,
        // hence the separate blocks.
        var (folder, isVersus) = (Directory.CreateTempSubdirectory("velmora-"), request == "dueloX");
        await using (var before = Journey.Start(folder.FullName, prepare: tile == nameof(HomeStageEventWidget) ? Journey.InStageEvent : Prepare))
            if (isVersus) await before.SignInOnSide(TeamSide.Left);
            else await before.SignIn();
        await using (var player = Journey.Start(folder.FullName, prepare: Prepare))
        {
            // Only the one request is cut, so home opens as usual but without this event.
            using (player.Line.Cut(request))
            {
                await player.SeeHome();
                await player.Pass(10);
                // In the two cases without a versus event a message has to be confirmed before
                // home is free again.
                if (!isVersus) await player.Press("OK");
            }
            // The line works again and the player has pressed nothing that leaves home: the tile
            // must come by itself.
            await player.Until(() => player.Seen<HomeWidget>().Any(seen => seen.GetType().Name == tile), $"see {tile}");
        }
        folder.Delete(recursive: true);

        // The inner assignment gives its value to the outer one, so exactly one switch is on. For
        // HomeLeaderboardEventWidget PartnerEvent is true and Events false; for the other tiles it
        // is the other way round.
        void Prepare(Velmora.Server.GameServer server) => server.Switches.Events = !(server.Switches.PartnerEvent = tile == nameof(HomeLeaderboardEventWidget));
    }

    /// <summary>Six weeks, in which every event and every offer begins and ends.</summary>
    [AvaloniaFact]
    public async Task A_home_that_stays_open_shows_the_same_as_a_new_one()
    {
        await using var player = Journey.Start(prepare: server =>
            server.Switches.Events = server.Switches.Drills = server.Switches.PartnerEvent = server.Switches.TwoTeamOffers = true);
        // nobody is sent to choose a side
        player.Line.Answer("dueloXPlayerEvents", new { data = new { events = new { } } });
        await player.SignIn();
        for (var visit = 0; visit < 12; visit++)
        {
            // Twelve steps of 3.5 days make 42 days. Half days let the visits fall at two
            // different times of day.
            await player.Skip(TimeSpan.FromDays(3.5));
            await player.Pass(15);
            // Read before home is opened anew: this is what a home that merely stayed open has
            // made of the time passed.
            var stayed = ReadTiles();
            await player.ComeHomeAgain();
            await player.Pass(4);
            Assert.Equal(ReadTiles(), stayed);
        }

        // Countdowns are left out, since seconds pass between the two readings. Except works on
        // sets, so a text that a tile shows twice counts once, and one that stands in any visible
        // TimerPanel is dropped from all tiles.
        List<string> ReadTiles() => [.. player.Seen<HomeWidget>().Select(tile =>
            $"{tile.GetType().Name}: {string.Join(", ", Journey.TextsIn(tile).Except(player.Seen<TimerPanel>().SelectMany(Journey.TextsIn)))}")];
    }

    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task The_menu_offers_the_leaderboard_only_while_it_is_switched_on(bool isOn)
    {
        await using var player = Journey.Start(name: $"Menu with leaderboard {isOn}");
        await player.SignIn();
        // Set before the menu opens, and as text, since the experiments hold strings.
        player.Get<PlayerManager>().Experiments["leaderboardExperiment"]["leaderboardEnabled"] = isOn ? "true" : "false";

        await player.Press("More");
        // Settings is offered in both cases. Waiting for it makes sure that a missing leaderboard
        // entry isn't just a menu that hasn't opened yet.
        await player.Until(() => player.CanPress("Settings"), "see the menu");
        await player.Pass(0.5);

        Assert.Equal(isOn, player.CanPress("Leaderboard"));
    }

    [AvaloniaFact]
    public async Task The_splash_screen_leads_to_the_sign_in()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.While(player.Go(EGameState.Settings));
        await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.Preloader));
        await player.Pass(0.5);
        player.Picture();

        await player.Press("LoginProvider");

        await player.Find<SignupView>();
    }

    [AvaloniaFact]
    public async Task The_menu_leads_to_the_screens_without_a_tab()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Press("More");
        player.Picture(large: true);
        // A touch on home, beside the menu, has to close it.
        await player.Touch("League eleven");
        await player.NoLongerSee("Settings");

        foreach (var (entry, text) in new[] { ("Profile", "Club stars"), ("Other clubs", "Likes:"), ("Friends", "Bring your friends") })
        {
            await player.Press("More");
            await player.Press(entry);
            await player.See(text);
            await player.Press("Close");
            // The old screen must be gone before the next round, and home's words back, so that no
            // entry is judged by what the one before left behind.
            await player.NoLongerSee(text);
            await player.See("League eleven");
        }
    }

    [AvaloniaFact]
    public async Task The_menu_is_there_also_without_the_top_bar()
    {
        await using var player = Journey.Start(language: "de");
        await player.SignIn();
        await player.Press("Sammlung");
        await player.Reach(EGameState.Collection);
        await player.Pass(1);
        // First the menu is opened by keys alone, further down by a press; both must work on a
        // screen other than home.
        await player.PressByKeys("More");
        await player.See("Einstellungen");
        Assert.False(player.Sees("Spieler-Chat"));
        player.Picture();
        await player.Keys(Key.Escape);
        await player.NoLongerSee("Einstellungen");

        await player.Press("More");
        await player.Press("Bestenliste");
        await player.See(Terms.Get("Social/Leaderboard/WEEKLY_LEAGUE_POINTS_Title"));
        await player.Keys(Key.Escape);
        await player.NoLongerSee(Terms.Get("Social/Leaderboard/WEEKLY_LEAGUE_POINTS_Title"));
        // The leaderboard opens over the collection. Closing it must not send the player home.
        Assert.Equal(EGameState.Collection, player.State);
    }

    [AvaloniaFact]
    public async Task Free_gems_and_an_unread_answer_put_a_dot_on_their_way()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SeeHome();
        // The list pattern wants exactly these two names in this order. A further dot would keep
        // the wait from ending.
        await player.Until(() => Dots() is ["ShopNotification", "CollectionNotification"], "hear of the free gems, and of cards to place");

        player.Get<SupportSdkEventsListener>().ReportUnread(1);
        await player.Pass(1);
        player.Picture();
        await player.Press("More");
        await player.See("Settings");
        // The unread answer marks the whole way to it: the menu's button, and the Settings entry
        // inside the open menu.
        Assert.Equal(["ShopNotification", "CollectionNotification", "MoreNotification", "SettingsNotification"], Dots());
        var shop = player.Get<ShopService>();
        // Claiming takes the free gems away, and the reload of the daily deals follows before the
        // dots are read again. Only the shop's dot is checked, as the others have no reason to go.
        await player.While(shop.ClaimShopReward());
        await player.While(shop.PartialUpdate(ShopSections.DailyDeals));
        Assert.DoesNotContain("ShopNotification", Dots());

        List<string?> Dots() => [.. player.Seen<Border>().Where(dot => dot.Name?.EndsWith("Notification") == true).Select(dot => dot.Name)];
    }

    [AvaloniaFact]
    public async Task The_way_home_stays_open_when_the_server_is_gone()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SeeHome();
        await player.Press("Shop");
        await player.See("Card packs");

        // From here on the server doesn't answer, though the player is already signed in and in
        // the shop.
        player.Server!.Switches.Silent = true;
        await player.Press("Home");
        await player.Pass(6);
        await player.Press("Ok");
        await player.See("No connection");
        player.Picture();
        // The server answers again before the second Ok, so that this press can lead out of the
        // message.
        player.Server.Switches.Silent = false;
        await player.Pass(2);
        await player.Press("Ok");
        await player.Press("Squad");
        await player.See("Possession");
        await player.Pass(1);
        // Going to the squad and home again shows that the failed attempt hasn't left the tabs
        // stuck.
        await player.Press("Home");
        await player.SeeHome();
    }

    [AvaloniaFact]
    public async Task A_pressed_tab_leads_to_its_screen_at_once()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // Four rounds of four presses, with home between the other screens, so that screens which
        // are opened again are tested as well as new ones.
        for (var round = 0; round < 4; round++)
            foreach (var (tab, screen) in new[] { ("Squad", "Possession"), ("Home", "League eleven"), ("Shop", "Card packs"), ("Home", "League eleven") })
            {
                await player.Press(tab);
                // One second is the limit that makes this a test of speed.
                await player.See(screen, seconds: 1);
            }
    }

    /// <summary>More presses come while the first still leads away: it is the first that counts.</summary>
    [AvaloniaFact]
    public async Task A_hasty_player_ends_on_one_screen_and_can_go_on()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SeeHome();
        // Slow answers keep the first change of screen under way while the other tabs are touched.
        player.Line.Slow(0.5);
        await player.Press("Squad");
        // The tabs are gathered into a list first, as touching them may change the controls that
        // are being looked through.
        foreach (var tab in player.Seen<RadioButton>().Where(tab => tab.Tag is EGameState.MainMenu or EGameState.Shop).ToList()) await player.Touch(tab);
        await player.See("Possession");
        // A change of screen that never ended would swallow this press.
        await player.Press("Leagues");
        await player.See("Choose a league");
    }

    [AvaloniaFact]
    public async Task Won_coins_and_gems_fly_into_the_top_bar_and_tell_once_when_they_have_landed()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SeeHome();
        var services = GameStateUtils.VelmoraGameStateService!.CurrentState!.Container;
        var wallet = services.Resolve<PlayerManager>();
        // The club is changed on the server only; the game learns of it by the refreshes below.
        await player.Server!.Players.Change(wallet.GetUserDetails()!.CoreId, won =>
        {
            won.Earn("COINS", 500);
            won.Earn("GEMS", 7);
        });

        var landed = 0;
        // The four refreshes are started without waiting, so they overlap. Coins are asked for
        // twice and XP has not changed, yet each call must report back: landed has to reach 4.
        foreach (var currency in new[] { CurrencyType.COINS, CurrencyType.GEMS, CurrencyType.COINS, CurrencyType.XP })
            Detached.Run(() => wallet.RefreshPlayerWallet(new(720, 1600), () => landed++, currency));
        // The expected sums are 1,000 + 500 coins and 60 + 7 gems, so they rest on what a new
        // player starts with.
        await player.See("1,500");
        await player.See("67");
        await player.Until(() => landed == 4, "hear of every flight");
    }

    [AvaloniaFact]
    public async Task A_locked_tile_opens_once_before_the_players_eyes()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SeeHome();
        var services = GameStateUtils.VelmoraGameStateService!.CurrentState!.Container;
        var data = services.Resolve<PlayerManager>();
        // This tile belongs to the test and is never put on the home screen. InjectTree has to
        // give it its services before Init.
        var tile = services.InjectTree(new HomeWidget { Feature = EFeature.TALENT_SCOUT });
        tile.Init();
        await tile.PlayIn();
        Assert.True(IsLocked());

        await player.Server!.Players.Change(data.GetUserDetails()!.CoreId, club => club.Supporters = 5000);
        // The fetch isn't awaited but watched through Until, which lets the journey's time go on
        // meanwhile.
        var fetched = services.Resolve<ClubProgressionService>().FetchUserClubProgression();
        await player.Until(() => fetched.IsCompleted, "hear of the new supporters");
        data.UpdateFeatureUnlock();
        // Switched off and on, the tile starts afresh, as if home had been opened again.
        tile.IsActive = false;
        tile.IsActive = true;
        tile.Init();
        // The feature is free by now, but Init must still show the lock: it may only open during
        // PlayIn, where the player can watch.
        Assert.True(IsLocked());
        Detached.Run(tile.PlayIn);
        await player.Until(() => !IsLocked(), "see the tile open");

        tile.Init();
        // Once seen, the opening isn't repeated: a further Init leaves the tile open.
        Assert.False(IsLocked());

        bool IsLocked() => tile.Classes.Contains("locked");
    }

    [AvaloniaFact]
    public async Task A_tile_that_comes_later_is_seen_when_it_asks_and_answers_a_press()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        await player.Pass(2);
        var column = await player.Find<TileColumn>(panel => panel.Name == "RightContainer");
        var (open, locked) = (AddTile(EFeature.None), AddTile(EFeature.VERSUS));
        await player.Pass(1);
        // Tiles added late stay invisible, though they have their place in the column, until one
        // of them asks for an update.
        Assert.Equal((0, 0), (open.Opacity, locked.Opacity));

        // Only the open tile asks, but the column brings in both.
        open.RequestContainerUpdate();
        await player.Film("arriving", 0.8, 4);
        await player.See("Club level 14");
        Assert.Equal((1, 1), (open.Opacity, locked.Opacity));
        await player.Hold(locked);
        // A locked tile gives no sign of being held. Every Hold needs its Drop, or the pointer
        // would still be down for the next one.
        Assert.DoesNotContain("held", locked.Classes);
        await player.Drop();
        await player.Hold(open);
        Assert.Contains("held", open.Classes);
        await player.Drop();

        open.ShowAssistant();
        await player.Pass(0.7);
        // The second call must start the message's time anew. The class is still there 0.7 s after
        // it, which is 1.4 s after the first call, and gone 1.2 s after it. Without the new start
        // it would already be missing at the first check.
        open.ShowAssistant();
        await player.Pass(0.7);
        Assert.Contains("messaging", open.Classes);
        player.Picture("speaking");
        await player.Pass(0.5);
        Assert.DoesNotContain("messaging", open.Classes);

        await player.Change(club => club.Supporters = 50000);
        // The order counts: fetch the new level, work out what it unlocks, then let the tile start
        // afresh and ask the column to show it.
        await player.While(player.Get<ClubProgressionService>().FetchUserClubProgression());
        player.Get<PlayerManager>().UpdateFeatureUnlock();
        locked.IsActive = false;
        locked.IsActive = true;
        locked.Init();
        locked.RequestContainerUpdate();
        await player.Until(() => locked.Classes.Contains("unlocking"), "see the lock spring away");
        await player.Film("unlocking", 1.2, 4);

        HomeWidget AddTile(EFeature feature)
        {
            var face = new Button { Classes = { "tile" }, Content = "Swaps", Margin = new(16), Width = 216, Height = 232, Background = Brushes.Teal };
            // Services first, then the place in the column, then Init, which may need both.
            var tile = player.Get<ILifetimeScope>().InjectTree(new HomeWidget { Feature = feature, Content = face, LockText = "Club level 14", AssistantText = "Look!" });
            column.Children.Add(tile);
            tile.Init();
            return tile;
        }
    }

    [AvaloniaFact]
    public async Task The_next_player_finds_his_own_club()
    {
        await using var player = Journey.Start();
        await player.See("Play as guest");
        using var browser = new HttpClient();
        // The account is made by a web request, outside the game, so that the game meets it first
        // at its sign-in form.
        var account = new FormUrlEncodedContent(new Dictionary<string, string> { ["email"] = "keeper@game.test", ["password"] = "three sticks" });
        (await browser.PostAsync(player.Server!.Address + "/account/create", account)).EnsureSuccessStatusCode();
        await player.Write("Email", "keeper@game.test");
        await player.Write("Password", "three sticks");
        await player.Press("Sign in");
        await player.Press("LetsPlay");
        await player.SeeHome();
        // Kept from the first player, to be compared with what the second one sees.
        var first = ReadClub();
        await player.OpenSettings();
        await player.Press("Sign out");
        await player.Press("Confirm");
        await player.SignIn();
        await player.SeeHome();

        Assert.NotEqual(first, ReadClub());
        // The first club's name must be nowhere on the screen, not only missing from the place
        // where ReadClub looks.
        Assert.False(player.Sees(first));

        // The club's name is the text read just before "LV". If home isn't showing there is no
        // "LV", the index becomes -2 and the test stops with an exception.
        string ReadClub() => player.Read()[player.Read().IndexOf("LV") - 1];
    }

    [AvaloniaFact]
    public async Task The_next_player_hears_nothing_of_an_answer_that_the_last_one_never_got()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // The answer takes 60 s, far longer than the player stays signed in.
        using var hanging = player.Line.Slow(60, "createUserInvitation");
        // Kept without awaiting: the request must still be open when the player logs out.
        var lost = player.Get<QueryManager>().Send(new CreateUserInvitationQuery());
        await player.Pass(1);
        player.Get<Bus>().Publish(new LogOutEvent());
        await player.SignIn();
        await player.SeeHome();
        await player.Until(() =>
        {
            // Checked within the condition, so at every look while waiting: an error message that
            // came and went again would otherwise be missed.
            Assert.False(player.Sees(Terms.Get("Popups/ErrorDesc")));
            return lost.IsCompleted;
        }, "give the request up", seconds: 90);
        // A message might follow the request's end a little later, hence one more look.
        await player.Pass(1);
        Assert.False(player.Sees(Terms.Get("Popups/ErrorDesc")));
    }

    [AvaloniaFact]
    public async Task A_change_of_the_squad_is_weighed_before_it_is_made()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Press("Squad");
        await player.See("Possession");
        await player.Pass(1);
        var services = GameStateUtils.VelmoraGameStateService!.CurrentState!.Container;
        var bus = services.Resolve<Bus>();
        var squad = services.Resolve<PlayerManager>().GetSquadTeamStats();
        // A copy with other values, so that the squad's own figures stay as they are for the way
        // back below.
        SquadTeamStats tried = new()
        {
            TeamOvr = squad.TeamOvr,
            TeamAtk = squad.TeamAtk + 3,
            TeamDef = squad.TeamDef - 5,
            TeamPos = squad.TeamPos,
            TeamPre = squad.TeamPre,
            TeamStamina = 80,
        };

        // With IsChange the top bar shows differences: 3 more in attack, 5 fewer in defence, and
        // "- 20" for a stamina of 80 against 100.
        bus.Publish(new UpdateTopBarStats(tried, 0, IsChange: true));
        await player.See("+3");
        await player.See("-5");
        await player.See("- 20");
        player.Picture();
        // The squad's own figures, sent without IsChange, end the comparison, and the differences
        // must go.
        bus.Publish(new UpdateTopBarStats(squad, 0));
        await player.NoLongerSee("-5");
        Assert.False(player.Sees("- 20"));
    }
}
