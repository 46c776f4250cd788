/*
 * Checks the sums and choices around a league season: which rewards of the track a result wins,
 * which steps are shown, what the summary at the end adds up, and which advice the guide gives.
 * The tests share one reward track and build seasons, squads and cards with the helpers at the
 * end, so a change to the track or to a helper's defaults shifts many expected values at once.
 */
using static Velmora.Game.Leagues.ELeagueRewardType;

namespace Velmora.Tests;

public class SeasonReckoningTests
{
    /// <summary>
    /// Step 8 holds two rewards, step 9 the unlock that can be won just once, and step 12 the card
    /// pack. The rows below rely on these places.
    /// </summary>
    static readonly List<SeasonRewardConfig> Track =
    [
        new(0, GEMS, 1), new(7, COINS, 100), new(8, COINS, 200), new(8, TALENT_TOKENS, 2), new(9, LEAGUE_TIER_UNLOCK, 4), new(12, CARD_PACK, 0, "bronze_five"), new(15, INJURY_HEAL_BOOSTER, 1),
    ];

    /// <summary>
    /// Cases lie right at a limit or set reasons against each other to fix their order. The default
    /// squad has an overall and stamina of 50, cards of 40, 50 and 60, and traits 1 and 2. Thus two
    /// rested reserves of 41 are stronger than its weakest card, but one of 40 is not. 1351 coins,
    /// 251 gems or two cards ready to grow bring an advice, while 1350, 250 and one together bring
    /// the fallback.
    /// </summary>
    static readonly Dictionary<string, (AdviceSituation Situation, EAdvice Advice)> Situations = new()
    {
        ["stamina 49 beats a full purse"] = (new(Squad(stamina: 49), 50) { Coins = 9000, IsTargetedOfferActive = true }, EAdvice.LowStamina),
        ["no squad"] = (new(null, 50), EAdvice.LowStamina),
        ["an offer beats a weak eleven"] = (new(Squad(), 51) { IsTargetedOfferActive = true }, EAdvice.TargetedOffer),
        ["two fit, stronger reserves"] = (new(Squad(), 51) { FittingReserve = [Card(41, 51), Card(41, 51)], BoostedTraits = [7, 8] }, EAdvice.StrongCardsOutsideSquad),
        ["a reserve is half tired"] = (new(Squad(), 50) { FittingReserve = [Card(41, 51), Card(41, 50)] }, EAdvice.Fallback),
        ["a reserve is only as good"] = (new(Squad(), 50) { FittingReserve = [Card(41, 51), Card(40, 51)] }, EAdvice.Fallback),
        ["one boosted trait of two"] = (new(Squad(), 51) { BoostedTraits = [1, 7] }, EAdvice.LacksBoostedTraits),
        ["two boosted traits of three"] = (new(Squad(), 50) { BoostedTraits = [1, 2, 7] }, EAdvice.Fallback),
        ["the tier's only boosted trait"] = (new(Squad(), 50) { BoostedTraits = [1] }, EAdvice.Fallback),
        ["below the tier's overall"] = (new(Squad(), 51) { Coins = 9000 }, EAdvice.LackStrongCards),
        ["many coins"] = (new(Squad(ready: 2), 50) { Coins = 1351 }, EAdvice.HasLotResources),
        ["many gems"] = (new(Squad(), 50) { Gems = 251 }, EAdvice.HasLotResources),
        ["two cards can grow"] = (new(Squad(ready: 2), 50), EAdvice.HasUpgradableCards),
        ["all at their thresholds"] = (new(Squad(ready: 1), 50) { Coins = 1350, Gems = 250 }, EAdvice.Fallback),
        ["second season of the tutorial"] = (new(null, 50) { TutorialSeason = 2 }, EAdvice.FtueSeason2),
        ["third season of the tutorial"] = (new(null, 50) { TutorialSeason = 3 }, EAdvice.FtueSeason3),
        ["beyond the tutorial's seasons"] = (new(null, 50) { TutorialSeason = 4 }, EAdvice.FtueSeason1),
    };

    /// <summary>
    /// Hands over names instead of the situations, so that the runner can list and run each case by
    /// itself.
    /// </summary>
    public static TheoryData<string> SituationNames => [.. Situations.Keys];

    /// <summary>
    /// The start is excluded and the end included: from 7 to 9 wins steps 8 and 9 but not 7. The
    /// best earlier result holds back just the unlock: with a best of 9 it is gone, whereas coins
    /// are won again even with a best of 30.
    /// </summary>
    [Theory]
    [InlineData(7, 9, 0, "COINS 200, TALENT_TOKENS 2, LEAGUE_TIER_UNLOCK 4")]
    [InlineData(7, 9, 8, "COINS 200, TALENT_TOKENS 2, LEAGUE_TIER_UNLOCK 4")]
    [InlineData(7, 9, 9, "COINS 200, TALENT_TOKENS 2")]
    [InlineData(0, 3, 0, "")]
    [InlineData(6, 7, 30, "COINS 100")]
    [InlineData(15, 15, 0, "")]
    public void A_result_wins_what_it_crosses_but_a_key_only_once(int from, int to, int best, string won) =>
        Assert.Equal(won, Tell(SeasonTrackRules.Crossed(Track, from, to, best)));

    /// <summary>
    /// Step 0 is not shown, and 8 appears once despite its two rewards. The unlock at 9 disappears
    /// only if the best result reached it and it is unlocked; either alone leaves it there.
    /// </summary>
    [Theory]
    [InlineData(8, true, "7 8 9 12 15")]
    [InlineData(9, false, "7 8 9 12 15")]
    [InlineData(9, true, "7 8 12 15")]
    public void The_track_shows_each_step_once_and_no_used_key(int best, bool isUnlocked, string steps) =>
        Assert.Equal(steps, string.Join(' ', SeasonTrackRules.Shown(Track, best, _ => isUnlocked).Select(reward => reward.PointRequired)));

    /// <summary>
    /// With 7 points and 30 paid, coins are 100 from the track plus 30, and come before gems
    /// because the paid sums are added first. With nothing paid, gems lead as step 0 of the track.
    /// The unlock and the card pack get no slot at 12 points, a kind such as VLCOINS is left out,
    /// and what exceeds the room is cut from the end.
    /// </summary>
    [Theory]
    [InlineData(-1, 0, null, 6, "")]
    [InlineData(12, 0, null, 6, "GEMS 1, COINS 300, TALENT_TOKENS 2")]
    [InlineData(7, 30, null, 6, "CLUB_SUPPORTERS 30, EVENT_TOKENS 30, COINS 130, GEMS 1")]
    [InlineData(7, 0, "COINS", 2, "GEMS 1, COINS 150")]
    [InlineData(7, 0, "TALENT_TOKENS", 3, "GEMS 1, COINS 100, TALENT_TOKENS 50")]
    [InlineData(7, 0, "TALENT_TOKENS", 2, "GEMS 1, COINS 100")]
    [InlineData(7, 0, "VLCOINS", 6, "GEMS 1, COINS 100")]
    public void The_summary_adds_up_each_kind(int points, int paid, string? kicked, int room, string slots)
    {
        var season = Season(points, Track);
        season.Summary = season.Summary with { Coins = paid, Supporters = paid, EventTokens = paid };
        season.FreeKick = new();
        if (kicked != null) season.FreeKick.AddReward(kicked, 50);

        Assert.Equal(slots, Tell(EndOfSeasonRewards.Slots(season, room)));
    }

    /// <summary>
    /// At 12 points the track's pack is reached and its card wins; at 11 the card of the free kick
    /// takes its place, if there is one. With the shortened track no card is shown, even though a
    /// kicked one exists.
    /// </summary>
    [Theory]
    [InlineData(12, true, true, "track")]
    [InlineData(11, true, true, "free kick")]
    [InlineData(11, false, true, null)]
    [InlineData(12, true, false, null)]
    public void The_summary_shows_the_card_of_the_track_before_that_of_the_free_kick(int points, bool hasKickedPack, bool hasTrackPack, string? card)
    {
        // The first three steps end before the card pack at 12.
        var season = Season(points, hasTrackPack ? Track : Track[..3]);
        season.RewardedCard = new() { CardName = "track" };
        season.FreeKick = new() { CardPackCards = hasKickedPack ? [new() { CardName = "free kick" }] : [] };

        var shown = EndOfSeasonRewards.Card(season);
        // The pack comes along with the track's card but not with that of the free kick.
        Assert.Equal((card, card == "track"), (shown?.Card!.CardName, shown?.Pack != null));
    }

    [Theory]
    [MemberData(nameof(SituationNames))]
    public void The_guide_gives_the_first_advice_that_applies(string name) => Assert.Equal(Situations[name].Advice, Situations[name].Situation.Choose(new()));

    static string Tell(IEnumerable<SeasonRewardConfig> rewards) => string.Join(", ", rewards.Select(reward => $"{reward.RewardKind} {reward.Value}"));

    static SeasonData Season(int points, List<SeasonRewardConfig> track) =>
        new(new() { Id = 0, Name = "" }, new() { Id = 3, LeagueId = 0, TierNumber = 1, SeasonRewards = track }) { Summary = new(CurrentPoints: points) };

    /// <summary>
    /// Growing takes 10 XP, so a card with 9 is one short.
    /// </summary>
    static UserFootballer Card(int overall, int stamina, int xp = 0) => new()
    {
        Stamina = stamina,
        CardData = new() { OverallRating = overall, SkillStats = new() { Tier = 1, XP = xp, Skills = [], UpgradeRequirements = new() { XP = 10 } } },
    };

    /// <summary>
    /// The overall is fixed at 50 and not reckoned from the cards. The first cards, as many as are
    /// ready, get the full 10 XP.
    /// </summary>
    static UserSquad Squad(int stamina = 50, int ready = 0) => new()
    {
        TeamOvr = 50,
        TeamStamina = stamina,
        Traits = new() { ActiveTraits = [new() { Id = 1 }, new() { Id = 2 }] },
        Roster = [.. Enumerable.Range(0, 3).Select(place => new SquadRosterEntry { FootballerData = Card(40 + 10 * place, stamina, place < ready ? 10 : 9) })],
    };
}
