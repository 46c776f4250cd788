using Avalonia;
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public class RewardJourneys
{
    /// <summary>
    /// Line matches requests by this name. The hand-made answer in the failure test has a property
    /// of the same name, and one track test writes it out, so the three must change together.
    /// </summary>
    const string Claim = "redeemRewardBundle";

    /// <summary>
    /// Single demands that the popup previews just one thing, and touching that preview starts the
    /// opening. After the close both the popup and the code dialog's question are checked, so
    /// neither a leftover popup nor a missing return to the dialog goes unnoticed.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("NEWSIGNING", 1, "Limited signing")]
    [InlineData("FIVEASIDE", 5, "Bronze five")]
    public async Task A_code_gives_a_pack_and_then_asks_for_another_code(string code, int cards, string pack)
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // Counted before the code is sent, so that the last check measures growth alone: FIVEASIDE
        // must end at this number plus 5.
        var before = player.Get<PlayerManager>().UserFootballers.Count;
        await player.OpenSettings();
        await player.Press("Redeem");
        await player.Write("Code", code);
        await player.Keys(Key.Enter);

        await player.See(pack);
        await player.Pass(1);
        player.Picture();
        await player.Touch(player.Seen<RewardPreviewElement>().Single());
        await player.Find<PackOpeningSequence>();
        await player.OpenPack();
        await player.See($"Cards: {cards}");
        await player.Press("Close");

        await player.See("Code accepted");
        Assert.Empty(player.Seen<RewardsPopupView>());
        Assert.Equal(before + cards, player.Get<PlayerManager>().UserFootballers.Count);
    }

    [AvaloniaFact]
    public async Task A_bundle_with_two_packs_shows_one_after_the_other_and_is_reported_once()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var rewards = player.Get<RewardsService>();
        // Both listeners are in place before the claim, because Hear catches only what is
        // published after it subscribes.
        var (claims, packs) = (Hear<RewardClaimedAnalyticEvent>(player), Hear<CardPackclaimedAnalyticEvent>(player));
        // The packs stand first and last with the currencies between them. That makes the order
        // visible: both packs must come before the popup with the coins.
        var id = await player.Win("REWARD_TRACK_TASK", "7", ("CARD_PACK", "league_spain"), ("COINS", 5000), ("GEMS", 50), ("TALENT_TOKENS", 12), ("CARD_PACK", "keepers_two"));

        var claim = rewards.ClaimReward(id, report: new(Level: 3));
        await player.See("Spain pack");
        player.Picture(large: true);
        // This id belongs to no bundle. Its refusal has to come while the first claim still shows
        // a pack, so it may not queue behind that claim.
        Assert.Equal("Reward not available", (await rewards.ClaimReward("other")).Message);
        await player.TakePack();
        await player.See("Safe hands");
        // With the second pack on the screen, neither may hold: the coins are not shown yet and
        // the claim is still running.
        Assert.False(player.Sees("+ 5,000") || claim.IsCompleted);
        await player.TakePack();

        // One result for each entry of the bundle: two packs and three currencies.
        Assert.Equal(5, (await player.While(claim)).Bundles!.Count);
        // Single fails on a second report. Level 3 arrives as the text "3", and the progression
        // level stays null because the claim was given none.
        Assert.Equal(("REWARD_TRACK_TASK", "3", null), claims.Select(one => (one.Source, one.RewardLevel, one.CurrentProgressionLevel)).Single());
        // Although two packs were opened, one pack event is expected, and it carries the name of
        // the first.
        Assert.Equal(("league_spain", id), packs.Select(one => (one.PackName, one.RewardId)).Single());
        // 1,000 coins at the start and 5,000 from the bundle.
        await player.See("6,000");
    }

    [AvaloniaFact]
    public async Task A_pack_that_waits_for_its_turn_while_leftovers_are_shown_opens_once()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SeeHome();
        var (rewards, cards) = (player.Get<RewardsService>(), player.Get<PlayerManager>().UserFootballers);
        // A set, because the same opening is seen at many polls and may count only once.
        HashSet<PackOpeningSequencePlayer> openings = [];
        // All three start before any is awaited, so two purchases and the leftovers compete for
        // the screen.
        var all = Task.WhenAll(Buy(0), rewards.ShowUnseen(UnseenRewards.Place.Home), Buy(1));
        // The condition does work of its own at each poll: it collects the openings that are
        // visible and presses Enter to move on whatever is shown. It ends when all three tasks
        // have completed.
        await player.Until(() =>
        {
            openings.UnionWith(player.Seen<PackOpeningSequencePlayer>());
            player.Key(Key.Enter);
            return all.IsCompleted;
        }, "see all");
        // One opening for each Buy. A third would mean that the waiting pack had also been taken
        // for a leftover.
        Assert.Equal(2, openings.Count);

        Task Buy(int card) => rewards.ClaimShopRewards([cards[card].CardData], "bronze_five");
    }

    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task That_boosters_have_no_room_takes_nothing_from_before_the_players_eyes(bool isCoinsFirst)
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // With 99 in the wallet, a bundle of two more leads to the BoosterCapReachedPopup instead
        // of the usual one.
        await player.Change(stored => stored.Wallet["STAMINA_REFILL_BOOSTER"] = 99);
        var rewards = player.Get<RewardsService>();
        var coins = await player.Win("TIER_PROGRESSION", "7", ("COINS", 100));
        var boosters = await player.Win("TIER_PROGRESSION", "8", ("STAMINA_REFILL_BOOSTER", 2));

        var first = rewards.ClaimReward(isCoinsFirst ? coins : boosters);
        // Whichever popup comes first must be open before the second claim starts; otherwise the
        // order under test would be left to chance.
        await player.Until(() => player.Seen<VelmoraBaseView>().Any(view => view is { IsOpen: true } and (RewardsPopupView or BoosterCapReachedPopup)), "see the first");
        var second = rewards.ClaimReward(isCoinsFirst ? boosters : coins);
        await player.Pass(2);
        // Only the first popup may be there, even though the second claim has had time to come
        // through. For coins first the pair is (true, false).
        Assert.Equal((isCoinsFirst, !isCoinsFirst), (player.Seen<RewardsPopupView>().Any(), player.Seen<BoosterCapReachedPopup>().Any()));
        // The coins popup closes with "Continue" and the booster one with "Close", so the presses
        // follow the order of the claims. The second press can succeed only if the second popup
        // appears after the first has gone.
        await player.Press(isCoinsFirst ? "Continue" : "Close");
        await player.Press(isCoinsFirst ? "Close" : "Continue");
        await player.While(Task.WhenAll(first, second));
    }

    [AvaloniaFact]
    public async Task A_full_bag_that_is_counted_slowly_holds_no_other_reward_up()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Change(stored => stored.Wallet["STAMINA_REFILL_BOOSTER"] = 99);
        var rewards = player.Get<RewardsService>();
        var boosters = await player.Win("TIER_PROGRESSION", "7", ("STAMINA_REFILL_BOOSTER", 2));
        var coins = await player.Win("TIER_PROGRESSION", "8", ("COINS", 100));
        // With the wallet request held, the booster claim cannot learn how full the bag is. The
        // coins claimed after it must get their popup all the same, inside this block.
        using (player.Line.Hold("userWallets"))
        {
            Detached.Run(() => rewards.ClaimReward(boosters));
            await player.Pass(1);
            Detached.Run(() => rewards.ClaimReward(coins));
            await player.Find<RewardsPopupView>();
        }
        // The hold has ended, so the count can come in. The coins popup is closed first, and the
        // booster popup must then still turn up.
        await player.Press("Continue");
        await player.Find<BoosterCapReachedPopup>();
    }

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task The_popup_has_room_for_every_kind_at_once(string language)
    {
        await using var player = Journey.Start(language: language, motion: true);
        await player.SignIn();
        // An empty wallet leaves room for the boosters, which would otherwise risk the cap popup
        // in place of this one.
        await player.Change(stored => stored.Wallet.Clear());
        string[] kinds = ["COINS", "GEMS", "CLUB_SUPPORTERS", "EVENT_TOKENS", "TALENT_TOKENS", "STAMINA_REFILL_BOOSTER", "INJURY_HEAL_BOOSTER", "WORLD_STAGE_CURRENCY"];
        // The claim is not awaited, because it stays open as long as its popup does and the test
        // ends with the popup on the screen.
        _ = player.Get<RewardsService>().ClaimReward(await player.Win("DUELO_XEVENT", "1", [.. kinds.Select(kind => (kind, (object)2)), ("CARD_PACK", "gold_five")]));
        await player.See("+ 5");

        player.Key(Key.Enter);
        await player.Pass(1);

        // Eight kinds from the array and the card pack.
        Assert.Equal(9, player.Seen<RewardPreviewElement>().Count());
        player.Picture();
    }

    [AvaloniaFact]
    public async Task Currency_flies_from_where_it_was_claimed_and_a_second_press_sends_nothing()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        var rewards = player.Get<RewardsService>();
        var flights = Hear<UpdateCurrencyLocally>(player);
        var id = await player.Win("MATCH_REWARDS", "m", ("CLUB_SUPPORTERS", 50), ("COINS", 20), ("WORLD_STAGE_CURRENCY", 7));
        var landed = 0;
        // Held to the end of the test, so the client cannot learn from a fresh list that the
        // bundle is gone. It has to remember the claim by itself.
        using var slowList = player.Line.Hold("pendingRewardBundles");

        // The callback counts landings; the point is where the flights begin.
        var claim = rewards.ClaimReward(id, Showing.FlyFrom(new Point(720, 1500), () => landed++));
        // Asked while the first claim is under way. Its result must equal the one given afterwards
        // for the same match, which is checked below.
        var meanwhile = await player.While(rewards.ClaimReward(id));
        var result = await player.While(claim);
        var again = await rewards.ClaimMatchRewards("m");

        Assert.Equal(again, meanwhile);
        // The first claim succeeded, the later one was told that it came too late, and the server
        // was asked once in all.
        Assert.Equal((true, "Reward already claimed", 1), (result.Success, again.Message, player.Line.Count(Claim)));
        // Three things were won but two fly. The supporters send no flight, so two landings are
        // expected below, and their 50 are looked for in the club progression instead.
        Assert.Equal([(CurrencyType.COINS, 20), (CurrencyType.WORLD_STAGE_CURRENCY, 7)], flights.Select(flight => (flight.CurrencyType, flight.Amount)));
        await player.Film("flight", 1.5, 3);
        Assert.Empty(player.Seen<RewardsPopupView>());
        await player.Rest(4);
        Assert.Equal(2, landed);
        await player.See("1,020");
        Assert.Equal(50, player.Get<ClubProgressionService>().UserClubProgression!.SupportersCount);
    }

    [AvaloniaFact]
    public async Task A_claim_that_fails_says_so_and_the_bundle_waits_on()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var rewards = player.Get<RewardsService>();
        var id = await player.Win("TIER_PROGRESSION", "7", ("COINS", 100));
        // Four ways to fail: a refusal, a dead line, an answer without the claim's field, and an
        // empty list that comes with an error. They are functions so that each trouble begins only
        // inside its own round.
        Func<IDisposable>[] troubles =
        [
            () => player.Line.Refuse(Claim),
            () => player.Line.Cut(Claim),
            () => player.Line.Answer(Claim, new { data = new { user = new { } } }),
            () => player.Line.Answer(Claim, new { data = new { user = new { redeemRewardBundle = Array.Empty<object>() } }, errors = new[] { new { message = Line.Refusal } } }),
        ];

        foreach (var trouble in troubles)
        {
            using (trouble())
            {
                var result = await player.While(rewards.ClaimReward(id));
                // The result hands the bundle back, so the caller still knows what can be claimed
                // again.
                Assert.Equal((false, "Backend error", id), (result.Success, result.Message, result.PendingRewardBundle?.Id));
            }
            await player.See(Terms.Get("MarketMenu/GeneralError"));
            Assert.False(rewards.IsRewardClaimed(id));
            // Without this pause the message of one round could still be on the screen and satisfy
            // the check of the next.
            await player.Rest(5);
        }

        // Claimed by tier this time: Id 7 has to lead to the bundle won as TIER_PROGRESSION "7".
        // The total of 1,100 then proves that none of the four failed rounds paid.
        var claim = rewards.ClaimReward(new DivisionTier { Id = 7 });
        await player.Press("Continue");
        await player.While(claim);
        await player.See("1,100");
    }

    [AvaloniaTheory]
    [InlineData(1, true)]
    [InlineData(99, false)]
    public async Task When_answers_are_lost_the_reward_is_given_once_and_arrives(int lost, bool isShown)
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var before = player.Stored.Cards.Count;
        var id = await player.Win("TIER_PROGRESSION", "7", ("COINS", 100), ("CARD_PACK", "keepers_two"));
        // The server does its work and only the answer is lost. With 1 lost, asking again succeeds
        // and the pack is shown; with 99 the claim reports failure.
        using var trouble = player.Line.LoseAnswer(Claim, lost);

        var claim = player.Get<RewardsService>().ClaimReward(id);
        if (isShown) await player.TakePack();

        Assert.Equal(isShown, (await player.While(claim)).Success);
        await player.See("1,100");
        // The client must catch up in both cases, even when the claim failed. keepers_two holds
        // two cards.
        await player.Until(() => player.Get<PlayerManager>().UserFootballers.Count == before + 2, "get the cards");
        // The server's own books show that repeated requests paid once: two cards and 1,000 + 100
        // coins.
        Assert.Equal((before + 2, 1100), (player.Stored.Cards.Count, player.Stored.Amount("COINS")));
    }

    /// <summary>A home that stays open asks for nothing by itself.</summary>
    [AvaloniaTheory]
    [InlineData("CARD_PACK", "card_pack_legendary", "userFootballers")]
    [InlineData("COINS", "300", "userWallets")]
    public async Task What_was_won_is_known_once_the_line_is_back(string kind, string value, string lost)
    {
        await using var player = Journey.Start(name: $"Won {kind} offline");
        await player.SignIn();
        await player.SeeHome();
        var bundle = await player.Win("MATCH_REWARDS", "match", (kind, value));
        // The claim itself goes through. What is cut is the list that would tell the client of its
        // new cards or coins.
        using (player.Line.Cut(lost))
        {
            var claim = player.Get<RewardsService>().ClaimReward(bundle);
            await (kind == "COINS" ? player.Press("Continue") : player.TakePack());
            await player.While(claim);
            await player.Pass(3);
            // A message about the dead line may come once. After it is dismissed, a second one
            // must not follow while the line is still cut.
            if (player.CanPress("OK")) await player.Press("OK");
            await player.Pass(5);
            Assert.False(player.CanPress("OK"), "He was told already.");
            // Proves that the client really is behind, without which the wait below would pass for
            // no reason.
            Assert.NotEmpty(Books.Differences(player));
        }
        await player.Until(() => Books.Differences(player).Count == 0, "know what is his", seconds: 15);
    }

    [AvaloniaFact]
    public async Task A_code_whose_answer_is_lost_has_paid_when_the_player_is_home_again()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SeeHome();
        // Counted on the server's side, since the client is about to miss the news.
        var cards = player.Stored.Cards.Count;
        await player.OpenSettings();
        await player.Press("Redeem");
        await player.Write("Code", "FIVEASIDE");
        // The code is used up and paid, but the player reads that the server doesn't answer.
        // Nothing tells him more until he returns home, where the client has to find the five
        // cards by itself.
        using (player.Line.LoseAnswer("redeemCode"))
        {
            await player.Keys(Key.Enter);
            await player.See("server doesn't answer");
        }
        await player.Press("Close");
        await player.Press("Back");
        await player.Until(() => Books.Differences(player).Count == 0, "know what is his", seconds: 15);
        Assert.Equal(cards + 5, player.Get<PlayerManager>().UserFootballers.Count);
    }

    [AvaloniaFact]
    public async Task A_match_pays_although_its_result_does_not_come()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.OpenSettings();
        await player.Win("MATCH_REWARDS", "a", ("COINS", 110));
        // The match result stays held until the test ends, so the coins that show at home cannot
        // have waited for it.
        using var line = player.Line.Hold("shortMatch(");
        await player.Press("Back");
        await player.See("+ 110", seconds: 10);
    }

    [AvaloniaFact]
    public async Task What_an_ended_track_still_owed_is_known_in_the_shop_and_told_at_home()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.OpenSettings();
        // Two steps of one track, worth 20 and 60, which are to be told as one sum of 80.
        foreach (var step in new[] { 20, 60 }) await player.Win("REWARD_TRACK_TASK", $"loose/track/{step}", ("COINS", step));
        // Slow answers leave time to walk off to the shop while the first claim is still under
        // way.
        using var line = player.Line.Slow(1, "redeemRewardBundle");
        await player.Press("Back");
        await player.Until(() => player.Line.Count("redeemRewardBundle") == 1, "be about to get the first");
        await player.While(player.Go(EGameState.Shop));
        // 1,000 + 20 + 60 must be known in the shop, before anything has been shown to the player.
        // The popup waits for home.
        await player.Until(() => player.Money.Coins == 1080 && Books.Differences(player).Count == 0, "know what is his", seconds: 10);

        await player.While(player.Go(EGameState.MainMenu));
        await player.See("+ 80");
    }

    [AvaloniaFact]
    public async Task Home_shows_each_thing_that_was_left_behind_and_leaves_other_rewards_waiting()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.OpenSettings();
        // The bundles are won in another order than they are shown: this pack comes first here,
        // yet it is expected after both matches.
        await player.Win("SHOP_REWARDS", "keepers_two", ("CARD_PACK", "keepers_two"));
        await player.Win("MATCH_REWARDS", "a", ("COINS", 110));
        // A tier is claimed by the player himself, so home must leave this one alone.
        var tier = await player.Win("TIER_PROGRESSION", "7", ("COINS", 5));
        await player.Win("MATCH_REWARDS", "b", ("COINS", 220), ("CLUB_SUPPORTERS", 6));
        await player.Win("REWARD_TRACK_TASK", "loose/track/20", ("COINS", 30));
        await player.Win("REWARD_TRACK_TASK", "loose/track/60", ("COINS", 40), ("GEMS", 9));

        await player.Press("Back");
        // Each match gets its own popup, unlike the steps of a track.
        foreach (var amount in new[] { "+ 110", "+ 220" })
        {
            await player.See(amount);
            await player.See("Match reward");
            await player.Pass(1);
            player.Picture();
            Assert.True(player.Sees(amount));
            await player.Press("Continue");
        }
        await player.See("Safe hands");
        await player.TakePack();
        // the steps of a track come together
        await player.See("+ 70");
        // The coins of both steps are added up, 30 + 40, and the 9 gems stand in the same popup.
        await player.See("+ 9");
        await player.Press("Continue");

        await player.Find<HomeView>(home => home.ReadyToPlay);
        Assert.Empty(player.Seen<RewardsPopupView>());
        Assert.Contains(player.Stored.Bundles, bundle => bundle.Id == tier);
        // Whatever else was won has been claimed. The check before it is needed, since this one
        // would also pass with no bundles left.
        Assert.All(player.Stored.Bundles, bundle => Assert.Equal("TIER_PROGRESSION", bundle.Kind));
    }

    /// <summary>Until all cards of a pack have been turned over, it comes again.</summary>
    [AvaloniaTheory]
    [InlineData("at the popup", true)]
    [InlineData("at all cards", false)]
    public async Task Who_closes_the_game_before_a_pack_is_open_sees_it_at_the_next_start(string moment, bool comesAgain)
    {
        // Both starts share this folder, which is how the second one can know of a pack the first
        // left unopened.
        var folder = Directory.CreateTempSubdirectory("velmora-");
        // Leaving this block disposes the journey, which plays the part of closing the game.
        await using (var player = Journey.Start(folder.FullName))
        {
            await player.SignIn();
            await player.SeeHome();
            // Not awaited: in one case the game closes while the claim is still waiting for the
            // player.
            _ = player.Get<RewardsService>().ClaimReward(await player.Win("REWARD_TRACK_TASK", "7", ("CARD_PACK", "keepers_two"), ("GEMS", 10)));
            await player.See("Safe hands");
            if (!comesAgain) await player.OpenPack();
        }
        await using (var player = Journey.Start(folder.FullName, name: $"Closed {moment}"))
        {
            if (comesAgain)
            {
                await player.See("Card pack");
                await player.Pass(1);
                player.Picture();
                // Only the pack comes back. The 10 gems of the same bundle are not told again.
                Assert.False(player.Sees("+ 10"));
                await player.TakePack();
            }
            await player.SeeHome();
            await player.Pass(2);
            Assert.Empty(player.Seen<RewardsPopupView>());
            Assert.Empty(Books.Differences(player));
        }
        folder.Delete(recursive: true);
    }

    [AvaloniaTheory]
    [InlineData("has lost his key")]
    [InlineData("signs out before the answer comes")]
    public async Task Who_comes_after_another_player_does_not_get_to_see_his_pack(string former)
    {
        var folder = Directory.CreateTempSubdirectory("velmora-");
        // Not a using declaration, because one of the cases replaces the player on the way and
        // must dispose the first one itself.
        var player = Journey.Start(folder.FullName);
        await player.SignIn();
        await player.SeeHome();
        var pack = await player.Win("REWARD_TRACK_TASK", "7", ("CARD_PACK", "keepers_two"));
        // Only the sign-out case holds the claim's answer; using accepts null in the other. The
        // hold lasts past the next sign-in, so the answer reaches a client that already has
        // another player.
        using (former.StartsWith("signs") ? player.Line.Hold(Claim) : null)
        {
            _ = player.Get<RewardsService>().ClaimReward(pack);
            // The bundle leaves the server's store even while its answer is held, so from here on
            // the pack belongs to the former player.
            await player.Until(() => !player.Stored.Bundles.Exists(bundle => bundle.Id == pack), "be given it");
            if (former.StartsWith("signs")) player.Get<Bus>().Publish(new LogOutEvent());
            else
            {
                await player.See("Safe hands");
                // Without the stored key, the next start in the same folder signs in as somebody
                // new, although what was kept about the pack is still there.
                player.Get<SecureStore>().DeleteAll();
                await player.DisposeAsync();
                player = Journey.Start(folder.FullName);
            }
            await player.SignIn();
        }
        await player.SeeHome();
        await player.Pass(3);
        Assert.Empty(player.Seen<RewardsPopupView>());
        await player.DisposeAsync();
        folder.Delete(recursive: true);
    }

    [AvaloniaFact]
    public async Task What_was_bought_is_reported_with_its_cards_and_gems_alone_show_nothing()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var rewards = player.Get<RewardsService>();
        var claims = Hear<RewardClaimedAnalyticEvent>(player);
        var cards = player.Get<PlayerManager>().UserFootballers.Take(2).Select(owned => owned.CardData).ToList();
        // The space after the bracket is part of the text that is reported.
        var ids = $"[{cards[0].UserCardId}, {cards[1].UserCardId}] ";

        // Finishes without any press, which shows that gems alone open no popup.
        await player.While(rewards.ClaimShopRewards(null, "", gems: 30, isShopReward: true));
        var pack = rewards.ClaimShopRewards(cards, "attack_two", isShopReward: true, customSource: "OFFER");
        await player.TakePack();
        await player.While(pack);

        Assert.Equal(["SHOP_REWARDS", "OFFER"], claims.Select(claim => claim.Source));
        // The first purchase reports its 30 gems. The second reports the pack with the ids of its
        // cards, followed by a gems entry of 0.
        Assert.Equal([("GEMS", "", 30), ("attack_two", ids, 1), ("GEMS", "", 0)], claims.SelectMany(claim => claim.Rewards).Select(one => (one.Kind, one.Id, one.Value.Value)));
        // Purchases are already paid for, so no bundle may be redeemed for them.
        Assert.Equal(0, player.Line.Count(Claim));
    }

    /// <summary>
    /// Hands back the live list, empty at first, which grows with each event published later. Call
    /// it before the action, and read it after.
    /// </summary>
    static List<T> Hear<T>(Journey player)
    {
        List<T> heard = [];
        player.Get<Bus>().Subscribe<T>(heard.Add);
        return heard;
    }
}
