/*
 * Plays the talent scout's deck by hand, key and button, and checks cards, money and points
 * against what the server stored. Most tests begin with AtTheScout, which signs in, fills the
 * wallet, marks the introduction as seen and enters. From there they pull or press, call Ready
 * before the next step so that input meets a settled deck, and use PassUntil to skip to the kind
 * of card they need. The Line of the session delays, refuses or loses chosen requests, which is
 * how double payments and lost answers are provoked.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public partial class ScoutJourneys
{
    /// <summary>
    /// Name of the purchase request, by which tests count it, slow it down or lose its answer.
    /// </summary>
    const string Purchase = "purchaseTalentScoutRecommendation";
    /// <summary>
    /// LevelFour is a number of supporters, not a level: with 80 of them the scout's button on the
    /// home screen opens.
    /// </summary>
    const int Coins = 50_000, Gems = 900, LevelFour = 80;

    /// <summary>
    /// Start of the drags, a point on the screen that lies on the current card. It depends on the
    /// size and layout of the window.
    /// </summary>
    static readonly Point OnTheCard = new(720, 1100);

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task From_home_a_player_signs_passes_looks_again_and_opens_the_locked_places(string language)
    {
        await using var player = Journey.Start(name: $"Scout-{language}", language: language);
        await player.SignIn();
        await player.Press("TalentScout");
        player.Picture("locked");
        // Pressing the locked button leaves the player at home.
        Assert.Equal(EGameState.MainMenu, player.State);
        await player.Change(club => (club.Supporters, club.Wallet["TALENT_TOKENS"]) = (LevelFour, 10));
        await player.Have(Coins, Gems);
        // The change above was made on the server. The game has to fetch the progression and then
        // work out its unlocked features anew, or the button stays locked.
        await player.While(player.Get<ClubProgressionService>().FetchUserClubProgression());
        player.Get<PlayerManager>().UpdateFeatureUnlock();
        await player.Press("TalentScout");
        for (var page = 0; page < 3; page++)
        {
            await player.Until(() => player.CanPress("Next"), "read the story");
            await player.Pass(3);
            player.Picture($"story{page}");
            await player.Press("Next");
        }
        await Ready(player);
        Assert.True(Scout(player).AlreadySawRecommendation);
        player.Picture("deck", large: true);

        var (card, cards) = (Scout(player).FirstFootballer!, player.Stored.Cards.Count);
        // Too short a pull: 200 lets the card fall back without a request, while the 420 below
        // signs it.
        await Pull(player, 200);
        Assert.Equal(0, player.Line.Count(Purchase));
        await Pull(player, 420);
        await player.See(Terms.Get("TalentScout/Signed"));
        player.Picture("signed");
        await player.Until(() => player.CanPress("CloseNote"), "hear of the points");
        player.Picture("points");
        await player.Press("CloseNote");
        await Ready(player);
        // The first signing costs the card's price in coins, adds one card to the club and brings
        // 25 points.
        Assert.Equal((Coins - card.GetPrice(CurrencyType.COINS), cards + 1, 25), (player.Money.Coins, player.Stored.Cards.Count, Scout(player).RewardTracksPoints));
        Assert.True(player.Sees(Count(2, 5)));

        await PassUntil(player, () => Scout(player).FirstFootballer!.IsTopDrop);
        player.Picture("top");
        await PassUntil(player, () => !Scout(player).HasFootballers);
        player.Picture("empty");
        // With all five cards gone, a sixth place is opened and its card is shown at once, hence 6
        // of 6.
        await player.Press("UpgradeSlot");
        await player.See(Count(6, 6));
        await PassUntil(player, () => !Scout(player).HasFootballers);
        await player.Press("UpgradeSlot");
        await player.See(Count(7, 7));
        // The two places together took the 10 tokens set above and 15 gems.
        Assert.Equal((0, Gems - 15), (player.Stored.Amount("TALENT_TOKENS"), player.Money.Gems));
        await PassUntil(player, () => !Scout(player).HasFootballers);
        player.Picture("done");
        await player.Press("ResetPile");
        // The reset brings back the passed cards but not the signed one: 7 places less 1 signing
        // leave 6.
        await player.See(Count(1, 6));
        await player.Keys(Key.Escape);
        await player.SeeHome();
        await player.Pass(2);
        player.Picture("home");
    }

    [AvaloniaFact]
    public async Task The_card_follows_the_hand_and_two_quick_pulls_buy_one_card()
    {
        await using var player = await AtTheScout(motion: true);
        // Drag leaves the card in the hand until Drop, so the moves that follow continue the same
        // pull.
        await player.Drag(OnTheCard, OnTheCard + new Point(-210, 30));
        player.Picture("left");
        await player.MoveTo(OnTheCard + new Point(20, -330));
        await player.Pass(0.3);
        player.Picture("up");
        await player.MoveTo(OnTheCard + new Point(400, -60));
        await player.Pass(0.3);
        player.Picture("right", large: true);
        // The purchase takes a second, long enough for the next pull and the click on Recruit to
        // fall into it.
        using (player.Line.Slow(1, Purchase))
        {
            await player.Drop();
            await player.Drag(OnTheCard, OnTheCard + new Point(420, 0), seconds: 0.1);
            await player.Drop();
            player.Click(player.Middle(player.Seen<CurrencyAmountButtonComponent>().First(button => button.Name == "Recruit")));
            await player.Film("signing", seconds: 1.5, pictures: 8);
        }
        await Ready(player);
        // One request, 4 of 5 cards left and none rejected: the second pull and the click neither
        // bought nor passed the next card.
        Assert.Equal((1, 4, false), (player.Line.Count(Purchase), Scout(player).PendingCardDrop.Count, Scout(player).HasRejectedCards));
        await player.Press("Skip");
        await player.Film("passing", seconds: 0.7, pictures: 8);
    }

    [AvaloniaFact]
    public async Task Nothing_is_paid_by_arrows_or_by_a_press_that_comes_too_late_for_the_signing()
    {
        await using var player = await AtTheScout();
        var card = Scout(player).FirstFootballer!;
        // Arrows move the choice without acting on the card. This sequence ends on signing, which
        // the Enter below then carries out.
        await player.Keys(Key.Right, Key.Up, Key.Left, Key.Right);
        Assert.Equal(card, Scout(player).FirstFootballer);
        await player.Keys(Key.Enter);
        await player.See(Terms.Get("TalentScout/Signed"));
        // The place is noted while the note is still up, so the click can follow its disappearance
        // without a search in between.
        var refresh = player.Middle(player.Seen<Button>().First(button => button.Name == "Refresh"));
        await player.NoLongerSee(Terms.Get("TalentScout/Signed"));
        player.Click(refresh);
        player.Key(Key.Enter);
        await player.Pass(1);
        // Unchanged gems show that the late click on Refresh bought nothing, and the coins show a
        // single signing.
        Assert.Equal((Coins - card.GetPrice(CurrencyType.COINS), Gems), player.Money);

        await PassUntil(player, () => !Scout(player).FirstFootballer!.IsTopDrop);
        await player.Press("Recruit");
        await player.See(Terms.Get("TalentScout/Signed"));
        // A key with no meaning of its own is enough to dismiss the note.
        await player.Keys(Key.A);
        await player.Pass(0.3);
        Assert.False(player.Sees(Terms.Get("TalentScout/Signed")));
    }

    [AvaloniaFact]
    public async Task Enter_signs_the_card_that_the_player_has_walked_to_and_not_the_next_ones()
    {
        await using var player = await AtTheScout(motion: true);
        // With plenty of tokens even a top drop could be paid outright, so a wrong Enter would
        // show up as a purchase instead of ending at an offer of gems.
        await player.Change(club => club.Wallet["TALENT_TOKENS"] = 900);
        await player.While(player.Get<PlayerManager>().RefreshPlayerWallet(currencyType: CurrencyType.TALENT_TOKENS));
        await player.Keys(Key.Right);
        for (var press = 0; press < 6; press++)
        {
            await player.Keys(Key.Enter);
            await player.Pass(2);
        }
        // Five of the six presses came after the signing and had no effect. The player has to walk
        // to the next card by arrow again, as the keys below do, before Enter signs it.
        Assert.Equal(1, player.Line.Count(Purchase));
        await player.Keys(Key.Right, Key.Enter);
        await player.Until(() => player.Line.Count(Purchase) == 2, "sign the next one by the same keys");
    }

    [AvaloniaTheory]
    [InlineData("Refresh", "refreshTalentScoutRecommendations")]
    [InlineData("Recruit", Purchase)]
    public async Task Who_presses_on_and_on_pays_once(string button, string request)
    {
        await using var player = await AtTheScout();
        await Ready(player);
        // The clicks go to a fixed spot and not to the button, so they also land when it is
        // disabled, covered or replaced. Twenty of them, 0.3 seconds apart, last 6 seconds.
        var place = player.Middle(player.Seen<Button>().First(one => one.Name == button));
        for (var press = 0; press < 20; press++)
        {
            player.Click(place);
            await player.Pass(0.3);
        }
        Assert.Equal(1, player.Line.Count(request));
    }

    [AvaloniaFact]
    public async Task A_top_drop_can_not_go_up_and_gems_stand_in_for_its_tokens()
    {
        await using var player = await AtTheScout();
        // The tab order on an ordinary card, to be compared with the order on the top drop.
        var ways = await CountTabs();
        await PassUntil(player, () => Scout(player).FirstFootballer!.IsTopDrop);
        var top = Scout(player).FirstFootballer!;
        // A pull that would give away another card must leave the top drop where it is, and so
        // must the SendGift button.
        await player.Drag(OnTheCard, OnTheCard + new Point(60, -500), seconds: 0.1);
        await player.Drop();
        await Ready(player);
        await player.Press("SendGift");
        await Ready(player);
        Assert.Equal(top, Scout(player).FirstFootballer);
        // who has learnt his keys on other cards must not throw this one away with them
        Assert.Equal(ways, await CountTabs());
        await player.Keys(Key.Left, Key.Up, Key.Enter);
        await Ready(player);
        Assert.Equal(top, Scout(player).FirstFootballer);

        await player.Press("Recruit");
        await player.Until(() => player.CanPress("Buy"), "be offered gems");
        // Turning down the offered gems must cost nothing and keep the card, so that the purchase
        // can be tried again.
        await player.Keys(Key.Escape);
        await Ready(player);
        Assert.Equal((top, Gems), (Scout(player).FirstFootballer, player.Money.Gems));
        await player.Press("Recruit");
        await player.Press("Buy");
        await player.See("Signed!");
        await Ready(player);
        Assert.Equal(Gems - top.GetPrice(CurrencyType.GEMS), player.Money.Gems);
        Assert.Empty(Books.Differences(player));

        // Tabs from GiftList up to Recruit and returns where the three buttons came in the walk,
        // counted from 0. Walking Skip, SendGift, Recruit gives (0, 1, 2). A button that dropped
        // out of the order would give -1, so the comparison notices that too.
        async Task<(int ToPassing, int ToGiving, int ToSigning)> CountTabs()
        {
            player.Seen<Button>().Single(button => button.Name == "GiftList").Focus(NavigationMethod.Tab);
            List<string?> walked = [];
            while (!walked.Contains("Recruit"))
            {
                await player.Keys(Key.Tab);
                walked.Add(player.Focused?.Name);
            }
            return (walked.IndexOf("Skip"), walked.IndexOf("SendGift"), walked.IndexOf("Recruit"));
        }
    }

    [AvaloniaTheory]
    [InlineData("Recruit", Purchase, "MarketMenu/GeneralError")]
    [InlineData("SendGift", "giftTalentScoutRecommendation", "TalentScout/Error_Gift_Send")]
    [InlineData("Refresh", "refreshTalentScoutRecommendations", "MarketMenu/GeneralError")]
    public async Task After_a_refusal_the_same_card_is_back(string button, string request, string term)
    {
        await using var player = await AtTheScout();
        var card = Scout(player).FirstFootballer;
        player.Line.Refuse(request);
        await player.Press(button);
        await player.See(Terms.Get(term));
        await Ready(player);
        // Same compares the object and not its values: the deck must keep the very card it had,
        // without a new deal in between.
        Assert.Same(card, Scout(player).FirstFootballer);
        Assert.True(player.Sees(Count(1, 5)));
    }

    [AvaloniaFact]
    public async Task A_purchase_whose_answer_is_lost_is_paid_once_and_nothing_of_it_is_lost()
    {
        await using var player = await AtTheScout();
        var card = Scout(player).FirstFootballer!;
        // The server carries out the purchase but the game doesn't hear of it and reports an
        // error.
        using (player.Line.LoseAnswer(Purchase))
        {
            await player.Press("Recruit");
            await player.See(Terms.Get("MarketMenu/GeneralError"));
        }
        await Ready(player);
        await player.Press("Recruit");
        // The second try meets a card that is already sold, so the game takes over the server's
        // deal instead of paying again.
        await player.See(Terms.Get("TalentScout/DealChanged"));
        await Ready(player);
        // One price, 4 cards left and 25 points: the purchase with the lost answer counted in
        // full, and just once.
        Assert.Equal((Coins - card.GetPrice(CurrencyType.COINS), 4, 25), (player.Money.Coins, Scout(player).PendingCardDrop.Count, Scout(player).RewardTracksPoints));
        Assert.Empty(Books.Differences(player));
    }

    [AvaloniaFact]
    public async Task A_player_who_leaves_during_a_slow_purchase_comes_back_to_the_next_card()
    {
        await using var player = await AtTheScout();
        // Six seconds keep the purchase open while the player goes home.
        player.Line.Slow(6, Purchase);
        await player.Press("Recruit");
        await player.Keys(Key.Escape);
        await player.SeeHome();
        await player.While(player.Go(EGameState.TalentScout));
        await Ready(player);
        Assert.True(player.Sees(Count(2, 5)));
        Assert.Empty(Books.Differences(player));
    }

    [AvaloniaFact]
    public async Task A_bought_card_leaves_the_deck_when_its_points_fail_and_they_come_at_the_next_visit_with_their_reward()
    {
        await using var player = await AtTheScout();
        // The signing adds 25 to these 240 points, and on the way to 265 lies a reward. The end
        // date is set three days ahead so that the points are still valid.
        await player.Change(club => (club.Scout.Points, club.Scout.PointsUntil) = (240, player.Now.AddDays(3)));
        // Both ways to the points are blocked, redeeming them and reading the track, while the
        // purchase itself goes through.
        using (player.Line.Refuse("redeemRewardBundle"))
        using (player.Line.Cut("userTalentScoutRewardTrack"))
        {
            await player.Press("Recruit");
            await player.See(Count(2, 5));
            await Ready(player);
        }
        var cards = player.Stored.Cards.Count;
        await player.Keys(Key.Escape);
        await player.SeeHome();
        await player.While(player.Go(EGameState.TalentScout));
        await player.TakePack();
        await Ready(player);
        player.Picture();
        // The cards were counted after the signing, so the 5 more come from the pack that the
        // points brought at this visit.
        Assert.Equal((265, cards + 5), (Scout(player).RewardTracksPoints, player.Stored.Cards.Count));
        Assert.Empty(Books.Differences(player));
    }

    [AvaloniaFact]
    public async Task New_cards_come_for_gems_or_a_video_and_a_video_that_was_not_counted_costs_no_gems()
    {
        await using var player = await AtTheScout();
        await PassUntil(player, () => Scout(player).HasRejectedCards);
        await Renew("Refresh");
        // New cards cost 20 gems, and the card passed before stays among the rejected ones.
        Assert.Equal((Gems - 20, true), (player.Money.Gems, Scout(player).HasRejectedCards));
        // The clip can be watched but the report of it fails. The player is told so, and the gems
        // checked further down stay at the one payment of 20.
        using (player.Line.Cut("videos/watched"))
        {
            await player.Press("RefreshWithAd");
            await player.See(Terms.Get("MarketMenu/Reward_Video_Unavailable"), seconds: 60);
        }
        using (player.Line.Slow(0.8))
        {
            await Renew("RefreshWithAd");
            await Renew("RefreshWithAd");
        }
        // Two counted videos are what is left here; after them the button can't be pressed.
        await player.Until(() => !player.CanPress("RefreshWithAd"), "run out of videos");
        Assert.Equal(Gems - 20, player.Money.Gems);
        await PassUntil(player, () => !Scout(player).HasFootballers);
        await player.Press("ResetPile");
        // The first deal and three renewals, one for gems and two for videos, make 4 x 5 = 20
        // cards. The uncounted video added none.
        await player.See(Count(1, 4 * 5));
        Assert.Equal(4 * 5, Scout(player).PendingCardDrop.DistinctBy(card => card.ID).Count());

        // Compares with the card from before the press, because the answer, and a clip if there is
        // one, takes its time. The second Ready leaves a settled deck for the next step.
        async Task Renew(string button)
        {
            var before = Scout(player).FirstFootballer;
            await Ready(player);
            await player.Press(button);
            await player.Until(() => Scout(player).FirstFootballer != before, "get new cards", seconds: 60);
            await Ready(player);
        }
    }

    [AvaloniaFact]
    public async Task A_deal_that_ends_while_it_is_open_sells_nothing_and_gives_way_to_the_next()
    {
        await using var player = await AtTheScout();
        var end = Scout(player).DropEndTime;
        // Holds back the next deal, so that the ended one stays on the screen and can still be
        // pressed.
        using (player.Line.Hold("talentScoutRecommendations"))
        {
            await player.Skip(end - player.Now.UtcDateTime);
            await player.See("New cards in 0h 0m");
            await player.Press("Recruit");
        }
        await player.See(Terms.Get("TalentScout/DealChanged"));
        await Ready(player);
        Assert.True(player.Sees("New cards in 24h 0m"));
        // No coins are spent, the new deal ends a day after the old one, and the introduction
        // isn't due again.
        Assert.Equal((Coins, end.AddDays(1), true), (player.Money.Coins, Scout(player).DropEndTime, Scout(player).AlreadySawRecommendation));
    }

    [AvaloniaTheory]
    [InlineData("UpgradeSlot")]
    [InlineData("Recruit")]
    public async Task Gems_that_are_offered_for_missing_tokens_stay_when_new_cards_have_come_meanwhile(string button)
    {
        await using var player = await AtTheScout();
        // Each button needs its own state to ask for tokens: Recruit a top drop, UpgradeSlot an
        // empty deck.
        await PassUntil(player, () => button == "Recruit" ? Scout(player).FirstFootballer!.IsTopDrop : !Scout(player).HasFootballers);
        await player.Press(button);
        await player.Until(() => player.CanPress("Buy"), "be offered gems");
        var end = Scout(player).DropEndTime;
        // The deal runs out while the offer of gems is open, so Buy below refers to cards that are
        // gone.
        await player.Skip(end - player.Now.UtcDateTime);
        await player.Until(() => Scout(player).DropEndTime > end, "have new cards");
        await player.Press("Buy");
        await player.See(Terms.Get("TalentScout/DealChanged"));
        await Ready(player);
        // The offer for the old deal is dropped: the gems are untouched and the new deal has its 5
        // cards.
        Assert.Equal((Gems, 5), (player.Money.Gems, Scout(player).PendingCardDrop.Count));
    }

    [AvaloniaFact]
    public async Task Who_stays_sees_the_event_begin_and_the_next_track()
    {
        await using var player = await AtTheScout();
        player.Server!.Switches.Events = true;
        // Asks the server for the event that it sees 21 days ahead and takes its beginning. The
        // switch above has to be on for that.
        var start = player.Server.Get<Velmora.Server.Scout.Scouting>().Event(player.Now.AddDays(21))!.Value.Start;
        await player.Skip(start - player.Now);
        await player.See("World Stage scout");
        // Moves on to the end of the current track while the screen stays open, so the text below
        // must belong to the next one.
        await player.Skip(Scout(player).TrackEnd!.Value - player.Now.UtcDateTime);
        await player.See("13d left");
        player.Picture();
    }

    [AvaloniaFact]
    public async Task New_cards_that_were_paid_as_the_line_broke_are_there_at_the_next_visit()
    {
        await using var player = await AtTheScout();
        var card = Scout(player).FirstFootballer!.ID;
        // The server renews the cards and takes the gems, but the answer is lost and the deal
        // can't be read either. The game can't learn the outcome here and sends the player home.
        using (player.Line.LoseAnswer("refreshTalentScoutRecommendations"))
        using (player.Line.Cut("talentScoutRecommendations"))
        {
            await player.Press("Refresh");
            await player.See(Terms.Get("Popups/ErrorDesc"));
            await player.Keys(Key.Enter);
            await player.SeeHome();
            await player.Pass(5);
        }
        await player.While(player.Go(EGameState.TalentScout));
        await Ready(player);
        Assert.NotEqual(card, Scout(player).FirstFootballer!.ID);
        // Paid once: 20 gems, though the new cards appear at a later visit.
        Assert.Equal(Gems - 20, player.Money.Gems);
    }

    [AvaloniaFact]
    public async Task Gems_open_a_place_for_missing_tokens_and_an_empty_deck_opens_with_its_offers_until_the_tile_has_new_cards()
    {
        await using var player = await AtTheScout();
        await PassUntil(player, () => !Scout(player).HasFootballers);
        await player.Keys(Key.Escape);
        await player.SeeHome();
        await player.While(player.Go(EGameState.TalentScout));
        await player.Press("UpgradeSlot");
        await player.Until(() => player.CanPress("Buy"), "be offered gems");
        player.Picture();
        await player.Press("Buy");
        await player.See(Count(6, 6));
        await Ready(player);
        // One more place is still locked, the seventh that the journey from home also opens.
        Assert.Equal((Gems - 15, 1), (player.Money.Gems, Scout(player).CardLockCount));

        // AtTheScout enters without the home button. The tile comes into play from here on and
        // needs the supporters that unlock it.
        await player.Change(club => club.Supporters = LevelFour);
        await player.While(player.Get<ClubProgressionService>().FetchUserClubProgression());
        await player.Keys(Key.Escape);
        await player.SeeHome();
        var news = (await player.Find<HomeTalentScoutWidget>()).FindControl<Border>("News")!;
        // The player has already seen this deal, so the tile has nothing new to announce until the
        // deal runs out.
        Assert.False(news.IsVisible);
        await player.Skip(Scout(player).DropEndTime - player.Now.UtcDateTime);
        await player.Until(() => news.IsVisible, "hear of new cards");
        // A new deal starts over with five cards and nothing rejected, although a sixth place had
        // been opened in the last one.
        Assert.Equal((5, false), (Scout(player).PendingCardDrop.Count, Scout(player).HasRejectedCards));
    }

    [AvaloniaTheory]
    [InlineData("shop", EGameState.Shop)]
    [InlineData("talent-scout", EGameState.TalentScout)]
    public async Task An_announcement_at_the_door_leads_where_its_button_says(string page, EGameState state)
    {
        var news = new PopupData
        {
            UniqueID = "news",
            Context = ["TalentScout"],
            StartDate = new DateTime(2025, 1, 1, 0, 0, 0, DateTimeKind.Utc),
            TitleText = [new("en", "Fresh faces")],
            CTA = [new($"tessaroll://{page}", [new("en", "Take me there")])],
        };
        // The announcement has to be in the server's configuration before the session starts, so
        // it is put there in the prepare step.
        await using var player = Journey.Start(prepare: server =>
            server.Switches.Configuration["Messaging"] = Newtonsoft.Json.JsonConvert.SerializeObject(new PopupDataRemoteConfig { PopupData = [news] }));
        await player.SignIn();
        KnowTheScout(player);
        // Not awaited yet: the way in is held up by the announcement, and its button has to be
        // pressed first.
        var entry = player.Go(EGameState.TalentScout);
        await player.Press("Take me there");
        await player.While(entry);
        // Each destination is known by a button of its own, Home in the shop and Recruit at the
        // scout.
        await player.Until(() => player.CanPress(state == EGameState.Shop ? "Home" : "Recruit"), "go on");
        Assert.Equal(state, player.State);
    }

    [AvaloniaFact]
    public async Task A_scout_who_was_away_at_the_start_turns_the_player_back_and_comes_later()
    {
        await using var player = Journey.Start();
        // The refusal covers the sign-in, so the game starts without a deal and both the direct
        // way in and the tile stay closed.
        using (player.Line.Refuse("talentScoutRecommendations"))
        {
            await player.SignIn();
            await player.While(player.Go(EGameState.TalentScout));
            await player.See(Terms.Get("TalentScout/FeatureUnavailable"));
            await player.SeeHome();
            Assert.False(player.CanPress("TalentScout"));
        }
        // The tile opens within 30 seconds of the scout's return, without any action by the
        // player.
        await player.Until(() => player.CanPress("TalentScout"), "see the tile", seconds: 30);
    }

    [AvaloniaFact]
    public async Task An_event_that_begins_while_the_game_runs_is_shown_soon()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Until(() => Scout(player).IsInitialized, "have a deal");
        player.Server!.Switches.Events = true;
        var start = player.Server.Get<Velmora.Server.Scout.Scouting>().Event(player.Now.AddDays(21))!.Value.Start;
        await player.Skip(start - player.Now - TimeSpan.FromSeconds(60));
        // Fetches the deal one minute before the event, so the game starts from a state without
        // it. Listening begins after this, which keeps earlier changes out of the list.
        await player.While(Scout(player).RenewDeal());
        List<bool?> heard = [];
        Scout(player).OnEnventStatusChanged += status => heard.Add(status?.IsActive);

        // One minute is left until the event; the other 260 seconds give the game time to notice
        // it by itself.
        await player.Rest(320);
        // Exactly one message, with an active event. A repeated one, or a null status, would add
        // an entry and fail.
        Assert.Equal([true], heard);
        KnowTheScout(player);
        await player.While(player.Go(EGameState.TalentScout));
        await Ready(player);
        await player.See("World Stage scout");
        player.Picture();
    }

    static TalentScoutService Scout(Journey player) => player.Get<TalentScoutService>();

    static string Count(int card, int cards) => Terms.Get("TalentScout/CardCount", ("PARAM_VALUE", card), ("AMOUNT_VALUE", cards));

    /// <summary>
    /// Returns a session that stands at a settled deck with 50,000 coins and 900 gems. The session
    /// is named after the calling test unless a name is given. The caller disposes it.
    /// </summary>
    static async Task<Journey> AtTheScout(bool motion = false, string language = "en", [System.Runtime.CompilerServices.CallerMemberName] string name = "")
    {
        var player = Journey.Start(name: name, motion: motion, language: language);
        await player.SignIn();
        await player.Have(Coins, Gems);
        // Must come before the entry, which would otherwise begin with the story pages.
        KnowTheScout(player);
        await player.While(player.Go(EGameState.TalentScout));
        await Ready(player);
        await player.Pass(1);
        return player;
    }

    /// <summary>
    /// Writes the two preferences that mark the scout's introduction and that of its rewards as
    /// seen.
    /// </summary>
    static void KnowTheScout(Journey player)
    {
        player.Get<PreferenceStore>().Set(nameof(EOnBoarding.TalentScout), 0);
        player.Get<PreferenceStore>().Set(TalentScoutService.REWARD_ON_BOARDING_PLAYER_PREFS, 0);
    }

    /// <summary>Waits until the deck takes input, and sees that it shows the card that would be bought.</summary>
    static async Task Ready(Journey player)
    {
        // Gives a step just taken a moment to start, so that the deck isn't judged by the card
        // that is about to leave.
        await player.Pass(0.2);
        // An empty deck has no card to wait for, and tests that pass the last card end here.
        if (!Scout(player).HasFootballers) return;
        // Being the current card isn't enough: a note or popup above it would take the input.
        var deck = await player.Find<SwipableCard>(card => card.IsCurrentCard && player.IsOnTop(card));
        Assert.Equal(Scout(player).FirstFootballer!.FullName, deck.FindControl<CardHolderComponent>("Front")!.Card!.CardData!.CardName);
    }

    /// <summary>
    /// Pulls the card from its resting place and lets go. Far enough to the right signs it, and far
    /// enough up, with a negative down, gives it away.
    /// </summary>
    static async Task Pull(Journey player, double across, double down = 0)
    {
        await player.Drag(OnTheCard, OnTheCard + new Point(across, down));
        await player.Drop();
    }

    /// <summary>
    /// Checks the condition before the first press, so a deck that already fits loses no card.
    /// </summary>
    static async Task PassUntil(Journey player, Func<bool> condition)
    {
        for (var passed = 0; !condition(); passed++)
        {
            // Ends a search that can't succeed: after eleven passes the twelfth round fails the
            // test instead of running on.
            Assert.InRange(passed, 0, 10);
            await Ready(player);
            await player.Press("Skip");
        }
        await Ready(player);
    }
}
