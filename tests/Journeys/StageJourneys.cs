/*
 * Plays through a stage event from the player's side: its banner, shop, album sets and drills, the
 * notices at its end and the turning of leftover tokens into coins. Each journey starts from a
 * server prepared by Journey.InStageEvent and moves the clock with Skip instead of waiting. Tokens
 * are granted or checked in the stored club, while the game learns of them by fetching, so several
 * steps force a refresh before looking at the screen. Read checks and closes one notice, and
 * ComeHomeInPeace proves that no further one follows.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.VisualTree;

namespace Velmora.Tests;

public class StageJourneys
{
    /// <summary>
    /// The name under which the stored club keeps the tokens. The game's side uses
    /// CurrencyType.WORLD_STAGE_CURRENCY, and both must mean the same currency.
    /// </summary>
    const string Tokens = "WORLD_STAGE_CURRENCY";

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task The_banner_leads_to_the_events_sets_and_to_its_shop(string language)
    {
        await using var player = Journey.Start(language: language, prepare: Journey.InStageEvent);
        await player.SignIn();
        await player.SeeHome();
        await player.See(Terms.Get("HomeMenu/StageEvent_Cards", ("PARAM_VALUE", 0), ("AMOUNT_VALUE", 25)));
        await player.Pass(1.5);
        player.Picture("home");
        await player.Press("StageInfo");
        await Read(player, "Info", countsDown: true);

        await player.Press("StageShop");
        // A pack that merely exists in the visual tree is not enough: it must lie on top and carry
        // the stage pack's title, so the button has to lead to the pack itself.
        await player.Until(() => player.Seen<CardPackButton>().Any(pack => player.IsOnTop(pack) && Journey.TextsIn(pack).Contains(PackTexts.Title("world_stage_pack"))), "see the stage's pack");
        await player.Pass(1.5);
        player.Picture("shop");
        player.Get<PreferenceStore>().Set(nameof(EOnBoarding.Collection), 0);
        await player.Press(Terms.Get("Navigation/Collection"));
        // The album is left showing all cards, so the banner has to lead to the sets from there.
        await player.Press("AllCards");
        await player.ComeHomeAgain();
        await player.Press("StageAlbum");
        await player.Find<HexagonTileSetHighlight>();
        await player.Pass(2);
        player.Picture("album");
    }

    [AvaloniaFact]
    public async Task The_drills_and_the_empty_slots_of_its_own_sets_wear_the_events_dress()
    {
        const int StageSet = 341;
        await using var player = Journey.Start(prepare: server =>
        {
            Journey.InStageEvent(server);
            server.Switches.Drills = true;
        });
        await player.SignIn();
        await player.FinishDrills(1);
        await player.FetchDrills();
        await player.OpenDrills();
        Assert.Contains(player.Seen<Image>(), image => image is { Name: "StageGround", Source: not null });
        await player.Pass(1.5);
        player.Picture("drills");
        await player.ClaimDrill();
        // Compares the whole stored amount, not a gain, so it relies on the wallet holding no
        // tokens before this one claim.
        Assert.Equal(player.Server!.Get<Server.Content.World>().Economy.StageEvent.Drill, player.Stored.Amount(Tokens));

        // This changes only the stored club. The forced fetch after it brings the discovered set
        // into the game before the album opens.
        await player.Change(club => club.Album.Discovered.Add(StageSet));
        await player.While(player.Get<CollectionService>().FetchCollectionUserProgression(force: true));
        await player.ComeHomeAgain();
        player.Get<PreferenceStore>().Set(nameof(EOnBoarding.Collection), 0);
        await player.Press("StageAlbum");
        await player.Find<HexagonTileSetHighlight>();
        await player.Pass(2);
        player.Get<Bus>().Publish(new OpenSpecificSetEvent(StageSet));
        await player.Find<CollectionSetPanel>(panel => panel.OpenedSet?.Id == StageSet);
        await player.Pass(1.5);
        player.Picture("slots");
        // Images without a source are left out, so a slot counts only if its sign is really drawn.
        Assert.Equal(6, player.Seen<Image>().Count(image => image is { Name: "EventSign", Source: not null }));
    }

    [AvaloniaFact]
    public async Task The_wallet_follows_the_tokens_from_a_seasons_match_until_they_are_coins()
    {
        await using var player = Journey.Start(prepare: Journey.InStageEvent);
        await player.SignIn();
        await player.SkipToMatch(9);
        player.Arrange([new(Server.Matches.Engine.MomentKind.Goal)], []);
        await player.PlaySeason();
        await player.HurrySeasonUntil(() => player.Seen<EndOfSeasonPanelBase>().Any(), "end the season");
        Assert.NotEqual(0, player.Stored.Amount(Tokens));
        Assert.Empty(Books.Differences(player));

        // away until the next event: nothing tells of the last one's end
        await player.Skip(TimeSpan.FromDays(35));
        await player.While(player.Go(EGameState.MainMenu));
        await player.Pass(2);
        Assert.Equal(0, player.Stored.Amount(Tokens));
        Assert.Empty(Books.Differences(player));

        // at home all the while
        await player.Change(club => club.Earn(Tokens, 7));
        await player.While(player.Get<PlayerManager>().RefreshPlayerWallet(currencyType: CurrencyType.WORLD_STAGE_CURRENCY));
        await player.Skip(TimeSpan.FromDays(35));
        // No walk home this time: the game has to notice the end by itself while it rests.
        await player.Rest(30);
        Assert.Equal(0, player.Stored.Amount(Tokens));
        Assert.Empty(Books.Differences(player));
    }

    [AvaloniaFact]
    public async Task Each_event_tells_once_of_its_end_and_once_that_the_tokens_left_are_coins()
    {
        await using var player = Journey.Start(prepare: Journey.InStageEvent);
        await player.SignIn();
        await player.SeeHome();
        // the versus weeks between stay out of the way
        player.Line.Answer("dueloXPlayerEvents", new { data = new { events = new { } } });

        // Each round turns 7 tokens into coins. The totals differ by 140, which is 20 coins a
        // token, and the first total therefore expects 1000 coins beforehand. One round spans 9 +
        // 2 + 24 = 35 days, after which the next event is running.
        foreach (var coins in new[] { 1140, 1280 })
        {
            await player.Change(club => club.Earn(Tokens, 7));
            await player.Skip(TimeSpan.FromDays(9));
            await player.Until(() => !player.CanPress("StageShop"), "see its banner leave");
            await player.ComeHomeAgain();
            await player.See(Terms.Get("Popups/StageEnded_ShopDesc"));
            await Read(player, "Ended", countsDown: false);
            await ComeHomeInPeace(player);
            // The event is over, but its tokens are kept until the conversion two days later.
            Assert.Equal(7, player.Stored.Amount(Tokens));

            await player.Skip(TimeSpan.FromDays(2));
            await player.While(player.Get<ShopService>().GetLatest(forceUpdate: true));
            await player.ComeHomeAgain();
            await Read(player, "Conversion", countsDown: false);
            await player.Until(() => player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.COINS) == coins, "see the coins");
            await ComeHomeInPeace(player);

            await player.Skip(TimeSpan.FromDays(24));
            await ComeHomeInPeace(player);
            await player.Until(() => player.CanPress("StageShop"), "see the next event");
        }
    }

    [AvaloniaFact]
    public async Task Whoever_comes_home_after_its_shop_has_closed_is_told_once()
    {
        await using var player = Journey.Start(prepare: Journey.InStageEvent);
        await player.SignIn();
        await player.SeeHome();
        // the versus weeks between stay out of the way
        player.Line.Answer("dueloXPlayerEvents", new { data = new { events = new { } } });

        // Fourteen days in one go pass both the event's end and the conversion, which the journey
        // above meets after 9 and 11 days. Only the conversion may then be told.
        await player.Skip(TimeSpan.FromDays(14));
        await player.While(player.Get<ShopService>().GetLatest(forceUpdate: true));
        await player.ComeHomeAgain();
        await Read(player, "Conversion", countsDown: false);
        await ComeHomeInPeace(player);
    }

    [AvaloniaFact]
    public async Task The_shops_counter_of_tokens_stays_there_also_when_its_wares_come_anew_on_the_way_home()
    {
        await using var player = Journey.Start(prepare: Journey.InStageEvent);
        await player.SignIn();
        await player.Press("StageShop");
        await player.Until(ShowsTokens, "see the tokens");

        using (player.Line.Hold("dueloXPlayerEvents"))
        {
            // Not awaited, since the way home is to be still under way while the answer is held
            // back. Leaving the using block lets the answer through.
            Detached.Run(() => player.Go(EGameState.MainMenu));
            await player.Pass(2);
        }
        await player.SeeHome();
        // The counter belongs to the shop and must not have come along to the home screen.
        Assert.False(ShowsTokens());

        bool ShowsTokens() => player.Seen<CurrencyCounter>().Any(counter => counter.Currency == CurrencyType.WORLD_STAGE_CURRENCY);
    }

    [AvaloniaFact]
    public async Task Its_banner_has_the_weeks_place_at_home_for_as_long_as_the_event_runs()
    {
        await using var player = Journey.Start(prepare: server =>
        {
            Journey.InStageEvent(server);
            server.Switches.Drills = true;
        });
        // the versus weeks between stay out of the way
        player.Line.Answer("dueloXPlayerEvents", new { data = new { events = new { } } });
        await player.SignIn();
        await player.SeeHome();

        await SeeBanner<HomeStageEventWidget>();
        await SkipToChange();
        await SeeBanner<HomeWeeklyChallengeWidget>();
        await SkipToChange();
        await SeeBanner<HomeStageEventWidget>();
        // This is the following event's banner, so it must not look finished like the one before
        // it.
        Assert.DoesNotContain("finished", Banners().Single().Classes);

        // Jumps exactly to the next start or end. NextChange is compared with UTC time and must be
        // known, or Value throws.
        Task SkipToChange() => player.Skip(player.Get<StageEventService>().NextChange!.Value - player.Now.UtcDateTime);

        async Task SeeBanner<TBanner>()
        {
            await player.Until(() => Banners().OfType<TBanner>().Any(), $"see {typeof(TBanner).Name}");
            // Gives a banner on its way out time to go before exactly one is demanded.
            await player.Pass(1);
            Assert.Single(Banners());
        }

        // Evaluated anew on each call, so the waiting loop sees the current tiles. Home widgets
        // outside the Banners panel are left out.
        IEnumerable<HomeWidget> Banners() => player.Seen<HomeWidget>().Where(tile => tile.Parent is Panel { Name: "Banners" });
    }

    static async Task ComeHomeInPeace(Journey player)
    {
        await player.ComeHomeAgain();
        // A notice would need a moment to appear, so checking at once could miss it.
        await player.Pass(1);
        Assert.Empty(player.Seen<PopupWorldStageView>());
    }

    /// <summary>
    /// The notice's name picks the title's term and names the picture: "Ended" looks for
    /// Popups/StageEnded_Title.
    /// </summary>
    static async Task Read(Journey player, string notice, bool countsDown)
    {
        await player.See(Terms.Get($"Popups/Stage{notice}_Title"));
        // Only timers inside the popup count, as the screen behind it may have its own. Single
        // also fails if two notices are open at once.
        Assert.Equal(countsDown, player.Seen<TimerPanel>().Any(player.Seen<PopupWorldStageView>().Single().IsVisualAncestorOf));
        player.Picture(notice);
        await player.Keys(Key.Escape);
        // Waits until the notice is gone, so that it neither covers the next press nor is mistaken
        // for a second one.
        await player.Until(() => !player.Seen<PopupWorldStageView>().Any(), "close the notice");
    }
}
