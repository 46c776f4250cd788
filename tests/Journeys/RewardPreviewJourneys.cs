/*
 * Checks how rewards look before and while they are claimed. Tables of kinds are run through the
 * GetRewardPreview overloads of RewardsService, and the results are compared with the popup or
 * with expected headlines. Other tests drive the view that lists a reward's contents, the track
 * steps with their states and colours, and a pack request that is answered after the player has
 * moved on. The track test builds its steps by hand on a panel from ShowTrack, which borrows the
 * rewards popup as a place to stand.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Media;
using Avalonia.Media.Imaging;
using static Velmora.Game.Rewards.ClubProgressionRewardUI;

namespace Velmora.Tests;

/// <summary>Rewards before they are won: their previews, the popups that tell of them, and the steps of a track.</summary>
public class RewardPreviewJourneys
{
    [AvaloniaFact]
    public async Task Each_kind_has_the_same_name_and_picture_in_its_preview_and_in_the_popup()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var rewards = player.Get<RewardsService>();
        (string Kind, string Name, string Picture, bool IsInPopup)[] table =
        [
            ("COINS", "Coins", "pile:Coins:1", true),
            ("GEMS", "Gems", "pile:Gems:1", true),
            ("CLUB_SUPPORTERS", "Supporters", "pile:Supporters:1", true),
            ("EVENT_TOKENS", "Event tokens", "pile:EventTokens:1", true),
            ("TALENT_TOKENS", "Talent tokens", "pile:TalentTokens:1", true),
            ("STAMINA_REFILL_BOOSTER", "Fresh legs", "currency:Stamina", true),
            ("INJURY_HEAL_BOOSTER", "Physio", "currency:InjuryKit", true),
            ("WORLD_STAGE_CURRENCY", "Stage tokens", "pile:StageTokens:1", true),
            ("WEEKLY_GOAL_POINTS", "Weekly points", "icon:Target", false),
            ("VLCOINS", "Coins", "pile:Coins:1", false),
            ("LEAGUE_UNLOCK", "LEAGUE_UNLOCK", "icon:Trophy", false),
            ("LEAGUE_TIER_UNLOCK", "New tier", "icon:ChevronTripleUp", false),
            ("LEAGUE_STAT_BOOSTS", "League boost", "icon:ArrowUpBoldCircle", false),
        ];

        // Kinds marked false have a preview but no place in the popup. They are claimed with
        // Showing.Nothing, because no "Continue" would ever come for them.
        foreach (var (kind, name, picture, isInPopup) in table)
        {
            var preview = rewards.GetRewardPreview(kind, 2, inHighDefinition: true);
            Assert.Equal((name, 2), (preview.RewardType, preview.Amount));
            // Only the beginning is compared, so the sprite's name may go on after it.
            Assert.StartsWith(picture, preview.Sprite!.Name);
            // The picture arrives some time after the preview. It has to be there before the popup
            // is compared, or the check for the same image would have nothing to hold on to.
            if (isInPopup) await player.Until(() => preview.Sprite.Image is Bitmap, "have the picture drawn");

            var claim = rewards.ClaimReward(await player.Win("TIER_PROGRESSION", "1", (kind, 2)), isInPopup ? Showing.Popup : Showing.Nothing);
            if (isInPopup)
            {
                var entry = await player.Find<RewardPreviewElement>();
                Assert.Equal(["+ 2", name], Journey.TextsIn(entry));
                // The same object, not merely an equal picture: preview and popup have to share
                // one image.
                Assert.Same(preview.Sprite.Image, entry.FindControl<Image>("Picture")!.Source);
                await player.Press("Continue");
            }
            // A kind without a place in the popup is claimed too, but leaves the list empty, as
            // WEEKLY_GOAL_POINTS does.
            Assert.Equal(isInPopup ? 1 : 0, (await player.While(claim)).RewardData!.List.Count);
        }
    }

    [AvaloniaFact]
    public async Task Each_source_puts_its_own_kind_first()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var rewards = player.Get<RewardsService>();
        // as a bundle, a tier, a club level, a list and a task
        (string Kinds, string Headlines)[] table =
        [
            ("COINS GEMS WORLD_STAGE_CURRENCY", "Stage tokens|Gems|Gems|Stage tokens|Gems"),
            ("GEMS CARD_PACK LEAGUE_UNLOCK", "Gold five|Gold five|LEAGUE_UNLOCK|LEAGUE_UNLOCK|Gold five"),
            ("CLUB_SUPPORTERS TALENT_TOKENS", "Talent tokens|Supporters|Supporters|Supporters|Supporters"),
            ("TALENT_TOKENS INJURY_HEAL_BOOSTER", "Talent tokens||Physio|Physio|Physio"),
            ("TALENT_TOKENS", "Talent tokens||none|Talent tokens|Talent tokens"),
            ("LEAGUE_TIER_UNLOCK", "||none|none|none"),
        ];

        // The sources rank kinds differently. For GEMS CARD_PACK LEAGUE_UNLOCK, the bundle, the
        // tier and the task put the pack first, while the club level and the list put the unlock
        // first.
        foreach (var (kinds, headlines) in table)
        {
            // A pack's value is its name; the other kinds get the number 5 as text.
            var won = kinds.Split(' ').Select(kind => (Kind: kind, Value: kind == "CARD_PACK" ? "gold_five" : "5")).ToList();
            var bundle = await player.Win("MATCH_REWARDS", "m", [.. won.Select(one => (one.Kind, (object)one.Value))]);
            // The list and the task below use these same entries, so a difference between their
            // headlines comes from the source alone.
            var entries = rewards.GetPendingRewardBundle(bundle)!.Rewards.ConvertAll(pending => pending.Reward);
            RewardPreview?[] previews =
            [
                rewards.GetRewardPreview(bundle),
                rewards.GetRewardPreview(new DivisionTier { Rewards = [.. won.Select(one => new DivisionReward(one.Kind, one.Value))] }),
                rewards.GetRewardPreview(new ClubLevel { Rewards = [.. won.Select(one => new ClubProgressionReward { Kind = one.Kind, Value = one.Value })] }),
                rewards.GetRewardPreview(entries),
                rewards.GetRewardPreview(new RewardTrackTask { Rewards = entries }),
            ];
            // An empty column stands for a preview without a headline, while "none" stands for no
            // preview at all. The tier gives the first for TALENT_TOKENS and the club level the
            // second.
            Assert.Equal(headlines, string.Join('|', previews.Select(preview => preview?.RewardType ?? "none")));
        }
    }

    [AvaloniaTheory]
    [InlineData("en", "+2,500 Coins")]
    [InlineData("de", " Münzen")]
    public async Task The_preview_lists_what_is_in_a_reward_and_leaves_the_closing_to_its_opener(string language, string coins)
    {
        await using var player = Journey.Start(language: language);
        await player.SignIn();
        var asked = 0;
        // Six entries, of which kind 77 is unknown and must be left out. The coins carry a pack's
        // name that must not turn them into a pack.
        RewardsPreviewView.RewardData[] inside =
        [
            new(DDRewardKind.CARD_PACK, 1, "league_italy"), new(DDRewardKind.COINS, 2500, "gold_five"), new(DDRewardKind.WEEKLY_GOAL_POINTS, 10),
            new((DDRewardKind)77, 1), new(DDRewardKind.INJURY_HEAL_BOOSTER, 2), new(DDRewardKind.VLCOINS, 40),
        ];
        // Announced before the view opens, since the unknown kind is reported while the list is
        // being built.
        player.ExpectError("reward kind 77");

        await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.RewardsPreviewView, new RewardsPreviewView.RewardsPreviewViewInfo(inside, () => asked++)));
        await player.See(coins);
        await player.See(Terms.Get("MarketMenu/Packs/league_italy"));
        player.Picture();
        await player.Keys(Key.Escape);

        // Escape calls the opener's callback once, and the five known previews are still there:
        // the view does not close itself.
        Assert.Equal((1, 5), (asked, player.Seen<RewardPreviewElement>().Count()));
    }

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_step_of_a_track_is_claimed_from_its_picture_and_keeps_nothing_of_its_last_use(string language)
    {
        await using var player = Journey.Start(language: language, motion: true);
        await player.SignIn();
        var rewards = player.Get<RewardsService>();
        var track = await ShowTrack(player);
        List<Point> claims = [];
        // One step for each state. The third is filled to 0.999 to show that a level counts as
        // reached only at a full 1, which the visibility of LevelFill confirms.
        var steps = new[] { Add("COINS", 500, State.Claimed, 1), Add("league_spain", 1, State.Claimable, 1), Add("GEMS", 50, State.LockedAndPopped, 0.999), Add("EVENT_TOKENS", 30, State.Locked, 0) };
        await player.Pass(1);
        player.Picture();
        Assert.Equal([true, true, false, false], steps.Select(step => step.FindControl<Control>("LevelFill")!.IsVisible));

        await player.Press("Claim");
        // The claim action receives the middle of the prize on the screen, the point from which a
        // reward can fly.
        Assert.Equal(player.Middle(steps[1].FindControl<Control>("Prize")!), claims.Single());
        steps[1].SetState(State.Claimed, animate: true);
        await player.Pass(1);
        // Two checkmarks: the first step was claimed from the start, the second has just become
        // so.
        Assert.Equal((2, false), (player.Seen<CollectedRewardCheckmark>().Count(), player.CanPress("Claim")));

        // Taken before the override, as the look that the step must return to.
        var plain = LookOf(steps[1]);
        steps[1].OverrideColorAndIcon(Colors.Crimson, rewards.GetSpriteForCategory("EVENT_TOKENS")!.Image, true, true, Colors.White);
        steps[1].SetState(State.Claimable, animate: true);
        steps[3].Initialize(new() { DisplayedLevel = 4, Value = "France", UnlockableLeagueCountryCode = "FR", ClubSupporters = 1200 }, "FR");
        await player.Pass(1);
        player.Picture("painted");
        // None of the four parts may still have its old value; otherwise the return to plain below
        // would prove nothing for that part.
        Assert.DoesNotContain(LookOf(steps[1]), plain.Contains);
        // Initialize with empty data and a full bar has to wipe out the override, so that a step
        // used again shows no colours or icon of its last use.
        steps[1].Initialize(new());
        steps[1].InitializeProgressBar(1);
        Assert.Equal(plain, LookOf(steps[1]));

        ClubProgressionRewardUI Add(string kind, int amount, State state, double fill)
        {
            var step = player.Get<ISceneObjectInstantiator>().Instantiate<ClubProgressionRewardUI>();
            var preview = rewards.GetRewardPreview(kind, amount, inHighDefinition: true);
            // Read before the insert, so the first step is not "right" and the following ones
            // alternate.
            step.Classes.Set("right", track.Children.Count % 2 == 1);
            // Each new step goes on top. The count read after this is its level, so the third gets
            // level 3 and 900 supporters.
            track.Children.Insert(0, step);
            step.Initialize(new()
            {
                DisplayedLevel = track.Children.Count,
                ClubSupporters = 300 * track.Children.Count,
                Value = $"{amount} {preview.RewardType}",
                RewardSprite = preview.Sprite,
                RewardCardPackStickerSprite = preview.CardPackSticker,
                ClaimLevelRewardsAction = claims.Add,
            });
            step.SetState(state, animate: false);
            step.InitializeProgressBar(fill);
            return step;
        }

        // The four values that the override is meant to change, always in the same order so that
        // two looks can be compared as lists.
        static object?[] LookOf(Control step) =>
        [
            step.FindControl<Border>("ProgressFill")!.Background, step.FindControl<Border>("Frame")!.BorderBrush,
            step.FindControl<TextBlock>("Level")!.Foreground, step.FindControl<Amount>("Supporters")!.Icon,
        ];
    }

    [AvaloniaTheory]
    [InlineData("Swaps", "SwapsRewardVisual.Pack", 0)]
    [InlineData("PartnerEvent", "LeaderboardEventUserPosition.Reward", 0)]
    [InlineData("DailyDrills", "WeeklyChallengeMilestoneElement.Milestone", 3)]
    public async Task What_is_in_a_pack_is_not_told_over_the_screen_that_the_player_has_gone_on_to(string place, string kind, int index)
    {
        // These places are open only with their switches on, which have to be set before the
        // player signs in.
        await using var player = Journey.Start(prepare: server => server.Switches.Drills = server.Switches.PartnerEvent = server.Switches.Events = true);
        await player.SignInWithAll();
        await player.Open(place);
        // Holds the answer about the pack's contents, so that the player can leave before it
        // comes. It is released by hand in the middle of the test, not at its end.
        var held = player.Line.Hold("getPackFromName");
        // Targets are found by the end of their kind. Index 3 picks the fourth milestone of the
        // drills.
        await player.Touch(Target.All(player).Where(one => one.Kind.EndsWith(kind)).ElementAt(index).Control);
        await player.Until(() => player.Line.Count("getPackFromName") > 0, "ask for the pack");

        await player.While(player.Go(EGameState.Collection));
        // Released only once the other screen is reached. The late answer must then open no popup
        // over it.
        held.Dispose();
        await player.Pass(2);

        Assert.Empty(player.Seen<SquadBuildingDailyDealPopup>());
    }

    /// <summary>An empty track, in a view that lies above home.</summary>
    static async Task<StackPanel> ShowTrack(Journey player)
    {
        var track = new StackPanel { Margin = new(48, 240) };
        // The popup is opened without any reward, only for its layer above home, and its content
        // is then replaced by the track.
        var view = await player.While(player.Get<IViewService>().ShowViewAsync<RewardsPopupView>(EViewKey.RewardsView));
        view!.Content = new Panel { Background = CardLook.Find<IBrush>("Night"), Children = { track } };
        return track;
    }
}
