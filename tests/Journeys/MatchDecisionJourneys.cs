/*
 * Plays matches through the client's own screens and compares what the client holds with what is
 * stored for the match. The moments of both halves are arranged as cues before the match starts,
 * so a test knows which goals, injuries or cards will come. Begin does the usual opening; tests
 * that need a smaller reserve repeat its steps themselves, because the stored cards have to be cut
 * down and the client refreshed before StartMatch. Inspect and ChooseFromTheList then act on the
 * pitch, while Eleven and Told read back the client's squad and its events.
 */
using Avalonia.Headless.XUnit;
using Velmora.Server.Matches.Engine;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Tests;

/// <summary>What the player decides during a match, and what happens when he doesn't.</summary>
public class MatchDecisionJourneys
{
    /// <summary>
    /// A cue without Home: false belongs to the player's side, so OneGoal in both halves ends with
    /// a HomeScore of 2 and a win.
    /// </summary>
    static readonly Cue[] OneGoal = [new(MomentKind.Goal)];

    /// <summary>
    /// Compares three states of the squad: the eleven before the match, the changed one at half
    /// time, and the one after the result. The stored lineup must match the second, the client's
    /// squad the first again.
    /// </summary>
    [AvaloniaFact]
    public async Task Five_changes_at_half_time_hold_for_this_match_only()
    {
        await using var player = await Begin(OneGoal, OneGoal, cards: 40);
        var eleven = Eleven(player);
        await player.HurryTo(EGameState.HalfTime);
        foreach (var leaving in eleven.Take(5))
        {
            await player.Touch(await player.Find<PitchCard>(card => card.FootballerId == leaving && player.IsOnTop(card)));
            await ChooseFromTheList(player, "SwapWith");
        }
        await player.See("Changes left: 0");
        player.Picture("five");
        // eleven[5] is the first card the loop left alone, so it still stands on the pitch; its
        // SwapWith is barred because the changes are used up.
        await Inspect(player, eleven[5]);
        Assert.False(player.CanPress("SwapWith"));
        await player.Press("Close");
        // Read before going back to the match, since the squad returns to the old eleven by the
        // time of the result.
        var changed = Eleven(player);
        await player.Press("BackToMatch");
        await player.HurryTo(EGameState.PostMatch);
        await player.Pass(1);

        Assert.Equal(changed.Order(), player.StoredMatch.Lineup().Select(placed => placed.Card.Id).Order());
        // Compared without sorting: the changes must be told in the order in which they were made.
        Assert.Equal(eleven.Take(5), Told(player, MatchEventType.Substitution).Select(change => change.Footballer1Id));
        Assert.Equal(eleven.Order(), Eleven(player).Order());
        // The roster is the old eleven again here, so the five who went off at half time must have
        // lost stamina too.
        Assert.All(player.Get<PlayerManager>().GetPlayerSquad()!.Roster, entry => Assert.True(entry.FootballerData!.Stamina < 100));
        await player.FinishMatch();
        Assert.Equal(eleven.Order(), Eleven(player).Order());
    }

    /// <summary>Three places and a small reserve: with these seeds a card comes back where another had come on.</summary>
    [AvaloniaTheory]
    [InlineData(4)]
    [InlineData(5)]
    public async Task Whoever_stands_on_the_pitch_after_many_changes_plays_on(int seed)
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var (eleven, dice) = (Eleven(player), new Random(seed));
        // Leaves the eleven and three others. ToHashSet collects the cards to go before RemoveAll
        // starts, so the list isn't read while it shrinks.
        await player.Change(stored => stored.Cards.RemoveAll(stored.Cards.Where(card => !eleven.Contains(card.Id)).Skip(3).ToHashSet().Contains));
        // The cards were taken from the store behind the client's back; without this refresh it
        // would still offer them.
        await player.While(player.Get<PlayerManager>().RefreshPlayerReserve());
        player.Arrange(OneGoal, OneGoal);
        await player.StartMatch();
        await player.HurryTo(EGameState.HalfTime);
        await player.Find<SquadBuildingView>(view => view.HasBuiltSquad);
        // Nine is an upper limit. The loop ends earlier, once SwapWith can't be pressed any more.
        for (var change = 0; change < 9; change++)
        {
            // Drawing from three places makes it likely that the same place is changed again,
            // which is how a card gets to return.
            await Inspect(player, player.CardAt(dice.GetItems([EPitchAreaType.LW, EPitchAreaType.ST, EPitchAreaType.RW], 1)[0]).FootballerId!);
            if (!player.CanPress("SwapWith"))
            {
                await player.Press("Close");
                break;
            }
            await ChooseFromTheList(player, "SwapWith", cells => cells[dice.Next(cells.Count)]);
            // After the third change two cards on the pitch also trade places, so the later
            // changes meet a squad that was rearranged by hand.
            if (change != 2) continue;
            var moved = player.Pitch.Cards.OrderBy(_ => dice.Next()).Take(2).ToList();
            await player.Drag(moved[0], moved[1]);
            await player.Drop();
        }
        var shown = Eleven(player);
        await player.Press("BackToMatch");
        await player.HurryTo(EGameState.PostMatch);

        // Sorted on both sides: who plays on is tested, not where he stands.
        Assert.Equal(shown.Order(), player.StoredMatch.Lineup().Select(placed => placed.Card.Id).Order());
    }

    [AvaloniaFact]
    public async Task A_player_who_presses_nothing_is_led_through_the_whole_match()
    {
        await using var player = await Begin(OneGoal, OneGoal);
        await player.Find<MatchMakingView>();
        // The clock starts once the search is on screen; with nothing pressed, the kick-off view
        // must follow about 15 seconds later.
        Assert.InRange(await SecondsOf(player, () => player.Find<KickOffView>()), 14.9, 15.5);
        await player.Find<HaltTimeSubView>();
        await player.Rest(50);
        // An inspector left open must not hold up the match: it has to be gone when half time
        // ends.
        await player.Touch(player.Seen<PitchCard>().First());
        await player.Find<CardInspectorView>(inspector => inspector.IsOpen);

        // 50 seconds have been rested already, so 8 to 12 more put the whole of half time at about
        // a minute.
        Assert.InRange(await SecondsOf(player, () => player.Reach(EGameState.SecondHalf)), 8, 12);
        Assert.Empty(player.Seen<CardInspectorView>());
        await player.Reach(EGameState.PostMatch);
        Assert.Equal(EMatchResult.Win, player.Get<ShortMatchService>().GetMatchResult());
    }

    [AvaloniaFact]
    public async Task An_injury_stops_each_half_until_a_substitute_comes_on()
    {
        // Only the player's own injury asks for a change. The rival's passes by itself, which is
        // why two halves with two injuries each end with two substitutions.
        Cue[] half = [new(MomentKind.Injury), new(MomentKind.Injury, Home: false), new(MomentKind.Goal)];
        await using var player = await Begin(half, half);
        foreach (var state in new[] { EGameState.FirstHalf, EGameState.SecondHalf })
        {
            await player.HurryUntil(() => player.Seen<CardInspectorView>().Any(), "see the injured card");
            // An hour passes without a choice, yet the half must neither go on nor show its
            // scoreboard.
            await player.Skip(TimeSpan.FromHours(1));
            player.Picture("injury");
            Assert.Equal(state, player.State);
            Assert.Empty(player.Seen<ViewScoreboard>());
            await ChooseFromTheList(player, "Replace");
            await player.Find<ViewScoreboard>();
        }
        await player.HurryTo(EGameState.PostMatch);
        // The change is made on screen first and may be stored a little later, hence the wait
        // before the lists are compared.
        await player.Until(() => player.StoredMatch.Substitutions.Count == 2, "have both changes counted");

        Assert.Equal(player.StoredMatch.Own(MomentKind.Injury), player.StoredMatch.Substitutions.Where(change => change.ForInjury).Select(change => change.Out));
        // Replacing an injured card isn't told as a substitution, unlike a change at half time.
        Assert.Empty(Told(player, MatchEventType.Substitution));
        await player.Until(() => player.Get<PlayerManager>().SquadContainsInjuredPlayer(), "hear of the injuries");
    }

    [AvaloniaFact]
    public async Task When_half_time_runs_out_in_the_squad_nobody_is_asked_how_to_go_on()
    {
        await using var player = await Begin(OneGoal, OneGoal);
        await player.HurryTo(EGameState.HalfTime);
        await player.Find<HaltTimeSubView>();
        // The limit of 70 seconds leaves room for the minute that half time lasts.
        await player.Until(() => player.State != EGameState.HalfTime, "see the time run out", seconds: 70);
        // Until returns at the first state after HalfTime. Pressing BackToMatch would have led to
        // MatchInteractions, so SecondHalf shows that the question was left out.
        Assert.Equal(EGameState.SecondHalf, player.State);
    }

    /// <summary>The server does so after a day, or when the player signs in elsewhere.</summary>
    [AvaloniaFact]
    public async Task Half_time_ends_when_the_match_has_gone_on_without_the_player()
    {
        await using var player = await Begin(OneGoal, OneGoal);
        await player.HurryTo(EGameState.HalfTime);
        await player.Find<HaltTimeSubView>();
        // An hour more than the day after which the server plays on by itself.
        await player.Skip(TimeSpan.FromHours(25));
        await player.Until(() => player.State != EGameState.HalfTime, "be led on", seconds: 3);
        await player.HurryTo(EGameState.PostMatch);
        // One goal from each half: the second still counts although the match went on alone.
        Assert.Equal(2, player.Get<ShortMatchService>().HomeScore);
    }

    [AvaloniaFact]
    public async Task Without_a_substitute_the_injured_card_plays_on()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var eleven = Eleven(player);
        // No card outside the eleven is left, so nobody can replace the one injured in the second
        // half.
        await player.Change(stored => stored.Cards.RemoveAll(card => !eleven.Contains(card.Id)));
        await player.While(player.Get<PlayerManager>().RefreshPlayerReserve());
        player.Arrange(OneGoal, [new(MomentKind.Injury)]);
        await player.StartMatch();
        await player.HurryTo(EGameState.PostMatch);

        // The injury has to be closed in the stored match too, but without a substitution.
        await player.Until(() => !player.StoredMatch.InjuryIsOpen, "tell the server");
        Assert.Empty(player.StoredMatch.Substitutions);
    }

    [AvaloniaFact]
    public async Task An_injured_card_never_returns_and_its_substitute_is_not_saved_in_a_match_that_began_by_itself()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var eleven = Eleven(player);
        await player.Change(stored =>
        {
            // The one reserve card is picked before anything is removed. It comes on in the first
            // half, so the injury in the second finds nobody.
            var reserve = stored.Cards.First(card => !eleven.Contains(card.Id));
            stored.Cards.RemoveAll(card => card != reserve && !eleven.Contains(card.Id));
        });
        await player.While(player.Get<PlayerManager>().RefreshPlayerReserve());
        player.Arrange([new(MomentKind.Injury)], [new(MomentKind.Injury)]);
        await player.StartMatch();
        await player.Reach(EGameState.FirstHalf);
        await player.Find<CardInspectorView>();
        await ChooseFromTheList(player, "Replace");
        await player.HurryTo(EGameState.HalfTime);
        // The substitute is inspected because the injured card is now the only one off the pitch:
        // an empty list proves that it isn't offered again.
        await Inspect(player, player.StoredMatch.Substitutions.Single().In.Id);
        Assert.False(player.CanPress("QuickSwap"));
        await player.Press("SwapWith");
        await player.Pass(1);
        // Lifts the list's filter where there is one, so that an empty list can't be blamed on it.
        if (player.CanPress("Show all cards")) await player.Press("Show all cards");
        Assert.Empty(player.Seen<CardCell>());

        // Lets half time run out instead of pressing BackToMatch; the substitute must not stay in
        // the squad on this way either.
        await player.Rest(60);
        await player.FinishMatch();
        Assert.Equal(eleven.Order(), Eleven(player).Order());
    }

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Nobody_comes_on_for_a_card_that_was_sent_off(string language)
    {
        await using var player = await Begin([new(MomentKind.RedCard)], OneGoal, language: language);
        await player.HurryTo(EGameState.HalfTime);
        // Grey marks the card that was sent off; exactly one may carry it.
        await player.Until(() => player.Seen<PitchCard>().Count(card => card.Card.SceneObject.Classes.Contains("grey")) == 1, "see who is off");
        player.Picture();
        await Inspect(player, player.StoredMatch.Own(MomentKind.RedCard).Single());

        await player.See(Terms.Get("Popups/Card_Inspector/SentOff"));
        player.Picture();
        Assert.False(player.CanPress("SwapWith") || player.CanPress("QuickSwap"));
    }

    [AvaloniaFact]
    public async Task A_scripted_match_needs_no_server_and_waits_at_half_time()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var script = (await player.While(player.Get<QueryManager>().Send(new GetFtueInitDataQuery("en")))).Data!.FtueData;
        var rivals = script.Matches[0].OpponentSquad.Roster;
        // The script is a copy with one goal for each side, at 44 and 60. Having no club for the
        // opponent brings the expected error and the text "No club".
        script.Matches[0] = script.Matches[0] with
        {
            OpponentClub = null,
            NarrativeData = [new("GOAL", "HOME", 44, Eleven(player)[0], null), new("GOAL", "AWAY", 60, rivals[0].Id, null)],
        };
        player.ExpectError("Opponent's club info is null!");
        player.Get<FtueService>().StoreFtueData(script);
        await player.StartClassicTutorial();
        await player.StartMatch();
        await player.See("Match 1");
        await player.See("No club");
        player.Picture();
        await player.HurryTo(EGameState.HalfTime);
        // Longer than an ordinary half time lasts; a scripted one must stand still until
        // BackToMatch is pressed.
        await player.Rest(70);
        Assert.False(player.Frames.IsMoving);
        await player.Press("BackToMatch");
        await player.HurryTo(EGameState.PostMatch);

        // The two goals sit between the whistles: 0 and 45 for the first half, 45 and 90 for the
        // second.
        Assert.Equal([0, 44, 45, 45, 60, 90], player.Get<ShortMatchService>().GetMatchEvents().Select(moment => moment.Time));
        Assert.Equal((1, EMatchResult.Draw), (player.Get<ShortMatchService>().HomeScore, player.Get<ShortMatchService>().GetMatchResult()));
        await player.HurryTo(EGameState.MainMenu);
        // Counts can't be negative, so a sum of 0 means that neither request was sent.
        Assert.Equal(0, player.Line.Count("instantMatch") + player.Line.Count("matchXpDistributions"));
    }

    /// <summary>
    /// The compiler fills in name with the calling test, so the journey runs under that name and
    /// not under Begin's. The caller owns the journey and disposes it.
    /// </summary>
    static async Task<Journey> Begin(Cue[] firstHalf, Cue[] secondHalf, int cards = 0, string language = "en", [System.Runtime.CompilerServices.CallerMemberName] string name = "")
    {
        var player = Journey.Start(name: name, language: language);
        await player.SignIn();
        await player.Own(cards);
        player.Arrange(firstHalf, secondHalf);
        await player.StartMatch();
        return player;
    }

    static async Task Inspect(Journey player, string footballerId)
    {
        // A card can be on the pitch and still be covered by another view; a touch would then miss
        // it.
        await player.Touch(await player.Find<PitchCard>(card => card.FootballerId == footballerId && player.IsOnTop(card)));
        await player.Find<CardInspectorView>(inspector => inspector.IsOpen);
        await player.Pass(0.5);
    }

    /// <summary>
    /// Works from an open inspector and returns once that is closed. The opener is skipped when the
    /// selection is already showing. Without choose, or when it returns null, the first cell is
    /// taken.
    /// </summary>
    internal static async Task ChooseFromTheList(Journey player, string opener, Func<List<CardCell>, CardCell>? choose = null)
    {
        if (!player.Seen<SwapSelection>().Any()) await player.Press(opener);
        await player.Pass(1);
        if (player.CanPress("Show all cards")) await player.Press("Show all cards");
        // Waiting for one cell before collecting them keeps the list given to choose from being
        // empty.
        var first = await player.Find<CardCell>(player.IsOnTop);
        await player.Touch(choose?.Invoke([.. player.Seen<CardCell>().Where(player.IsOnTop)]) ?? first);
        await player.Press("ConfirmSwap");
        await player.Until(() => !player.Seen<CardInspectorView>().Any(), "leave the inspector");
        await player.Pass(0.5);
    }

    /// <summary>
    /// Measures by the journey's own clock, which Skip and Rest move, and not by real time.
    /// </summary>
    static async Task<double> SecondsOf(Journey player, Func<Task> wait)
    {
        var start = player.Now;
        await wait();
        return (player.Now - start).TotalSeconds;
    }

    /// <summary>
    /// Builds a new list at each call, so an eleven kept from before a change stays as it was.
    /// </summary>
    static List<string> Eleven(Journey player) => [.. player.Get<PlayerManager>().GetPlayerSquad()!.Roster.Select(entry => entry.FootballerId!)];

    static IEnumerable<EventData> Told(Journey player, MatchEventType type) => player.Get<ShortMatchService>().GetMatchEvents().Where(moment => moment.Type == type);
}
