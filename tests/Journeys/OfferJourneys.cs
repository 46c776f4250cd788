using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.VisualTree;

namespace Velmora.Tests;

public class OfferJourneys
{
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Two_teams_greet_the_player_once_he_picks_one_and_hears_the_result_once(string language)
    {
        await using var player = Journey.Start(name: "Two teams " + language, language: language);
        var shop = await player.SignInToBuy(coins: 0, gems: 200);
        var looks = player.Hear<PickOneBundleOfferInfoViewEvent>();
        await player.SkipToTwoTeamOffer();
        await ComeHome(player);
        await player.Find<PickOneBundleView>();
        await player.Pass(0.5);
        player.Picture("running", large: true);
        await player.Keys(Key.Escape);
        await ComeHome(player);
        await player.SeeHome();
        await player.Pass(1);
        player.Picture("home");
        Assert.False(player.CanPress("DailyDeal"));

        await player.Press("TwoTeams");
        await player.PressByKeys("RightTile");
        await player.Pass(0.5);
        player.Picture("bundle");
        await player.Press("Buy");
        await player.TakePack();

        await player.See(Terms.Get("MarketMenu/MatchOffer/Picked"));
        player.Picture("picked");
        Assert.Equal(((1500, 135), "right", false), (player.Money, looks.Single().TeamSide, player.CanPress("LeftTile")));
        await player.Press("Close");
        await player.Until(() => player.CanPress("More"), "have the bars back");
        Assert.Empty(player.Seen<HomePickOneBundleWidget>());

        await player.Skip(TimeSpan.FromDays(5));
        await ComeHome(player);
        var teams = shop.LatestPickOneBundleResponse!.Event!.Teams;
        await player.See(Terms.Get("MarketMenu/MatchOffer/Description/" + Math.Sign(teams[1].CurrentScore - teams[0].CurrentScore) switch { 0 => "Draw", 1 => "Winner", _ => "Loser" }));
        player.Picture("ended");
        await player.Press("Close");
        await ComeHome(player);
        await player.SeeHome();
        Assert.Empty(player.Seen<PickOneBundleView>());
    }

    [AvaloniaFact]
    public async Task The_offers_at_home_lose_their_dot_at_a_look_and_a_bought_one_gives_way_to_the_next()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 1000);
        await player.Pass(1);
        player.Picture(large: true);
        var (first, second, pack) = (shop.SpecialOffers[0], shop.SpecialOffers[1], shop.SpecialOffersPackShop.Single());
        Assert.Equal(2, Dots());

        await player.Press("SpecialPack");
        await player.Find<DailyLeaguePackPanel>();
        await player.Press("Close");
        Assert.Equal((1, true), (Dots(), shop.AlreadySawOffer(pack.PackContent.Id)));
        await player.Press("DailyDeal");
        await player.Press("Buy");
        await player.TakePack();
        await player.Press("DailyDeal");
        await player.Press("Buy");
        await player.TakePack();

        await player.Pass(1);
        Assert.Equal((1000 - first.Price - second.Price, false, true), (player.Money.Gems, player.CanPress("DailyDeal"), player.CanPress("More")));

        int Dots() => player.Seen<Border>().Count(dot => dot.Name == "News" && dot.FindAncestorOfType<OfferTile>() != null);
    }

    static async Task ComeHome(Journey player)
    {
        await player.While(player.Go(EGameState.Settings));
        await player.While(player.Get<ShopService>().GetLatest(forceUpdate: true));
        Detached.Run(() => player.Go(EGameState.MainMenu));
        await player.Find<HomeView>();
    }
}
