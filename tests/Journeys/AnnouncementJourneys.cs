/*
 * Plays through what players see when the server announces a maintenance, a message or an update.
 * Announce writes the whole list of popups into the server's configuration, and a call without
 * popups ends an announcement. A running game learns of a change only when it asks again, so tests
 * let it rest, mostly with Rest(31), before they expect an effect. Most journeys start on the
 * server of the test class, while a few need one prepared in advance and use Journey.Start.
 * Messages belong to a context, such as home or the door of another screen, and links wait until
 * the messages there are closed.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Newtonsoft.Json;
using Velmora.Server;

namespace Velmora.Tests;

public sealed class AnnouncementJourneys : IAsyncLifetime
{
    /// <summary>
    /// MaintenanceCanClose isn't set, so the player can't close this one. The tests share the
    /// object and must not change it. One that needs another state makes its own.
    /// </summary>
    static readonly PopupData Maintenance = new()
    {
        UniqueID = "mowing",
        IsMaintenancePopup = true,
        IsMaintenanceInProgress = true,
        AppearOnce = true, // concerns only what can be closed
        Context = ["Global"],
        IconID = "Maintenance",
        TitleText = [new("en", "Short break")],
        DescriptionText = [new("en", "We're mowing the pitch. Your club is safe, come back soon.")],
    };

    readonly string _folder = Directory.CreateTempSubdirectory("velmora-").FullName;
    GameServer _server = null!;

    public async ValueTask InitializeAsync()
    {
        _server = await GameServer.StartAsync(new(Path.Combine(_folder, "server")));
        _server.GreetNobody();
    }

    /// <summary>
    /// Each test disposes its players itself, before this runs, so no game is using the server or
    /// the folder any more.
    /// </summary>
    public async ValueTask DisposeAsync()
    {
        await _server.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// The maintenance is there before the game starts, so the player must not get as far as the
    /// sign-in until it is over.
    /// </summary>
    [AvaloniaFact]
    public async Task Nobody_begins_to_play_during_a_maintenance()
    {
        Announce("Maintenance", Maintenance);
        await using var player = Start();
        await player.See("Short break");
        // Longer than the game takes to ask again, so the way on must stay shut after another
        // answer that still tells of the maintenance.
        await player.Rest(40);
        Assert.False(player.Sees("Continue"));
        player.Picture(large: true);

        // An empty list takes the place of the maintenance and thereby ends it.
        Announce("Maintenance");
        await player.Rest(31);
        await player.See("The pitch is ready");
        player.Picture(large: true);
        await player.Press("Continue");
        await player.See("Play as guest");
    }

    /// <summary>
    /// Covers a maintenance that begins while the player is signed in. It must not interrupt him in
    /// the shop but catch him on his return home.
    /// </summary>
    [AvaloniaFact]
    public async Task A_maintenance_meets_players_who_come_home_and_may_end_with_an_update()
    {
        await using var player = Start();
        await player.SignIn();
        await player.Press("Shop");
        Announce("Maintenance", Maintenance);
        await player.Rest(31);
        await player.Press("Home");
        await player.See("Short break");
        await player.Pass(2);
        player.Picture();
        // Walks the focus on and presses Enter eight times. If the keyboard could reach a button
        // behind the notice, one of these would leave the maintenance and change the state.
        for (var i = 0; i < 8; i++)
        {
            player.Key(Key.Tab);
            player.Key(Key.Enter);
            await player.Pass(0.1);
        }
        Assert.Equal(EGameState.ServerMaintenance, State);

        Announce("Maintenance");
        await player.Rest(31);
        await player.Press("Continue");
        await player.SeeHome();

        Announce("Maintenance", Maintenance);
        await player.Rest(31);
        await player.Press("Squad");
        await player.Press("Home");
        await player.See("Short break");
        // Switched on while the maintenance still covers home, so the game first learns of it on
        // the way out. Continue must then lead to the update instead of home.
        _server.Switches.MustUpdate = true;
        Announce("Maintenance");
        await player.Rest(31);
        await player.Press("Continue");
        await player.See("Time for an update");
        await player.NoLongerSee("Shop");
        // Asking for home directly, without a button, must not get past the update either.
        await player.While(player.Go(EGameState.MainMenu));
        Assert.True(player.Sees("Time for an update"));
    }

    /// <summary>
    /// In the first case the message is there at sign-in. In the second it is announced when home
    /// is already open and appears because new offers make home look again. The link has to wait in
    /// both.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_link_that_comes_while_home_announces_something_is_followed_afterwards(bool isWithNewOffers)
    {
        var news = Message("news", "New season", appearOnce: false);
        if (!isWithNewOffers) Announce("Messaging", news);
        await using var player = Start();
        await player.SignIn();
        if (isWithNewOffers)
        {
            await player.SeeHome();
            Announce("Messaging", news);
            await player.Rest(31);
            await player.While(player.Get<ShopService>().GetLatest(forceUpdate: true));
        }
        await player.See("New season");
        // One second later the game must still be at home. The link is kept and followed when the
        // message is closed.
        player.OpenLink("tessaroll://collection");
        await player.Pass(1);
        Assert.Equal(EGameState.MainMenu, State);

        await player.Press("Close");
        await player.Find<CollectionView>();
    }

    /// <summary>
    /// Two messages stand at the shop's door and the link comes during the first. Closing that one
    /// must bring the second, and only closing the second may lead to the collection.
    /// </summary>
    [AvaloniaFact]
    public async Task A_link_that_comes_during_a_message_at_another_screens_door_is_followed_when_all_are_read()
    {
        // The title serves as the id too, which keeps the two messages apart.
        PopupData[] news = [.. new[] { "First news", "Second news" }.Select(title => Message(title, title, appearOnce: false, "Shop"))];
        await using var player = Journey.Start(motion: true, prepare: server => Announce(server, "Messaging", news));
        await player.SignIn();
        await player.Press("Shop");
        await player.See("First news");
        player.OpenLink("tessaroll://collection");
        await player.Press("Close");
        await player.See("Second news");
        await player.Pass(1);
        Assert.Equal(EGameState.Shop, State);

        await player.Press("Close");
        await player.Find<CollectionView>();
    }

    /// <summary>
    /// Looks at the message twice, while its picture is still being fetched and after the fetch has
    /// failed.
    /// </summary>
    [AvaloniaFact]
    public async Task A_picture_that_is_on_its_way_has_its_place_and_one_that_fails_leaves_it_to_the_icon()
    {
        var message = Message("picture", "New season", appearOnce: false);
        // The address leads to the test's own server, which has no such file, so the request fails
        // without leaving the machine.
        message.ImageURL = [new("en", new Uri(new(_server.Address), "no-such-picture.png").ToString())];
        Announce("Messaging", message);
        await using var player = Start();
        // Announced beforehand because the failure is meant to happen here.
        player.ExpectError("no-such-picture");
        // Holds the request back until the block ends. Only then can the state in between be
        // examined for as long as needed.
        using (player.Line.Hold("no-such-picture"))
        {
            await player.SignIn();
            await player.See("New season");
            await player.Pass(0.5);
            player.Picture();
            Assert.Equal(["Loading"], await Shown());
        }
        await player.Pass(1);

        Assert.Equal(["IconInLight"], await Shown());

        // Gives the names of those of the three parts that are visible. Comparing the whole list
        // thus also proves that the others are hidden.
        async Task<IEnumerable<string>> Shown()
        {
            var view = await player.Find<InAppNotificationView>();
            return new[] { "Loading", "Frame", "IconInLight" }.Where(part => view.GetControl<Control>(part).IsVisible);
        }
    }

    /// <summary>
    /// The two starts share one folder, so the second is the same player coming back. "once" must
    /// be remembered across the starts, while "always" returns with each new start but not twice
    /// within one.
    /// </summary>
    [AvaloniaFact]
    public async Task Messages_greet_the_player_one_after_the_other_and_some_only_once()
    {
        Announce("Messaging", Message("once", "New season", appearOnce: true), Message("always", "Good evening", appearOnce: false), Message("elsewhere", "Shop news", false, "Shop"));
        await using (var player = Start())
        {
            await player.SignIn();
            await player.See("New season");
            player.Picture(large: true);
            await player.Press("Close");
            await player.See("Good evening");
            await player.Press("Close");
            await player.NoLongerSee("Good evening");
            await player.Pass(3);
            // home looks again for announced offers
            await player.While(player.Get<ShopService>().GetLatest(forceUpdate: true));
            await player.Pass(1);
            // Home has looked for announcements again by now, and neither message may come a
            // second time in this run.
            Assert.False(player.Sees("New season") || player.Sees("Good evening"));
        }
        await using (var player = Start())
        {
            await player.See("Good evening");
            Assert.False(player.Sees("New season"));
            // Follows the message's second link, which leads into the game. The message for the
            // shop must wait until then, and the one from home must not come along.
            await player.Press("To the shop");
            await player.See("Shop news");
            await player.Press("Close");
            await player.Until(() => player.Get<IViewService>().TryGetView(EViewKey.Shop, out var shop) && shop.IsOpen, "come to the shop");
            Assert.False(player.Sees("Good evening"));
        }
    }

    /// <summary>
    /// The player leaves home while a message is open, without closing it. It must go away with
    /// home and not cover the shop.
    /// </summary>
    [AvaloniaFact]
    public async Task A_message_at_home_doesnt_follow_who_goes_elsewhere()
    {
        Announce("Messaging", Message("news", "Good evening", appearOnce: false));
        await using var player = Start();
        await player.SignIn();
        await player.See("Good evening");

        await player.While(player.Go(EGameState.Shop));

        await player.Find<ShopView>();
        Assert.False(player.Sees("Good evening"));
    }

    /// <summary>
    /// A stored link makes home pass the player straight on to the shop. A message announced after
    /// that must wait for a home that has really opened.
    /// </summary>
    [AvaloniaFact]
    public async Task After_a_home_that_led_elsewhere_its_message_waits_until_home_is_open_again()
    {
        await using var player = Start();
        await player.SignIn();
        await player.SeeHome();
        // Written into the stored state, not opened as a link, so it takes effect only when home
        // opens the next time. Going to the settings and back brings that about.
        await player.While(player.Get<ClientGameStateService>().UpdateClientGameState(state => state.DeeplinkUrl = "tessaroll://shop"));
        await player.OpenSettings();
        await player.Press("Back");
        await player.Find<ShopView>();
        Announce("Messaging", Message("news", "Good evening", appearOnce: false));
        await player.Rest(31);

        // Keeps home from finishing its loading. Two seconds on, the message must not be open yet,
        // and it appears once the request is let through.
        using (player.Line.Hold("userSquads("))
        {
            await player.Press("Home");
            await player.Pass(2);
            Assert.False(player.Get<IViewService>().IsOpen(EViewKey.MaintenanceFeatureMessagingPopup));
        }
        await player.See("Good evening");
    }

    /// <summary>
    /// Home has two things to say, a message and the end of a stage event. Following the message to
    /// the shop must put off the second until the player is home again.
    /// </summary>
    [AvaloniaFact]
    public async Task Who_follows_a_message_from_home_is_told_of_an_events_end_when_he_is_back()
    {
        await using var player = Journey.Start(prepare: server =>
        {
            Journey.InStageEvent(server);
            Announce(server, "Messaging", Message("news", "Good evening", appearOnce: false));
        });
        await player.SignIn();
        await player.Press("Close");
        await player.SeeHome();
        // the versus event would lead him on before
        player.Line.Answer("dueloXPlayerEvents", new { data = new { events = new { } } });
        // Goes past the end of the event, so that the next opening of home has its result to tell.
        await player.Skip(TimeSpan.FromDays(9));
        await player.OpenSettings();
        await player.Press("Back");
        await player.Press("To the shop");

        await player.Find<ShopView>();
        await player.Pass(1);
        // Asserted in the shop, after a second in which the popup could have wrongly followed.
        Assert.Empty(player.Seen<PopupWorldStageView>());
        await player.Press("Home");
        // The message appears again on each return to home and has to be closed before the event's
        // end is told.
        await player.Press("Close");
        await player.Find<PopupWorldStageView>();
    }

    /// <summary>
    /// Each case names a context, the state that leads to it and the view that must be open in the
    /// end.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("Leagues", EGameState.QuickMatch, typeof(LeagueSelectionView))]
    [InlineData("Collection", EGameState.Collection, typeof(CollectionView))]
    public async Task A_message_at_a_screens_door_can_be_closed(string context, EGameState state, Type screen)
    {
        Announce("Messaging", Message("news", "Good evening", appearOnce: false, context));
        await using var player = Start($"Door-{context}");
        await player.SignIn();
        await player.SeeHome();

        // Not awaited yet, because entering ends only when the message is closed. Awaiting it here
        // would wait for a press that comes later.
        var entry = player.Go(state);
        await player.Press("Close");

        await player.While(entry);
        await player.Find<VelmoraBaseView>(view => view.GetType() == screen && view.IsOpen);
    }

    /// <summary>
    /// The message is closed while the league's data is still on its way, so there must be a sign
    /// of loading instead of an empty screen.
    /// </summary>
    [AvaloniaFact]
    public async Task Behind_a_closed_message_the_player_sees_that_his_screen_is_being_fetched()
    {
        await using var player = Journey.Start(prepare: server => Announce(server, "Messaging", Message("news", "Good evening", appearOnce: false, "Leagues")));
        await player.SignIn();
        await player.KnowLeagues();
        await player.OpenLeague(1);
        await player.While(player.Leagues.FetchUnlockedLeagues());
        // Delays the squads long enough for the loading text to be seen. Without the delay it
        // could be gone before the test looks.
        using var slow = player.Line.Slow(2, "userSquads(");
        await player.EnterLeague(1);
        await player.Press("Close");

        await player.See(Terms.Get("Common/Loading"), seconds: 2);
        await player.SeeLeagueSquad();
    }

    /// <summary>
    /// The same notice is shut at first and can be closed later. Closing it must let the player
    /// home, and it must not come back once he has read it.
    /// </summary>
    [AvaloniaFact]
    public async Task A_maintenance_that_may_be_closed_by_now_lets_the_player_home_and_is_read_once()
    {
        var notice = new PopupData { UniqueID = "lines", IsMaintenancePopup = true, IsMaintenanceInProgress = true, Context = ["Home"], TitleText = [new("en", "Fresh lines")] };
        Announce("Maintenance", notice);
        await using var player = Start();
        await player.Press("PlayAsGuest");
        await player.Press("AsGuest");
        await player.Press("LetsPlay");
        await player.See("Fresh lines");

        // The server holds only the JSON from the last call, so the changed object has to be
        // announced again. Its id stays the same.
        notice.MaintenanceCanClose = true;
        Announce("Maintenance", notice);
        await player.Rest(32);
        await player.Press("Close");
        await player.NoLongerSee("Fresh lines");
        await player.Press("Shop");
        await player.Press("Home");
        await player.Press("Close");
        await player.Pass(3);

        Assert.False(player.Sees("Fresh lines"));
        Assert.Equal(EGameState.MainMenu, State);
    }

    /// <summary>
    /// Several things go wrong at the start, and the demand for an update must still reach the
    /// player.
    /// </summary>
    [AvaloniaFact]
    public async Task A_version_check_that_failed_is_made_again()
    {
        _server.Switches.MustUpdate = true;
        // The first requests fail, so the update is found only if the game asks again.
        _server.Switches.FailNext(3);
        // A null entry in the list must not stop the start before the update is shown.
        _server.Switches.Configuration["Messaging"] = """{ "PopupData": [null] }""";

        await using var player = Start();

        await player.See("Time for an update");
    }

    /// <summary>
    /// Read from the game's static service and not from the journey, so it needs a game that has
    /// started.
    /// </summary>
    static EGameState State => GameStateUtils.VelmoraGameStateService!.CurrentStateRp.CurrentValue;

    /// <summary>
    /// The name is that of the calling test unless one is given. The folder is the same for all
    /// calls in a test, which is how a second start finds the player that the first one left.
    /// </summary>
    Journey Start([System.Runtime.CompilerServices.CallerMemberName] string name = "") =>
        Journey.StartAt(() => Task.FromResult(new Uri(_server.Address)), Path.Combine(_folder, "player"), name);

    void Announce(string key, params PopupData[] popups) => Announce(_server, key, popups);

    /// <summary>
    /// Replaces the whole list under the key and adds nothing to it. Messages that should exist
    /// together must be passed in one call.
    /// </summary>
    static void Announce(GameServer server, string key, params PopupData[] popups) =>
        server.Switches.Configuration[key] = JsonConvert.SerializeObject(new PopupDataRemoteConfig { PopupData = [.. popups] });

    /// <summary>
    /// The start lies in the past and no end is given, so the message is valid at once. Of its two
    /// buttons the first leads to the web and the second into the game's shop.
    /// </summary>
    static PopupData Message(string id, string title, bool appearOnce, string context = "Home") => new()
    {
        UniqueID = id,
        AppearOnce = appearOnce,
        Context = [context],
        StartDate = new DateTime(2025, 1, 1, 0, 0, 0, DateTimeKind.Utc),
        IconID = "News",
        TitleText = [new("en", title)],
        DescriptionText = [new("en", "Every match brings you closer to the cards of the season.")],
        CTA = [new("https://game.test/news", [new("en", "Read more")]), new("tessaroll://shop/packs", [new("en", "To the shop")])],
    };
}
