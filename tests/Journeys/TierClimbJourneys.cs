using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Velmora.Server.Rewards;

namespace Velmora.Tests;

public class TierClimbJourneys
{
    const int England = 0, SecondTier = 1;
    const string RatingQuestion = "Enjoying the game?";

    [AvaloniaTheory]
    [InlineData("en", "English cards: 1/2")]
    [InlineData("de", "1/2")]
    public async Task The_next_tier_tells_what_is_missing_and_shows_the_cards_that_count(string language, string demand)
    {
        await using var player = Journey.Start(name: "TierDemands", language: language);
        await player.SignIn();
        await player.Own(120);
        await player.EnterLeague();
        var english = player.Get<PlayerManager>().UserFootballers.Where(card => card.CardData.Player.Country == "England").ToList();
        foreach (var card in english.Skip(1)) card.CardData.Player.Country = "Wales";
        await OpenTierList(player);
        await player.See(demand);
        Assert.DoesNotContain(player.Seen<SquadRequirementInfo>(), row => row.IsFulfilled);
        Assert.False(player.CanPress("Upgrade"));
        player.Picture("list");

        await player.PressByKeys("ShowCards");
        await player.Find<SquadRequirementCardInfo>();
        Assert.Equal([english[0].FootballerId, null], player.Seen<SquadRequirementCardInfo>().Select(place => place.Card?.FootballerData?.FootballerId));
        await player.Pass(0.3);
        player.Picture("cards");
        await player.Keys(Key.Escape);
        Assert.Empty(player.Seen<SquadRequirementCardInfo>());
        await player.Keys(Key.Escape);
        Assert.Empty(player.Seen<LeagueTierListPanel>());
        Assert.Equal(EGameState.QuickMatch, player.State);
    }

    [AvaloniaFact]
    public async Task A_tier_is_climbed_once_with_ceremony_and_then_the_game_asks_for_a_rating()
    {
        await using var player = Journey.Start(motion: true);
        await EarnSecondTier(player);
        await player.See("English cards: 2/2");
        await player.Pass(0.5);
        player.Picture("ready");
        using (player.Line.Hold("upgradeLeagueTier"))
        {
            await player.Press("Climb to tier 2", times: 2);
            await player.Keys(Key.Escape);
            Assert.Single(player.Seen<LeagueTierListPanel>());
        }
        await player.Find<TierCeremony>();
        await player.Film("ceremony", seconds: 3, pictures: 10);
        Assert.True(player.Sees("Up to tier 2!") && !player.Sees(RatingQuestion));
        await player.Keys(Key.Enter);
        await player.See(RatingQuestion, seconds: 0.5);
        player.Picture("rating");
        Assert.Equal((1, SecondTier), (player.Line.Count("upgradeLeagueTier"), player.Stored.Leagues.Single().Tier));

        player.ExpectError($"{player.Server!.Address}/rate can't be opened");
        await player.Press("Yes");
        await player.Press("Copy");
        using var browser = player.Line.CreateClient();
        Assert.Contains("Thank you", await player.While(browser.GetStringAsync($"{player.Server.Address}/rate")));
        await OpenTierList(player);
        await player.See("Climb to tier 3");
    }

    [AvaloniaFact]
    public async Task A_climb_that_is_refused_keeps_the_tier_and_can_be_tried_again()
    {
        await using var player = Journey.Start();
        await EarnSecondTier(player);
        player.ExpectError("Failed to upgrade league tier");
        player.Line.Refuse("upgradeLeagueTier", times: 1);
        await player.Press("Climb to tier 2");
        await player.See("The climb didn't work");
        await player.Press("Not now");
        Assert.Equal(0, player.Leagues.SelectedTierId);

        await OpenTierList(player);
        await player.Press("Climb to tier 2");
        await player.Until(() => !player.Seen<LeagueTierListPanel>().Any(), "climb");
        Assert.Equal(SecondTier, player.Leagues.SelectedTierId);
        Assert.False(player.Sees(RatingQuestion));
    }

    static async Task EarnSecondTier(Journey player)
    {
        await player.SignIn();
        await player.KnowLeagues();
        await player.Own(120);
        await player.ScoreInLeague(England, 12);
        await player.Change(club => club.Unlocks.Add(new("key", RewardKind.LeagueTier, $"{SecondTier}")));
        await player.While(player.Leagues.RefreshSpecificLeagueProgressions(player.Leagues.GetCurrentUserLeagueId()));
        await player.EnterLeague();
        await OpenTierList(player);
    }

    static async Task OpenTierList(Journey player)
    {
        await player.Press(Terms.Get("Leagues/BTN/Next_Tier"));
        await player.Find<LeagueTierListPanel>(panel => panel.Opacity == 1);
    }
}
