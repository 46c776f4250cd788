/*
 * Plays the home screen's league carousel, and the play, squad, stamina and tier buttons around
 * it, through the whole game against a real server. Each test starts its own Journey, signs in,
 * and then mostly changes the club stored on the server or the league state held by the client.
 * ComeHomeAnew leaves home and enters it again, so that the screen is built from the changed
 * state. Open does the same groundwork for leagues: it unlocks them and fetches the result, but
 * home shows them only after ComeHomeAnew. The checks read visible controls, mostly through
 * Selector, and compare them with the server's stored club or the client's leagues.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Media;
using Velmora.Server.Leagues;

namespace Velmora.Tests;

public class HomeLeagueJourneys
{
    /// <summary>
    /// These have to match the ids in the league configuration, since they are compared with
    /// LeagueConfig.Id and handed to OpenLeague as they are.
    /// </summary>
    const int England = 0, France = 1, Spain = 2, Youth = 5;

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Home_shows_the_league_its_best_cards_and_comes_to_rest(string language)
    {
        await using var player = Journey.Start(language: language, motion: true);
        await player.SignIn();
        var home = await player.SeeHome();
        await player.Film($"{language}-arriving", 0.9, 3);
        await player.See(Terms.Get("HomeMenu/Matches", ("PARAM_VALUE", 1), ("AMOUNT_VALUE", 10)));
        await player.Pass(0.5);
        // A new guest is offered two leagues: England, which he can play, and France, which is
        // still locked.
        Assert.Equal([England, France], Selector(player).Elements.Select(element => element.LeagueConfig.Id));
        Assert.Equal(LeagueOperations.Find(player.Stored, England).Squad, home.Squad!.Id);

        var cards = await player.Find<CarouselPanel>();
        HashSet<string> shown = [];
        var first = cards.FrontCard.FootballerData;
        // Looks about fifty times in ten seconds, every 0.2 seconds or twelve frames. The set
        // keeps each footballer once, so its count is the number of different cards that came to
        // the front.
        for (var seconds = 0.0; seconds < 10; seconds += 0.2)
        {
            shown.Add(cards.FrontCard.FootballerData!.FootballerId);
            await player.Pass(0.2);
            // on its way, too, it is a solid card
            Assert.InRange(Sharpness(cards.FrontCard), 0.97, 1.6);
            Assert.All(cards.FindControl<Panel>("Slots")!.Children, slot => Assert.Equal(1, slot.Opacity));
        }
        // Four different cards have been in front and the first one is there again, so the
        // carousel has gone round once and not stopped halfway.
        Assert.Equal((4, first), (shown.Count, cards.FrontCard.FootballerData));
        Assert.False(player.Frames.IsMoving);
        // At rest the bounds are tighter than on the way: one pixel of the kept picture to one of
        // the screen, give or take 0.03.
        Assert.Equal(1, Sharpness(cards.FrontCard), 0.03);
        player.Picture(language, large: true);
    }

    [AvaloniaFact]
    public async Task The_carousel_turned_faster_than_it_loads_shows_the_league_where_it_stops()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        await Open(player, France, Spain);
        // Holds back the answers that concern France, by its id in the stored club, until held is
        // disposed. This has to come before home is entered, or France could be loaded before the
        // drag.
        var held = player.Line.Hold(LeagueOperations.Find(player.Stored, France).Id);
        await ComeHomeAnew(player);
        var selector = Selector(player);

        await player.Drag(new Avalonia.Point(900, 400), new(500, 400), 0.2);
        player.Picture("pulled");
        await player.Drop();
        await player.Pass(0.4);
        player.Picture("loading");
        // The selector already stands at France while its data is held back, so there must be
        // nothing to play yet.
        Assert.Equal(France, selector.Snapped!.LeagueConfig.Id);
        Assert.False(player.CanPress("PlayLeague"));
        player.Key(Key.Right);
        player.Key(Key.Right);
        Assert.Equal(Spain, selector.Snapped.LeagueConfig.Id);
        // Listening starts while France is still held back, so the list gets each squad shown from
        // then on. That it ends with Spain's squad alone proves that the late answer for France
        // was not shown, not even for a moment.
        List<string?> shown = [];
        player.Seen<HomeLeaguePanel>().Single().SquadShown += (squad, _) => shown.Add(squad?.Id);
        held.Dispose();

        await player.SeeHome();
        await player.Pass(1);
        player.Picture(large: true);
        Assert.Equal([LeagueOperations.Find(player.Stored, Spain).Squad], shown);
        await player.Until(() => player.Seen<HomeLeagueStadiumPanel>().Single().Stadium == "IMG_League_Spain", "see its ground");
        await player.Press("Training");
        await player.See("Needs XP");
        await player.NoLongerSee("League eleven");
        Assert.True(player.Sees("Spain"));
        await player.Pass(1);
        player.Picture("training");
        await player.Press("Close");
        await player.Press("LeagueSquad");
        await player.Reach(EGameState.QuickMatch);
        Assert.Equal(Spain, player.Leagues.SelectedLeagueId);
    }

    [AvaloniaFact]
    public async Task A_league_that_has_just_opened_is_shown_first_and_asks_for_its_cards()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven();
        await Open(player, Youth);
        player.Leagues.LastUnlockedLeagueId = Youth;
        // Takes eight places from index 3, which leaves three of an eleven and makes home ask for
        // more cards. RemoveRange throws if the roster has fewer than eleven places.
        await player.Change(club => club.Squads.Single(squad => squad.League == Youth).Roster.RemoveRange(3, 8));
        await ComeHomeAnew(player);

        // Home uses LastUnlockedLeagueId once to choose the league it starts with, then sets it
        // back to -1, so a later visit doesn't jump there again.
        Assert.Equal((Youth, -1), (Selector(player).Snapped!.LeagueConfig.Id, player.Leagues.LastUnlockedLeagueId));
        await player.See("Change your eleven");
        await player.See("Aged 23 or younger: ");
        await player.Pass(1.5);
        player.Picture();
    }

    [AvaloniaFact]
    public async Task A_locked_league_leads_to_its_club_level_and_the_globe_to_all_leagues()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SeeHome();
        // Without the drop the pointer stays down, which keeps the locked league in view long
        // enough to read the level it needs.
        await player.Drag(new Avalonia.Point(1000, 400), new(340, 400));
        await player.See("Club level 6");
        player.Picture();
        await player.Drop();
        await player.Pass(0.5);
        // A locked league can be looked at but not chosen: once let go, the selector returns to
        // England.
        Assert.Equal(England, Selector(player).Snapped!.LeagueConfig.Id);

        // Press compares the whole text or the name of a button, while See is content with a part.
        // So this finds the button that reads just 6, not the line with the club level.
        await player.Press("6");
        await player.Reach(EGameState.ClubProgression);
        await player.While(player.Go(EGameState.MainMenu));
        await player.PressByKeys("AllLeagues");
        await player.Find<LeagueSelectionView>();
    }

    [AvaloniaFact]
    public async Task Play_leads_past_the_squad_into_the_league()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Until(() => player.CanPress("PlayLeague"), "be able to play");
        await player.Pass(1.2);
        await player.Keys(Key.Enter);
        await player.See("Winnie Ashdown");
        for (var page = 0; page < 6; page++) await player.Press("Next");
        // Waits for either outcome, so that a wrong turn to the screen with Training fails at the
        // next check instead of running out of patience here.
        await player.Until(() => player.CanPress("Training") || player.Seen<QuickMatchView>().Any(), "come to the season");
        Assert.False(player.CanPress("Training"));
        Assert.Equal((EGameState.QuickMatch, England), (player.State, player.Leagues.SelectedLeagueId));
    }

    [AvaloniaFact]
    public async Task The_chosen_league_pressed_again_leads_up_a_tier()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Own(200);
        await player.SeeHome();
        await player.ScoreInLeague(England, 14);
        // This changes the server's store only. The two calls after it bring the league's
        // progression and the reward tracks to the client, and both must end before home is
        // entered, or there would be no climb to offer.
        await player.Change(club => club.Unlocks.Add(new("key", Server.Rewards.RewardKind.LeagueTier, "1")));
        await player.While(player.Leagues.RefreshSpecificLeagueProgressions(player.Leagues.GetUserLeagueIdByLeagueId(England)));
        await player.While(player.Leagues.FetchRewardTracks());
        await ComeHomeAnew(player);
        await player.See("Climb!");
        await player.Pass(0.5);
        player.Picture(large: true);

        await player.Press("Climb!");
        await player.See("What it takes");
        // What it takes lies over home and hides the bar with the shop; that Shop can be read
        // again after Escape shows that home is back.
        Assert.False(player.Sees("Shop"));
        await player.Keys(Key.Escape);
        await player.See("Shop");
        await player.Press("Climb!");
        await player.Press("Upgrade");
        await player.HurryUntil(() => player.Sees("Not now"), "see the climb through");
        await player.Press("Not now");
        await player.SeeHome();
        await player.See("Tier 2");
        await player.See("Shop");
        // The one unlock has been used up by the climb, so the same league must not offer another.
        Assert.False(Selector(player).Snapped!.CanUpgrade);
    }

    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task The_climb_follows_the_cards_that_have_come_or_gone_since_the_server_last_judged(bool haveCome)
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Own(200);
        await player.SeeHome();
        await player.ScoreInLeague(England, 14);
        await player.Change(club => club.Unlocks.Add(new("key", Server.Rewards.RewardKind.LeagueTier, "1")));
        await player.While(player.Leagues.RefreshSpecificLeagueProgressions(player.Leagues.GetUserLeagueIdByLeagueId(England)));
        await ComeHomeAnew(player);
        // Both cases make the client's cards disagree with the server's last verdict. In the first
        // the cards suffice but the verdict is turned to no; in the second the verdict stays but
        // no card has a fitting country any more. Upgrade must follow the cards. The change comes
        // after ComeHomeAnew, whose loading could overwrite it.
        if (haveCome) player.Leagues.GetCurrentLeagueProgression()!.CanUpgradeToNextTier = false;
        else foreach (var card in player.Get<PlayerManager>().UserFootballers) card.CardData.Player.Country = "Wales";

        player.Click(player.Middle(Selector(player).Snapped!));
        await player.See("What it takes");
        await player.Rest(1);
        Assert.Equal(haveCome, player.CanPress("Upgrade"));
    }

    [AvaloniaFact]
    public async Task A_league_that_fails_to_load_can_be_asked_for_again()
    {
        await using var player = Journey.Start();
        // Requests of this kind fail until refusal is disposed. The first retry below is therefore
        // refused as well and must bring the message and the button back, while the second one
        // succeeds.
        var refusal = player.Line.Refuse("unlockedUserLeagues");
        player.AllowError("Something went wrong when getting player progression");
        await player.SignIn();
        await player.Press("RetryLeague");
        await player.See("The league didn't load");
        player.Picture();
        refusal.Dispose();
        await player.Press("RetryLeague");
        await player.SeeHome();

        await Open(player, France);
        player.AllowError("Unable to get league progression for league League_France");
        // Only requests with France's id fail now, so home itself arrives with England and the
        // failure shows after the step to the right.
        refusal = player.Line.Refuse(LeagueOperations.Find(player.Stored, France).Id);
        await ComeHomeAnew(player);
        await player.Keys(Key.Right);
        await player.See("The league didn't load");
        refusal.Dispose();
        await player.Press("RetryLeague");
        await player.SeeHome(home => home.Squad!.Id == LeagueOperations.Find(player.Stored, France).Squad);
    }

    [AvaloniaFact]
    public async Task An_events_league_opens_and_closes_before_the_players_eyes()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await Open(player, France);
        // The league opens 20 seconds from now and closes 20 seconds later, by the journey's
        // clock. That leaves time to see it closed, open and over within one visit.
        var (leagues, start) = (player.Leagues.Config.Regions[0].Leagues, player.Now.UtcDateTime.AddSeconds(20));
        var france = leagues.Single(league => league.Id == France);
        // Replaces the entry in the client's configuration only. The id stays the same, so the
        // league opened above still belongs to it.
        leagues[leagues.IndexOf(france)] = new()
        {
            Id = France,
            Name = france.Name,
            NameLocalizationKey = france.NameLocalizationKey,
            CountryCode = "FR",
            Tiers = france.Tiers,
            LeagueStartTime = start,
            LeagueEndTime = start.AddSeconds(20),
        };
        await ComeHomeAnew(player);
        await player.Keys(Key.Left);
        // Day and month have two digits each: a start on 7 March reads 07/03. It is taken from the
        // UTC time.
        await player.See($"Opens {start.Day:00}/{start.Month:00}");
        player.Picture("before");
        Assert.False(player.CanPress("PlayLeague") || HasDot());

        await player.Until(() => player.CanPress("PlayLeague"), "see it open", seconds: 25);
        await player.Pass(1);
        player.Picture("open");
        Assert.True(HasDot());
        // Marking the league as seen doesn't redraw it by itself here; the dot is checked after
        // Refresh.
        Selector(player).Snapped!.SetAsSeen();
        Selector(player).Snapped!.Refresh();
        Assert.False(HasDot());

        // the server, which doesn't know of this event, would open the league again
        using var refusal = player.Line.Refuse("initialUnlockRequirement");
        await player.See("Event over", seconds: 25);
        Assert.False(player.CanPress("PlayLeague") || player.CanPress("LeagueSquad"));

        // Looks through the whole window, so a visible red dot on any other control would count
        // too.
        bool HasDot() => player.Seen<Border>().Any(dot => dot.Name == "RedDot");
    }

    [AvaloniaTheory]
    [InlineData("striker", true)]
    [InlineData("weak", false)]
    public async Task Only_an_injury_in_the_squad_shown_stops_its_refill(string injured, bool isRefilled)
    {
        // The name goes into the file names of the pictures. With the injured card in it, the two
        // cases don't overwrite each other's.
        await using var player = Journey.Start(name: $"Refill at home {injured}");
        await player.SignInWithKnownEleven(stored =>
        {
            var roster = stored.DivisionSquad().Roster;
            // The striker joins the division's squad, not the league's squad that home shows, so
            // his injury must not stop the refill. Single throws if the roster has more than one
            // place at ST.
            roster[roster.FindIndex(place => place.Area == "ST")] = roster.Single(place => place.Area == "ST") with { Card = "striker" };
            stored.Card(injured).Injury = new(player.Now.AddHours(-1), player.Now.AddHours(2));
            foreach (var card in stored.Cards) card.Stamina = 50;
            stored.Wallet["STAMINA_REFILL_BOOSTER"] = 50;
        });
        await ComeHomeAnew(player);
        var told = player.Hear<StaminaRefilledEvent>();
        await player.Press("TeamStamina");
        await player.See("Team stamina");
        await player.Pass(0.5);
        player.Picture();
        if (isRefilled)
        {
            player.ExpectError("Refill Stamina error");
            // Refuses the first refill only. The failed try must raise an event without success
            // and leave the button usable, so that the second press raises the other one: false,
            // then true.
            player.Line.Refuse("refillStamina", times: 1);
            await player.Press("Refill");
            await player.Until(() => told.Count == 1, "hear that it failed");
        }
        await player.Press("Refill");

        if (isRefilled) await player.SeeHome(home => home.Squad!.TeamStamina == 100 && !player.Sees("Team stamina") && player.Sees("100%") && player.Sees("Shop"));
        else await player.See("Somebody is injured");
        Assert.Equal(isRefilled ? [false, true] : [], told.Select(refill => refill.Success));
        Assert.Equal(isRefilled, player.Stored.Card("card3").Stamina == 100);
    }

    [AvaloniaFact]
    public async Task Who_presses_Enter_again_and_again_at_the_stamina_buys_nothing()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven(stored =>
        {
            // There is no booster, but there are coins and gems to spend. Four presses of Enter,
            // 1.2 seconds apart, must leave both as they were.
            foreach (var card in stored.Cards) card.Stamina = 50;
            (stored.Wallet["STAMINA_REFILL_BOOSTER"], stored.Wallet["COINS"], stored.Wallet["GEMS"]) = (0, 1000, 900);
        });
        await ComeHomeAnew(player);
        await player.Press("TeamStamina");
        for (var presses = 0; presses < 4; presses++)
        {
            await player.Pass(1.2);
            await player.Keys(Key.Enter);
        }
        await player.Pass(1);
        Assert.Equal((1000, 900), player.Money);
    }

    [AvaloniaFact]
    public async Task A_squad_that_has_rested_while_home_was_open_is_fresh_for_nothing()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven(stored =>
        {
            // Stamina and its time are set together, so that resting counts from now: 70 at first,
            // and full after the 13 hours skipped below.
            foreach (var card in stored.Cards) (card.Stamina, card.StaminaAt) = (70, player.Now);
            stored.Wallet["STAMINA_REFILL_BOOSTER"] = 50;
        });
        await ComeHomeAnew(player);
        await player.Press("TeamStamina");
        await player.See("Team stamina");
        await player.Skip(TimeSpan.FromHours(13));
        await player.Press("Refill");

        await player.SeeHome(_ => !player.Sees("Team stamina") && player.Sees("100%"));
        // The squad was already fresh when Refill was pressed, so the panel closes and all 50
        // boosters are still there.
        Assert.Equal(50, player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.StaminaRefill));
    }

    [AvaloniaFact]
    public async Task A_match_outside_the_leagues_tires_the_leagues_squad_as_well()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SeeHome();
        await player.StartMatch();
        await player.FinishMatch();
        await player.Press("Home");
        await player.SeeHome(home => home.Squad!.TeamStamina < 100);
    }

    [AvaloniaFact]
    public async Task Play_names_the_next_opponent_and_does_without_him()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SeeHome();
        await player.SkipToMatch(3, 4);
        using (player.Line.Cut("opponentSquad"))
        {
            await ComeHomeAnew(player);
            // Gives the name five seconds to turn up, since a check made at once would pass even
            // if it were only late.
            await player.Pass(5);
            Assert.True(player.CanPress("PlayLeague") && !player.Sees("Next:"));
        }
        await ComeHomeAnew(player);
        // The list counts from 0, so index 3 is the fourth match, the one that SkipToMatch has
        // made the next. The name comes from the server, not from what home shows.
        var fourth = player.Server!.Get<LeagueClubs>().Get(player.Leagues.GetLeagueProgression(England)!.LeagueMatches[3].LeagueOpponentTeamId);
        await player.See($"Next: {fourth.Club.Name}, ");
        await player.Pass(1);
        player.Picture();
    }

    [AvaloniaFact]
    public async Task In_the_tutorial_home_has_its_league_alone_and_no_tile()
    {
        await using var player = Journey.Start(script: Journey.NoScript);
        await player.SignIn();
        await Open(player, GameConstants.Ftue.FTUE_LEAGUE_ID);
        var store = player.Get<PlayerManager>();
        (store.GetUserDetails()!.FtueCompleted, store.ForceDisableNotifications) = (false, true);
        await ComeHomeAnew(player);
        await player.Pass(1);
        player.Picture();

        Assert.Equal([GameConstants.Ftue.FTUE_LEAGUE_ID], Selector(player).Elements.Select(element => element.LeagueConfig.Id));
        Assert.Empty(player.Seen<HomeWidget>());
        // Home must leave this switch as it was set before the visit.
        Assert.True(store.ForceDisableNotifications);
        await player.Press("LeagueSquad");
        await player.Reach(EGameState.QuickMatch);
        Assert.Equal(GameConstants.Ftue.FTUE_LEAGUE_ID, player.Leagues.SelectedLeagueId);
    }

    [AvaloniaFact]
    public async Task A_card_opens_its_inspector_over_a_stage_events_sky()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SeeHome();
        await player.PretendStageEvent(TimeSpan.FromDays(1));
        await ComeHomeAnew(player);
        await player.Pass(1);
        player.Picture();
        Assert.Contains(player.Seen<Image>(), image => image is { Name: "StageSky", Source: not null });

        await player.Touch((await player.Find<CarouselPanel>()).FrontCard);
        await player.Find<CardInspectorView>();
        await player.NoLongerSee("Match 1 of 10");
        await player.Keys(Key.Escape);
        await player.Until(() => player.CanPress("PlayLeague") && player.Sees("Shop"), "be at home again");
    }

    [AvaloniaFact]
    public async Task A_substitute_comes_back_tired_to_his_leagues_squad()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SeeHome();
        var eleven = player.Stored.DivisionSquad().Roster;
        await player.Change(stored =>
        {
            // ToList settles the three cards before RemoveAll changes the list that the query
            // reads. The player then owns the division's eleven and these three, so they alone can
            // come on as substitutes.
            var others = stored.Cards.Where(card => !eleven.Exists(place => place.Card == card.Id)).Take(3).ToList();
            stored.Cards.RemoveAll(card => !others.Contains(card) && !eleven.Exists(place => place.Card == card.Id));
            // Zip ends with the shorter side: eleven places and three cards make a league squad of
            // three. Its stamina can thus fall only if one of them has played.
            stored.Squads.Single(squad => squad.League == England).Roster = [.. eleven.Zip(others, (place, card) => place with { Card = card.Id })];
        });
        await player.While(player.Get<PlayerManager>().RefreshPlayerReserve());
        await player.While(player.Get<PlayerManager>().RefreshAllSquadsAsync());
        await player.StartMatch();
        await player.HurryTo(EGameState.HalfTime);
        await player.Touch(await player.Find<PitchCard>(player.IsOnTop));
        await MatchDecisionJourneys.ChooseFromTheList(player, "SwapWith");
        await player.Press("BackToMatch");
        await player.FinishMatch();
        await player.Press("Home");
        await player.SeeHome(home => home.Squad!.TeamStamina < 100);
    }

    [AvaloniaFact]
    public async Task A_server_without_leagues_leaves_the_clubs_eleven_to_play_with()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // Switches the leagues off in the client's copy of the experiments; PlayLeague then leads
        // to the club's squad instead of a league.
        player.Get<PlayerManager>().Experiments["leaguesExperiment"]["leaguesEnabled"] = "false";
        await ComeHomeAnew(player);
        Assert.False(player.Sees("England"));
        await player.Press("PlayLeague");
        await player.Reach(EGameState.Squad);
    }

    [AvaloniaFact]
    public async Task The_next_player_finds_nothing_of_the_others_leagues()
    {
        await using var player = Journey.Start();
        // The server starts only when the game asks for its address. Waiting for this text makes
        // sure that Server is set before the account is created below.
        await player.See("Play as guest");
        using var browser = new HttpClient();
        var account = new FormUrlEncodedContent(new Dictionary<string, string> { ["email"] = "winger@game.test", ["password"] = "two left feet" });
        (await browser.PostAsync(player.Server!.Address + "/account/create", account)).EnsureSuccessStatusCode();
        await player.Write("Email", "winger@game.test");
        await player.Write("Password", "two left feet");
        await player.Press("Sign in");
        await player.Press("LetsPlay");
        await Open(player, France, Spain);
        await player.ScoreInLeague(Spain, 7);
        player.Leagues.LastUnlockedLeagueId = Spain;
        await ComeHomeAnew(player);
        await player.See("7/");
        var squad = (await player.SeeHome()).Squad!.Id;

        // Leaves a selected league behind as well, beside the unlocked ones and the points, so
        // that signing out has all three to forget.
        player.Leagues.SelectLeague("Region A", Spain, player.Leagues.GetCurrentTierIdForLeague(Spain, isUnlocked: true));
        await player.OpenSettings();
        await player.Press("Sign out");
        await player.Press("Confirm");
        await player.SignIn();

        var home = await player.SeeHome();
        Assert.NotEqual(squad, home.Squad!.Id);
        Assert.Equal([England, France], Selector(player).Elements.Select(element => element.LeagueConfig.Id));
        Assert.False(player.Leagues.IsLeagueUnlocked(France) || player.Sees("7/") || player.Sees("Spain"));
    }

    [AvaloniaFact]
    public async Task The_card_list_finds_the_cards_that_an_open_league_wants()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Own(200);
        await Open(player, France, Youth);
        await player.While(player.Go(EGameState.SquadCollection));
        await player.Press("Filter");
        Assert.DoesNotContain(player.Seen<Button>(), button => NameOf(button) is "England" or "Spain" or "Zambia");
        var list = await player.Find<CollectionUI>();

        await Pick("France");
        player.Picture(large: true);
        Assert.NotEmpty(list.CollectionList);
        // Compared as sets, because the order of the list doesn't matter here.
        Assert.Equal(list.AllCards.Where(card => card.CardData.Player.CountryCode == "FR").ToHashSet(), list.CollectionList.ToHashSet());
        await Pick("France");
        await Pick("Youth");
        Assert.InRange(list.CollectionList.Count, 1, list.AllCards.Count / 2);

        // Gives a text only for entries of the leagues filter and null for other buttons, so
        // another filter's entry with the same word is not taken for the league.
        static string? NameOf(Button button) => button.Content is FilterDropdownValue { Option: ECardFilterOption.Leagues } league ? league.Text : null;

        // what is picked stands above the list too
        Task Pick(string name) => player.Touch(player.Seen<Button>().Last(button => NameOf(button) == name));
    }

    /// <summary>
    /// Throws unless exactly one selector is visible, so home has to be on the screen, with nothing
    /// else having taken its place.
    /// </summary>
    static HomeLeagueSelector Selector(Journey player) => player.Seen<HomeLeagueSelector>().Single();

    /// <summary>
    /// The leagues are opened on the server first and fetched afterwards; the other way round the
    /// client would not know of them. Needs a player who is signed in and can reach home.
    /// </summary>
    static async Task Open(Journey player, params int[] leagues)
    {
        await player.SeeHome();
        foreach (var league in leagues) await player.OpenLeague(league);
        await player.While(player.Leagues.FetchUnlockedLeagues());
        await player.While(player.Leagues.FetchRewardTracks());
    }

    static async Task ComeHomeAnew(Journey player)
    {
        // what points have won would be handed over at the door
        await player.Change(club => club.Bundles.Clear());
        // The detour by the settings makes going to the main menu a real change of state, so that
        // home is entered anew.
        await player.While(player.Go(EGameState.Settings));
        await player.While(player.Go(EGameState.MainMenu));
        await player.SeeHome();
    }

    /// <summary>A card is kept as a picture. Its pixels to those of the screen that it covers.</summary>
    static double Sharpness(Card2DComponent card)
    {
        var face = card.FindControl<Canvas>("Face")!;
        // Maps the card's face to the window, with all scaling and turning between them. It is
        // null when the two share no visual tree, and Value then throws.
        var way = Avalonia.VisualExtensions.TransformToVisual(face, TopLevel.GetTopLevel(card)!)!.Value;
        // M11 and M12 say where a step of one unit along the face's width ends up, so the length
        // is the scale on the screen even if the card is tilted. Kept at 0.5 and shown at 0.4, a
        // card gives 1.25, more pixels than needed; below 1 the picture is stretched and blurs.
        return ((BitmapCache)face.CacheMode!).RenderAtScale / new Avalonia.Vector(way.M11, way.M12).Length;
    }
}
