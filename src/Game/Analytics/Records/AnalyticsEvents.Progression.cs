/*
 * Makes the records of the leagues, the album and the announcements in the game. Each public
 * method copies values from its message, if it has one, under the keys the sinks expect; Prestige
 * and Tactics supply the keys that two league records share. A null given to the constructor still
 * goes out as a key without a value, while With leaves the key out. The methods hold no state, so
 * their order of calls doesn't matter here.
 */
using Velmora.Game.Collection;
using Velmora.Game.Home;
using Velmora.Game.Leagues;
using Velmora.Game.Seasons;
using Props = (string Key, object? Value)[];

namespace Velmora.Game.Analytics;

/// <summary>Leagues, the album and announcements.</summary>
public static partial class AnalyticsEvents
{
    // leagues
    public static AnalyticsEvent LeagueSquadViewOpen() => new("leagues-pennant-view");
    /// <summary>
    /// Both categories are optional: a null one adds no key, but an empty string does, as With
    /// tests only for null. The type is written out because With is called on the new record, where
    /// a bare new has no type to go by.
    /// </summary>
    public static AnalyticsEvent LeagueSeasonFinished(LeagueSeasonFinishedAnalyticEvent m) => new AnalyticsEvent("leagues-seasonFinished",
        ("league_name", m.Name), ("league_tier", m.Tier), ("tier_key_secured", m.TierKeySecured), ("league_wins", m.Wins), ("league_draws", m.Draws), ("league_losses", m.Losses),
        ("league_pts", m.Points), ("league_prestige_points", m.PrestigePoints), ("team_ovr", m.TeamOvr), ("team_stamina", m.TeamStamina))
        .With("season_outcome_category", m.SeasonOutcomeCategory).With("feedback_given_category", m.FeedbackGivenCategory);
    public static AnalyticsEvent LeagueTapToSkip(LeagueTapToSkipAnalyticEvent m) => new("leagues-tapToSkip", ("league_name", m.Name), ("league_tier", m.Tier));
    /// <summary>
    /// The points are called league_points here and league_pts in the record of a finished season,
    /// so a query over both needs both keys.
    /// </summary>
    public static AnalyticsEvent LeagueFreeKickReward(LeagueFreeKickAnalyticEvent m) => new("freeKick-reward",
        ("league_name", m.Name), ("league_tier", m.Tier), ("league_points", m.LeaguePoints), ("reward_type", m.RewardType), ("reward_amount", m.RewardAmount), ("user_tapped", m.PlayerTapped));
    /// <summary>
    /// The tier key is league_tier_unlocked and not league_tier, which keeps the tier just gained
    /// apart from the tier played in.
    /// </summary>
    public static AnalyticsEvent LeagueUpgradeTier(LeagueUpgradeTierAnalyticEvent m) =>
        new("leagues-upgradeTier", ("league_name", m.Name), ("league_tier_unlocked", m.TierUnlocked), ("league_prestige_points", m.PrestigePoints));
    /// <summary>
    /// Reaching a rank and claiming its reward are two records with equal keys, so a reward reached
    /// but not claimed shows as a first record without the second.
    /// </summary>
    public static AnalyticsEvent LeaguePrestigeReachedEvent(LeaguePrestigeReachedAnalyticEvent m) =>
        new("leagues-progression-prestigeReached", Prestige(m.LeagueName, m.LeagueTier, m.PrestigeRank, m.PrestigeReward));
    public static AnalyticsEvent LeaguePrestigeRewardClaimedEvent(LeaguePrestigeRewardClaimedAnalyticEvent m) =>
        new("leagues-progression-prestigeRewardClaimed", Prestige(m.LeagueName, m.LeagueTier, m.PrestigeRank, m.PrestigeReward));
    public static AnalyticsEvent LeagueOpponentTacticViewedEvent(LeagueOpponentTacticViewedAnalyticEvent m) => new("leagues-opponentTactic-view", Tactics(m.Choices));
    /// <summary>
    /// Repeats the choices that were on view and adds the player's own, so that this record can be
    /// read without the one for the view.
    /// </summary>
    public static AnalyticsEvent LeagueOpponentTacticResolvedEvent(LeagueOpponentTacticResolvedAnalyticEvent m) =>
        new("leagues-opponentTactic-resolve", [.. Tactics(m.Choices), ("player_choice", m.PlayerChoice)]);

    // album
    public static AnalyticsEvent CollectionBoardOpened(CollectionBoardOpenedAnalyticEvent m) => new("collection-boardViewed", ("from_squad_collection", m.FromSquadCollection));
    /// <summary>
    /// Both number_filled and remaining are taken from the message as they stand; nothing here
    /// checks that they add up to the size of the set.
    /// </summary>
    public static AnalyticsEvent CardPlacedInCollectionSet(CardPlacedAnalyticEvent m) => new("collection-playerPlaced",
        ("set_name", m.SetName), ("card-name", m.CardName), ("fits_sets_number", m.CanFitSetCount), ("OVR", m.CardOverall), ("league_country", m.PlayerCountry),
        ("position", m.PlayerPosition), ("detailed-position-primary", m.PlayerPositionPrimary), ("number_filled", m.CardNumberInSet), ("remaining", m.CardInSetRemaining));
    /// <summary>
    /// One record for both cards: the suffix _in marks the card that enters the set and _out the
    /// one it replaces. The last two keys belong to the set and have no suffix.
    /// </summary>
    public static AnalyticsEvent CardReplacedInCollectionSet(CardReplacedAnalyticEvent m) => new("collection-playerReplaced",
        ("set_name", m.SetName), ("player_subbed_in", m.CardNameIn), ("player_subbed_out", m.CardNameOut), ("fits_sets_number_in", m.CanFitSetCountIn),
        ("fits_sets_number_out", m.CanFitSetCountOut), ("OVR_in", m.CardOverallIn), ("OVR_out", m.CardOverallOut), ("number_filled", m.CardNumberInSet), ("remaining", m.CardInSetRemaining));
    /// <summary>
    /// Two sets are involved: set_name is the one discovered, and set_completed the one that
    /// triggered the discovery.
    /// </summary>
    public static AnalyticsEvent CollectionSetDiscovered(CollectionSetDiscoveredAnalyticEvent m) => new("collection-newSet-discovered",
        ("set_name", m.SetName), ("card-name", m.CardName), ("fits_sets_number", m.CanFitSetCount), ("OVR", m.CardOverall), ("league_country", m.PlayerCountry),
        ("discovery_location", m.DiscoveryLocation), ("discovery_type", m.DiscoveryType), ("set_completed", m.SetNameThatTriggeredTheDiscovery));
    public static AnalyticsEvent CollectionRewardClaimed(CollectionRewardClaimedAnalyticEvent m) => new("collection-rewardSet-claimed",
        ("surrounding_sets", m.SetsAroundReward), ("reward_count", m.Amount), ("reward_type", m.RewardType), ("flowerName", m.FlowerName));

    // announcements
    public static AnalyticsEvent InAppNotificationViewed(InAppNotificationViewedAnalyticEvent m) => new("inApp-notifPopup-view", ("subject", m.Subject), ("has_green_button", m.HasCTA));
    public static AnalyticsEvent InAppNotificationCTAClicked(InAppNotificationCTAClickedAnalyticEvent m) => new("inApp-notifPopup-tapCTA", ("subject", m.Subject));

    /// <summary>
    /// League and reward are both strings, and tier and rank both integers, so the compiler won't
    /// catch arguments in the wrong order.
    /// </summary>
    static Props Prestige(string league, int tier, int rank, string reward) => [("league_name", league), ("league_tier", tier), ("prestige_rank", rank), ("prestige_reward", reward)];

    /// <summary>
    /// Three choices, of which only the third has a currency, a price and a lock.
    /// </summary>
    static Props Tactics(TacticChoices m) =>
    [
        ("choice_1", m.Choice1), ("choice_2", m.Choice2), ("choice_3", m.Choice3),
        ("choice_3_currency", m.Choice3Currency), ("choice_3_price", m.Choice3Price), ("choice_3_locked", m.Choice3Locked),
    ];
}
