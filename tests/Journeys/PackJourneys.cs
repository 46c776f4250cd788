/*
 * Opens card packs through the game's own screens and checks what the player sees, what he is
 * given and what the server keeps. The tests start a Journey, sign in and claim a reward, and most
 * then alternate between Waits, which lasts until the opening sequence is paused, and a touch on
 * the pack. A claim is started without an await so that the test can play the screens meanwhile,
 * and is awaited afterwards where its end matters. With motion on, the length and order of the
 * animations are tested too.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.VisualTree;

namespace Velmora.Tests;

public class PackJourneys
{
    /// <summary>
    /// One spot serves both for opening the pack and for going on from a card that is shown.
    /// </summary>
    static readonly Point Pack = new(720, 1200);

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_new_player_tears_his_welcome_pack_open_and_sees_the_best_card_last(string language)
    {
        await using var player = Journey.Start(language: language, motion: true, prepare: server => server.Switches.WelcomePack = true);
        await player.SignIn();
        // Counted after the sign-in and before the pack is opened, so that the five new cards can
        // be told from those the guest already had.
        var before = player.Get<PlayerManager>().UserFootballers.Count;
        await player.See("+ 5");
        await player.Film("popup", 0.8, 2);
        await player.Press("Continue");
        await player.Film("arrival", 0.8, 3);
        await Waits(player);
        await player.See(Terms.Get("Rewards/TearOpen"));

        // Drag leaves the pointer down. This pull is 400 wide and must tear about half of the
        // foil; the move to 1040 makes it 780, and only then does Drop let go.
        await player.Drag(new Point(260, 830), new Point(660, 820));
        player.Picture("pulled");
        Assert.InRange(player.Seen<FoilPack>().Single().Torn, 0.45, 0.55);
        await player.MoveTo(new Point(1040, 800), 0.2);
        await player.Drop();
        await player.Film("torn", 1.0, 5);

        List<int> ratings = [];
        for (var card = 0; card < 5; card++)
        {
            await Waits(player);
            await player.See(Terms.Get("Common/PressToGoOn"));
            // The card on show is the one in the default pose. Single also fails when two cards
            // stand there at once or none does.
            ratings.Add(player.Seen<CardRevealComponent>().Single(one => one.Pose == new CardPose(default)).CardData.OverallRating);
            if (card is 0 or 4) player.Picture("card");
            await player.Touch(Pack);
        }
        await player.Find<PackOpeningSummaryView>();
        await player.Pass(1);
        player.Picture("summary", large: true);
        await player.Press("Close");

        // The ratings were gathered in the order of showing and must already be ascending. Equal
        // neighbours are allowed: 70, 70, 74 passes, 74, 70 does not.
        Assert.Equal(ratings.Order(), ratings);
        await player.Until(() => player.Seen<HomeView>().Single().ReadyToPlay, "be home");
        Assert.Equal(before + 5, player.Get<PlayerManager>().UserFootballers.Count);
        // The stored bundle has to be gone after the claim, not just hidden by the screen.
        Assert.DoesNotContain(player.Stored.Bundles, bundle => bundle.Kind == "FTUE_COMPLETION");
    }

    /// <summary>
    /// The rarer the card, the longer its reveal is filmed: from 1.2 seconds for a common one to
    /// 7.6 for a legendary one.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("Common", 1.2, 3)]
    [InlineData("Limited", 2.4, 4)]
    [InlineData("Rare", 4.2, 7)]
    [InlineData("Legendary", 7.6, 14)]
    public async Task Light_tells_the_rarity_before_the_face_shows(string rarity, double seconds, int pictures)
    {
        await using var player = Journey.Start(motion: true, name: $"Reveal-{rarity}");
        await player.SignIn();
        var pack = $"card_pack_{rarity.ToLowerInvariant()}";
        // no pack is sure to hold just a common card
        var claim = rarity == "Common" ? player.Get<RewardsService>().ClaimShopRewards(Cards(player, 1), "bronze_five")
            : player.Get<RewardsService>().ClaimReward(await player.Win("SHOP_REWARDS", pack, ("CARD_PACK", pack)), Showing.Bought);
        await Waits(player);
        await player.Touch(Pack);
        await player.Pass(1.2);
        var card = player.Seen<CardRevealComponent>().Single();
        var glow = 0.0;
        // Runs at each frame while filming. Once the back is hidden the old value is kept, so glow
        // ends as the ember's opacity in the last frame before the face shows: 0 for a common
        // card, 1 for the others.
        using (player.Frames.OnAnimate(() => glow = card.FindControl<Control>("Back")!.IsVisible ? card.FindControl<Control>("Ember")!.Opacity : glow))
            await player.Film("reveal", seconds, pictures);
        Assert.Equal(rarity == "Common" ? 0 : 1, glow);

        await Waits(player);
        Assert.Contains(rarity, player.Read());
        await player.Touch(Pack);
        await player.Find<PackOpeningSummaryView>();
        await player.Pass(1);
        player.Picture("summary");
        await player.Press("Close");
        Assert.True((await player.While(claim)).Success);
    }

    [AvaloniaFact]
    public async Task A_press_hurries_even_a_legendary_card_and_never_passes_it_unseen()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        // The claim is dropped on purpose, because the test ends at the card and never reaches the
        // summary.
        _ = player.Get<RewardsService>().ClaimReward(await player.Win("SHOP_REWARDS", "", ("CARD_PACK", "card_pack_legendary")), Showing.Bought);
        var sequence = await player.Find<PackOpeningSequence>();
        var start = player.Frames.GameTime;

        // arrival, tear, unpacking, reveal
        for (var press = 0; press < 4; press++)
        {
            await player.Pass(0.15);
            player.Key(Key.Space);
        }
        await player.Pass(0.15);

        Assert.Contains("Legendary", player.Read());
        // The last press has finished the reveal but must not also have gone on, so the sequence
        // stands paused at the readable card.
        Assert.True(sequence.IsPaused);
        // Five waits of 0.15 seconds make 0.75, which leaves a quarter of a second for everything
        // else.
        Assert.InRange(player.Frames.GameTime - start, 0, 1);
        player.Picture();
    }

    [AvaloniaTheory]
    [InlineData(3, false)]
    [InlineData(7, true)]
    public async Task The_cards_of_other_packs_come_by_themselves_and_many_can_be_skipped_from_the_third_on(int count, bool canSkip)
    {
        await using var player = Journey.Start(motion: true, name: $"Pack-of-{count}");
        await player.SignIn();
        var skips = 0;
        player.Get<Bus>().Subscribe<SkipRewardAnimationEvent>(_ => skips++);
        var claim = player.Get<RewardsService>().ClaimShopRewards(Cards(player, count), "league_france");
        await Waits(player);
        player.Picture("pack");
        await player.Touch(Pack);

        // Waits for whichever comes first. Three cards run through to the summary without an offer
        // to see all; seven stop the wait at the offer.
        await player.Until(() => player.Sees("Press to see all") || player.Seen<PackOpeningSummaryView>().Any(), "see the cards");
        Assert.Equal(canSkip, player.Sees("Press to see all"));
        if (canSkip)
        {
            // The offer belongs to the third card, so exactly two earlier ones must already lie
            // aside at less than half size.
            Assert.Equal(2, player.Seen<CardRevealComponent>().Count(card => card.Pose.Size < 0.5));
            player.Picture("third");
            await player.Touch(Pack);
            // The short limit proves that the touch skipped the remaining cards, and that they did
            // not just run out by themselves.
            await player.Until(() => player.Seen<PackOpeningSummaryView>().Any(), "see all cards", seconds: 0.2);
        }
        await player.Pass(1);
        player.Picture("summary");
        Assert.Equal(count, player.Seen<PackOpeningSummaryView>().Single().GetVisualDescendants().OfType<Card2DComponent>().Count());
        await player.Press("Close");
        await player.While(claim);
        // Neither the touch that opens the pack nor the one that shows all cards may publish the
        // skip event here.
        Assert.Equal(0, skips);
    }

    [AvaloniaFact]
    public async Task A_number_of_cards_without_a_sequence_goes_straight_to_the_summary()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // Announced before the claim, because it is the claim that raises this error.
        player.ExpectError("for card count: 12");

        var claim = player.Get<RewardsService>().ClaimShopRewards(Cards(player, 12), "gold_five");

        await player.See("Cards: 12");
        player.Picture();
        await player.Press("Close");
        await player.While(claim);
    }

    [AvaloniaFact]
    public async Task In_the_tutorial_a_hand_points_the_star_is_noted_and_the_guide_is_told()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // Set after the sign-in and before the claim, so that the opening runs as it does in the
        // tutorial.
        player.Get<PlayerManager>().GetUserDetails()!.FtueCompleted = false;
        List<string> told = [];
        Hear<OpenedPack>();
        Hear<StartedRewardAnimationEvent>();
        Hear<SkipRewardAnimationEvent>();
        Hear<FtueCardPackOpeningEvent>();
        Hear<StartFtueCollectionSetEvent>();
        var cards = Cards(player, 1);
        var claim = player.Get<RewardsService>().ClaimShopRewards(cards, "womens_single_gems");

        // There are two pauses, one at the closed pack and one at its only card. At each the hand
        // must be missing after 2.5 seconds and present after 3.1.
        for (var pause = 0; pause < 2; pause++)
        {
            await Waits(player);
            await player.Pass(2.5);
            Assert.Empty(player.Seen<CardPackOpeningFTUEHandController>());
            await player.Pass(0.6);
            Assert.Single(player.Seen<CardPackOpeningFTUEHandController>());
            player.Picture();
            await player.Touch(Pack);
        }
        await player.Press("Close");
        await player.While(claim);

        // Comparing the whole text checks order and number alike: the skip event has to come
        // twice, at its two places.
        Assert.Equal("OpenedPack StartedRewardAnimationEvent SkipRewardAnimationEvent FtueCardPackOpeningEvent SkipRewardAnimationEvent StartFtueCollectionSetEvent", string.Join(' ', told));
        Assert.Equal(cards[0].CardName, player.Get<PreferenceStore>().GetText("STAR_CHOSEN_NAME"));
        Assert.Equal($"{cards[0].PrimaryPitchArea}", player.Get<PreferenceStore>().GetText("STAR_CHOSEN_AREA_TYPE"));

        // All subscriptions write to the same list, so it holds the names in the order in which
        // the events were heard.
        void Hear<T>() => player.Get<Bus>().Subscribe<T>(_ => told.Add(typeof(T).Name));
    }

    [AvaloniaFact]
    public async Task The_pack_comes_again_at_the_next_start_when_the_game_is_closed_in_the_middle()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        int before;
        // Both journeys use the same folder. The block disposes of the first one before the second
        // starts, which plays the closing of the game.
        await using (var player = Journey.Start(folder, prepare: server => server.Switches.WelcomePack = true))
        {
            await player.SignIn();
            before = player.Get<PlayerManager>().UserFootballers.Count;
            await player.Press("Open");
            await Waits(player);
            await player.Touch(Pack);
            // Here the game is closed at the first card, after the tear but before the summary.
            await player.See(Terms.Get("Common/PressToGoOn"));
        }

        await using (var again = Journey.Start(folder))
        {
            await again.TakePack();
            await again.Find<HomeView>(home => home.ReadyToPlay);
            // Five more and not ten: the interrupted opening and the repeated one give the pack
            // once.
            Assert.Equal(before + 5, again.Get<PlayerManager>().UserFootballers.Count);
            Assert.Empty(again.Seen<RewardsPopupView>());
        }
        Directory.Delete(folder, recursive: true);
    }

    [AvaloniaFact]
    public async Task A_change_of_screen_ends_the_opening_and_the_claim()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        // Two packs in one reward, so that a whole pack is still unopened when the screens are
        // taken away.
        var claim = player.Get<RewardsService>().ClaimReward(await player.Win("DUELO_XEVENT", "1", ("CARD_PACK", "gold_five"), ("CARD_PACK", "keepers_two")), Showing.Bought);
        await Waits(player);
        await player.Touch(Pack);

        await player.While(player.Get<IViewService>().DestroySideViewsAsync());

        Assert.True((await player.While(claim)).Success);
        Assert.Empty(player.Seen<RewardsPopupView>());
        // The player's list may catch up with the stored cards a little later than the claim ends,
        // so this is waited for.
        await player.Until(() => player.Get<PlayerManager>().UserFootballers.Count == player.Stored.Cards.Count, "have the cards of both packs");
    }

    [AvaloniaFact]
    public async Task What_was_given_arrives_also_when_the_popup_is_taken_away_before_the_pack_is_opened()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        _ = player.Get<RewardsService>().ClaimReward(await player.Win("DUELO_XEVENT", "1", ("CARD_PACK", "gold_five"), ("COINS", 70)));
        await player.See("+ 5");

        await player.While(player.Get<IViewService>().DestroyViewAsync(EViewKey.RewardsView));

        // The 70 coins on top of 1,000, as the screen writes them.
        await player.See("1,070");
        await player.Until(() => player.Get<PlayerManager>().UserFootballers.Count == player.Stored.Cards.Count, "have the cards");
    }

    /// <summary>
    /// Find goes on looking until the condition holds, so a touch after this meets a sequence that
    /// is ready for it.
    /// </summary>
    static Task Waits(Journey player) => player.Find<PackOpeningSequence>(sequence => sequence.IsPaused);

    /// <summary>
    /// Takes cards the player already owns, from the start of his list. Take gives fewer without an
    /// error when he owns fewer than count.
    /// </summary>
    static List<CardData> Cards(Journey player, int count) => [.. player.Get<PlayerManager>().UserFootballers.Take(count).Select(owned => owned.CardData)];
}
