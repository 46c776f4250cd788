/*
 * Walks a headless player through the squad onboarding view and checks the messages it publishes,
 * how often its finish callback runs and what it does to the input block. Open signs in, blocks
 * the input, shows the view for one state and hands back two lists that keep filling while the
 * test acts. AssertOneBlockLeft comes once at the end, because it releases the block that Open
 * took.
 */
using Avalonia;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using State = Velmora.Game.Squad.OnBoardingSquadView.State;

namespace Velmora.Tests;

public class SquadOnboardingJourneys
{
    [AvaloniaTheory]
    [InlineData(State.Squad, "en")]
    [InlineData(State.League, "de")]
    public async Task The_fourth_page_is_the_last(State state, string language)
    {
        await using var player = Journey.Start(name: $"Onboarding {state}", language: language);
        var (told, finishes) = await Open(player, state);

        await player.Keys(Key.Left);
        await player.See(player.Get<SquadService>().GetSquadOverall().ToString());
        player.Picture();
        // A swipe of 700 to the left at constant height. Drag leaves the pointer down, so the
        // swipe ends only with Drop.
        await player.Drag(new Point(1100, 1000), new Point(400, 1000));
        await player.Drop();
        // only the squad's own explanation is swiped
        if (state == State.League) await player.Press("Next");
        await player.Keys(Key.Enter);
        player.Picture();
        await player.Press("MoreInfo");
        player.Picture("tooltip");
        await player.Keys(Key.Escape, Key.Right);
        player.Picture();
        // Nothing may have finished yet, so the single finish asserted below must come from the
        // last two presses.
        Assert.Empty(finishes);
        await player.Press("Next", times: 2);

        Assert.Single(finishes);
        // Pages count from zero, so 3 is the fourth page. The comparison also fixes the order and
        // number of messages.
        Assert.Equal([new((int)state, 1, false), new((int)state, 3, true)], told);
        AssertOneBlockLeft(player);
    }

    [AvaloniaTheory]
    [InlineData(State.Trait, "Open the drawer")]
    [InlineData(State.Reserve, "Reserves rest")]
    public async Task One_part_is_explained_on_one_page(State state, string more)
    {
        await using var player = Journey.Start(name: $"Onboarding {state}");
        var (told, finishes) = await Open(player, state);
        player.Picture();

        await player.Press("MoreInfo");
        await player.See(more);
        await player.Press("MoreInfoBack");
        await player.Press("Confirm", times: 2);
        // The view is destroyed before counting, so a second finish or message caused by its
        // teardown would fail the test too.
        await player.While(player.Get<IViewService>().DestroyViewAsync(EViewKey.OnboardingSquad));

        Assert.Single(finishes);
        Assert.Equal([new((int)state, 0, false), new((int)state, 0, true)], told);
        AssertOneBlockLeft(player);
    }

    [AvaloniaFact]
    public async Task Escape_turns_back_and_leaves_from_the_first_page()
    {
        await using var player = Journey.Start();
        var (_, finishes) = await Open(player, State.Squad);

        await player.Keys(Key.Right, Key.Escape);
        Assert.Empty(finishes);
        await player.Keys(Key.Escape);

        Assert.Single(finishes);
        AssertOneBlockLeft(player);
        await player.Pass(1);
        await player.See("Possession");
    }

    /// <summary>Somebody else blocks the input meanwhile, as the tutorial does.</summary>
    static async Task<(List<SendOnBoardingSquadViewData> Told, List<bool> Finishes)> Open(Journey player, State state)
    {
        await player.SignIn();
        await player.OpenSquad();
        // Listening starts before the view is shown, so messages sent while it opens are caught as
        // well.
        var (told, finishes) = (player.Hear<SendOnBoardingSquadViewData>(), new List<bool>());
        player.Get<InputService>().SetInputBlock(true);
        await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.OnboardingSquad, new OnBoardingSquadView.Info(state, () => finishes.Add(true))));
        return (told, finishes);
    }

    /// <summary>
    /// The first assertion fails if the view lifted the block set by Open, the second if the view
    /// left one of its own behind.
    /// </summary>
    static void AssertOneBlockLeft(Journey player)
    {
        var input = player.Get<InputService>();
        Assert.True(input.IsBlocked);
        input.SetInputBlock(false);
        Assert.False(input.IsBlocked);
    }
}
