/*
 * Journeys around the traits of a team: how a new one is revealed on the squad screen, what the
 * drawers tell about it, and whether the client can name each one. A swap that brings a trait
 * starts a reveal sequence that blocks the input until the last trait has landed; the tests follow
 * it through IsRevealing, the TraitRevealStarted events and InputService. What the traits drawer
 * makes the top bar show is read from the UpdateTopBarStats events.
 * InspectWhomAThirdStarWouldReplace sets the stage for the two reveals that begin with a quick
 * swap.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public class TraitJourneys
{
    /// <summary>
    /// Trait ids, the same in the stored club and in the client.
    /// </summary>
    const int StarPower = 11, HighWall = 6;

    [AvaloniaFact]
    public async Task A_third_star_reveals_a_trait_while_nothing_can_be_pressed()
    {
        await using var player = Journey.Start(motion: true);
        var reveal = await InspectWhomAThirdStarWouldReplace(player);
        // Listens only from here on, so that a reveal for the first eleven isn't counted.
        var starts = player.Hear<TraitRevealStarted>();

        await player.Press("QuickSwap");
        await player.Until(() => reveal.IsRevealing, "see the cards light up");
        await player.Pass(0.5);
        player.Picture("cards");
        Assert.False(player.CanPress("Play"));
        await player.See(Terms.Get("Traits/Descriptions/StarPower"));
        await player.Film("trait", 3, pictures: 4);
        await player.Until(() => !reveal.IsRevealing, "see the last trait land");

        Assert.Single(starts);
        Assert.True(player.CanPress("Play"));
        Assert.False(player.Get<InputService>().IsBlocked);
        // The trait has to be known on both sides: stored by the server and among the client's
        // discoveries.
        Assert.Contains(StarPower, player.Stored.Traits.Keys);
        Assert.Contains(StarPower, player.Get<PlayerManager>().DiscoveredTraits.Select(trait => trait.Id));
    }

    [AvaloniaFact]
    public async Task Who_looks_at_the_next_card_at_once_sees_his_new_trait_when_he_is_back()
    {
        await using var player = Journey.Start();
        await InspectWhomAThirdStarWouldReplace(player);
        var starts = player.Hear<TraitRevealStarted>();
        // With the squad's answer held back, the player is already at another card when the new
        // trait becomes known. The hold is ended by hand further down, so that the answer arrives
        // under the open inspector.
        var slow = player.Line.Hold("getSquad");

        await player.Press("QuickSwap");
        await player.LeaveInspector();
        await player.InspectOnPitch("card4");
        slow.Dispose();
        await player.Pass(1);
        // No reveal may start behind the inspector; it has to wait until Escape has closed it.
        Assert.Empty(starts);
        await player.Keys(Key.Escape);

        await player.See(Terms.Get("Traits/Descriptions/StarPower"));
        Assert.Contains(StarPower, player.Get<PlayerManager>().DiscoveredTraits.Select(trait => trait.Id));
    }

    [AvaloniaFact]
    public async Task A_reveal_passes_over_an_unknown_trait_and_frees_the_input_when_its_screen_goes()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.OpenSquad();
        var reveal = await player.Find<SquadViewTraitRevealSequenceController>();
        player.ExpectError("Unable to find trait config with id 999");
        // The unknown trait comes first, so the sequence has to get past it to reach the other
        // two.
        List<Trait> traits = [new() { Id = 999 }, new() { Id = HighWall }, new() { Id = StarPower }];

        reveal.StartSequence(traits, []);
        // The caller's list is emptied right after the start, and the sequence still has to show
        // what it was given.
        traits.Clear();
        await player.See("A line that moves as one");
        await player.See(Terms.Get("Traits/Descriptions/StarPower"));
        await player.While(player.Go(EGameState.MainMenu));

        // The screen goes while the input may still be blocked by the reveal. If the block stayed,
        // nothing could be pressed at home.
        await player.Until(() => !player.Get<InputService>().IsBlocked, "get the input back", seconds: 1);
    }

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task The_drawer_tells_what_a_trait_is_worth_and_takes_that_back_when_it_closes(string language)
    {
        await using var player = Journey.Start(name: $"Drawer {language}", language: language);
        await player.SignInWithKnownEleven(stored =>
        {
            // Both traits are discovered beforehand so that they can be chosen, and each card is
            // tired so that the bar's last numbers fall below the team's own.
            stored.Traits[StarPower] = stored.Traits[HighWall] = player.Now;
            stored.Cards.ForEach(card => card.Stamina = 60);
        });
        await player.OpenSquad();
        await player.Until(() => player.CanPress("TraitsButton"), "be free");
        var team = player.Get<SquadService>().GetSquadTeamStats();
        await player.Press("TraitsButton");
        var drawer = await player.Find<SquadViewTraitsPanel>();
        await player.Pass(0.5);
        // Listens only once the drawer is open, so the first two events belong to the first
        // choice.
        var shown = player.Hear<UpdateTopBarStats>();

        await Choose(HighWall);
        // A choice shows the team first without the trait and then with it: a defence of 80 would
        // be sent as 76 and then as 80, the latter marked as a change.
        Assert.Equal([(team.TeamDef - 4, false), (team.TeamDef, true)], shown.Select(one => (one.Stats.TeamDef, one.IsChange)));
        await player.See("+4");
        player.Picture("active");

        await player.Press("DrawerHandle");
        Assert.Empty(player.Seen<PitchCard>());
        await Choose(StarPower);
        await player.See("+5");
        // The second choice replaces the first, so the +4 of the other trait must not linger
        // beside the +5.
        Assert.False(shown[^1].IsAffectingStat || player.Read().Contains("+4"));
        player.Picture("expanded");

        await player.Keys(Key.Escape);
        await player.Until(() => !drawer.IsVisible, "see the drawer go");
        Assert.Equal(11, player.Seen<PitchCard>().Count());
        // Closing ends with two events: the last but one gives back the plain team stats with no
        // change marked, and the last lowers them again for tired legs.
        Assert.Equal((team.TeamAtk, team.TeamDef, false), (shown[^2].Stats.TeamAtk, shown[^2].Stats.TeamDef, shown[^2].IsChange));
        // and tired legs are told beside it again
        await player.See($"{player.SquadView.GetUserSquad()!.TeamStaminaEffects!.Def}");
        Assert.True(shown[^1].Stats.TeamDef < team.TeamDef);

        // The element may lie outside the scrolled view, where a touch would miss it; the pause
        // lets it come to rest first.
        async Task Choose(int trait)
        {
            var element = await player.Find<SquadViewTraitElement>(one => one.TraitConfig.Id == trait);
            element.BringIntoView();
            await player.Pass(0.3);
            await player.Touch(element);
        }
    }

    [AvaloniaTheory]
    [InlineData(true, "en")]
    [InlineData(false, "de")]
    public async Task A_league_drawer_counts_injured_reserves_and_shows_only_the_fit(bool isTrait, string language)
    {
        await using var player = Journey.Start(name: $"League drawer {isTrait}", language: language);
        // The injury began an hour ago and lasts two more, so it holds for the whole test.
        await player.SignInWithKnownEleven(stored => stored.Card("good").Injury = new(player.Now.AddHours(-1), player.Now.AddHours(2)));
        await player.OpenSquad();
        // Built and put among the squad screen's drawers by hand, so that it can be opened with
        // chosen arguments.
        var drawer = player.Get<ISceneObjectInstantiator>().Instantiate<SquadViewExpendableLeaguePanel>();
        (await player.Find<Panel>(panel => panel.Name == "Drawers")).Children.Add(drawer);
        player.Get<SquadService>().TryGetTraitConfig(StarPower, out var trait);

        await player.While(drawer.Init(player.Get<PlayerManager>().GetFootballerReserve(excludeActiveSquad: true), 2, 1, isTrait, isTrait ? 2 : -1, isTrait ? trait : null, "FR"));
        drawer.Open();
        await player.Pass(0.5);
        player.Picture();

        // Three reserves are counted but only the two fit ones get a card. The ids are sorted
        // first, so the drawer's own order plays no part.
        Assert.Equal(["best", "striker"], drawer.Cards.Select(card => card.FootballerData!.FootballerId).Order());
        Assert.Equal("3", drawer.FindControl<TextBlock>("InCollectionCount")!.Text);
        Assert.Equal(isTrait, player.Sees("2x"));
    }

    [AvaloniaFact]
    public async Task Every_trait_of_the_server_can_be_shown()
    {
        await using var player = Journey.Start();
        await player.SignIn();

        // Assert.All passes on an empty cache, so it must be certain first that there is something
        // to check.
        Assert.NotEmpty(player.Get<PlayerManager>().TacticalTraitsCache);
        Assert.All(player.Get<PlayerManager>().TacticalTraitsCache, trait =>
        {
            Assert.True(player.Get<SquadService>().TryGetTraitConfig(trait.Key, out var config));
            Assert.Equal($"Traits/Titles/{trait.Value.Name}", config.NameLocTerm);
        });
    }

    /// <summary>
    /// Gives two cards the strongest CB and ST, which leaves the eleven one star short, and
    /// inspects the card whose quick swap brings the third. Waiting for the first eleven's reveal
    /// to end keeps it apart from the one under test.
    /// </summary>
    static async Task<SquadViewTraitRevealSequenceController> InspectWhomAThirdStarWouldReplace(Journey player)
    {
        await player.SignInWithKnownEleven(stored =>
        {
            foreach (var (index, area) in new[] { (2, "CB"), (9, "ST") })
                stored.Cards[index] = stored.Cards[index] with { Footballer = KnownEleven.Footballers.Where(one => one.Area == area).MaxBy(one => one.Overall)!.Id };
        });
        await player.OpenSquad();
        var reveal = await player.Find<SquadViewTraitRevealSequenceController>();
        await player.Until(() => !reveal.IsRevealing, "see the traits of the first eleven");
        await player.InspectOnPitch("weak");
        return reveal;
    }
}
