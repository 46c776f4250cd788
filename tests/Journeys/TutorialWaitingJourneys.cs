/*
 * Checks the script actions that hold a step until something has happened, such as a purchase, an
 * upgrade, a reward or a button's appearance. AtHome signs a player in and waits until the home
 * screen is ready, with a script of one step around the actions under test. Begin prompts that
 * step, Deeds publishes the events it may be waiting for, and Step tells how it stands.
 */
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

/// <summary>The actions that hold a step until the player or the game has done something.</summary>
public class TutorialWaitingJourneys
{
    /// <summary>
    /// The keys are the names of the script's actions, so one name both writes the script and finds
    /// its event. CompleteSub ignores the flag because its event carries no outcome.
    /// </summary>
    static readonly Dictionary<string, Action<Bus, bool>> Deeds = new()
    {
        ["WaitForCardPackBought"] = (bus, success) => bus.Publish(new FtueCardPackBoughtEvent(success)),
        ["WaitForTierUpgrade"] = (bus, success) => bus.Publish(new FtueTierUpgradeEvent(success)),
        ["WaitForCardUpgraded"] = (bus, success) => bus.Publish(new CardUpgradedEvent(success)),
        ["WaitForStaminaRefilled"] = (bus, success) => bus.Publish(new StaminaRefilledEvent(success)),
        ["CompleteSub"] = (bus, _) => bus.Publish(new SquadSubbingCompletedEvent([])),
    };

    /// <summary>
    /// Home must be ready before the step is prompted, so the pupil first follows whatever the game
    /// still wants from a new player.
    /// </summary>
    static async Task<Journey> AtHome(string name, string actions, Action<Server.GameServer>? prepare = null)
    {
        var player = Journey.Start(name: name, prepare: prepare, script: $"""
            <FtueAsset><SeasonEndTrigger CheckIfFtueIsCompleted="false"><FtueComponent Guid="1" Name="Wait">{actions}</FtueComponent></SeasonEndTrigger></FtueAsset>
            """);
        await player.SignIn();
        await player.Find<HomeView>();
        await new Pupil().Follow(player, () => player.Seen<HomeView>().Any(home => home.ReadyToPlay));
        return player;
    }

    static Task Begin(Journey player)
    {
        player.Get<Bus>().Publish(new SeasonEndFtuePromptEvent());
        return player.Pass(0.5);
    }

    /// <summary>
    /// Read as a pair, (true, false) is a step that waits, (false, true) one that is finished, and
    /// (false, false) one that was let go and may come again.
    /// </summary>
    static (bool IsRunning, bool IsDone) Step(Journey player) => (player.Get<DynamicFtueService>().IsActive, player.Get<FtueMarkers>().IsStored(new(1)));

    [AvaloniaTheory]
    [InlineData("WaitForCardPackBought", false)]
    [InlineData("WaitForTierUpgrade", false)]
    [InlineData("WaitForCardUpgraded", true)]
    [InlineData("WaitForStaminaRefilled", true)]
    [InlineData("CompleteSub", true)]
    public async Task A_deed_counts_only_while_it_is_awaited_and_a_failed_purchase_or_climb_can_be_tried_again(string kind, bool failureCounts)
    {
        await using var player = await AtHome(kind, $"<{kind} />");
        // This deed comes before the step has begun and must not be remembered, so the step still
        // waits after Begin.
        Deeds[kind](player.Get<Bus>(), true);
        await Begin(player);
        Assert.Equal((true, false), Step(player));

        // A failed purchase or climb ends the step without a marker, while for the other kinds the
        // event alone is enough.
        Deeds[kind](player.Get<Bus>(), false);
        await player.Pass(0.5);
        Assert.Equal((false, failureCounts), Step(player));
        Assert.Equal(kind == "WaitForTierUpgrade", player.Sees(Terms.Get("MarketMenu/GeneralError")));

        // Where the failure already counted, the step has its marker and isn't started again, so
        // the final check holds for both groups.
        await Begin(player);
        Deeds[kind](player.Get<Bus>(), true);
        await player.Pass(0.5);
        Assert.Equal((false, true), Step(player));
    }

    [AvaloniaFact]
    public async Task A_deed_that_is_done_at_the_press_is_heard()
    {
        await using var player = Journey.Start(script: Rehearsal.Of($"{Rehearsal.Presses("LeaguePlay")}<WaitForTierUpgrade />"));
        await player.SignInAtTier(0);
        await player.OpenLeagueSquad();
        // The event is published inside the click itself, the very press that the script awaits
        // before WaitForTierUpgrade. The step has to hear it although that action is only next in
        // line.
        player.Seen<SquadLeaguePlayButton>().Single().Click += (_, _) => player.Get<Bus>().Publish(new FtueTierUpgradeEvent(Success: true));
        await player.Begin();
        await player.FollowHand();
        await player.SeeStepEnd();
    }

    [AvaloniaFact]
    public async Task A_deed_is_no_longer_awaited_on_another_screen()
    {
        await using var player = await AtHome("Deed abandoned", "<WaitForCardUpgraded />");
        await Begin(player);
        await player.Press("Shop");
        await player.Until(() => Step(player) == (false, false), "be let go");
    }

    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_reward_has_three_seconds_to_appear_and_then_the_screen_for_itself(bool comes)
    {
        await using var player = await AtHome($"Reward awaited {comes}", """<WaitForRewardOverlayClosed BlockInput="true" /><WaitForDuration WaitDuration="0.1" />""");
        var bundle = await player.Win("SHOP_REWARDS", "bronze_five", ("CARD_PACK", "bronze_five"));
        await Begin(player);
        Assert.False(player.CanPress("Shop"));
        // The claim runs detached because the test has to go on while the reward's overlay is
        // open.
        if (comes) Detached.Run(() => player.Get<RewardsService>().ClaimReward(bundle));
        // Five seconds are more than the three allowed. Without a reward the step is finished by
        // now, and with one it still waits until the pack is taken.
        await player.Pass(5);
        Assert.Equal((comes, !comes), Step(player));
        if (comes) await player.TakePack();
        await player.Until(() => Step(player) == (false, true) && player.CanPress("Shop"), "go on");
    }

    [AvaloniaFact]
    public async Task The_streak_is_shown_and_awaited()
    {
        await using var player = await AtHome("Streak awaited", "<WaitForDailyRewardsFlow />", server => server.Switches.Streak = true);
        // A day has to pass first, so that a daily reward is due when the step asks for it.
        await player.Skip(TimeSpan.FromDays(1));
        await Begin(player);
        await player.Find<DailyRewardsPopup>();
        Assert.Equal((true, false), Step(player));
        await new Pupil().Follow(player, () => Step(player).IsDone);
    }

    [AvaloniaFact]
    public async Task A_step_whose_target_never_comes_is_passed_by_after_three_tries()
    {
        // The target isn't on the home screen. Each time the step gives up it must release the
        // blocked input, and after the third try it gets its marker so that it can't hold the
        // player up again.
        await using var player = await AtHome("Target never comes", """<WaitForButtonClicked Guid="2" Target="TierClimb" BlockInput="true" />""");
        for (var tries = 1; tries <= 3; tries++)
        {
            await Begin(player);
            await player.Until(() => !Step(player).IsRunning && player.CanPress("Shop"), "be let go", seconds: 15);
            Assert.Equal(tries == 3, Step(player).IsDone);
        }
    }
}
