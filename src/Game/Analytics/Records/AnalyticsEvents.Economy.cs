/*
 * Turns messages about the shop, videos, offers, upgrades and stamina into records with fixed
 * names and keys. The public methods build a new record at each call and neither send nor keep it.
 * Records that share a set of keys take it from the private helpers Goods, Lack, Teams and Card,
 * and some add keys of their own around it. Keys must differ within a record, as the dictionary in
 * AnalyticsEvent throws on a duplicate.
 */
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Shop;
using Props = (string Key, object? Value)[];

namespace Velmora.Game.Analytics;

/// <summary>Shop, rewards, upgrades and stamina.</summary>
public static partial class AnalyticsEvents
{
    /// <param name="RewardDesc">The bundle's id.</param>
    /// <param name="Quantity">Of a pack, the number of its cards.</param>
    public readonly record struct RewardData(string RewardType, string RewardDesc, float Quantity, string? Level);

    // shop
    public static AnalyticsEvent MarketViewOpened() => new("market-pennant-view");
    /// <summary>
    /// This record and the next two come from the same message type with the same keys. Only the
    /// name tells where the tap happened, so the caller has to choose the right method.
    /// </summary>
    public static AnalyticsEvent CardClicked(CardClickedAnalyticEvent m) => new("view-pennant-shop-cardPackDetail", Goods(m));
    public static AnalyticsEvent CardClickedFromHomeScreen(CardClickedAnalyticEvent m) => new("view-pennant-homeScreen-cardPackDetail", Goods(m));
    public static AnalyticsEvent GetMoreCoinsClicked(CardClickedAnalyticEvent m) => new("dialog-pennant-insufficientCoins-getMore", Goods(m));
    public static AnalyticsEvent FootballerSold(FootballerSoldAnalyticEvent m) =>
        new("sell-pennant-collection-footballer", ("card_id", m.CardId), ("footballer_id", m.FootballerId), ("OVR", m.Ovr));
    /// <summary>
    /// The keys RefillCost and refillType begin differently. Case counts in the record's
    /// dictionary, so a key spelt otherwise would be another key.
    /// </summary>
    public static AnalyticsEvent ShopPurchaseBooster(ShopPurchaseBoosterAnalyticEvent m) => new("purchase-pennant-shop-booster", ("RefillCost", m.RefillCost), ("refillType", m.RefillType));
    public static AnalyticsEvent SpecialOfferTap(int hoursRemaining) => new("specialOffers-tap", ("hours_remaining", hoursRemaining));
    /// <summary>
    /// Opening and closing share their keys through Lack, so the two records of one popup can be
    /// matched by their values.
    /// </summary>
    public static AnalyticsEvent GetMoreResourcePopupOpened(GetMoreResourcePopupOpenedAnalyticEvent m) => new("outofResource-modal-view", Lack(m.Location, m.Resource, m.NbMore, m.Purpose));
    public static AnalyticsEvent GetMoreResourcePopupClosed(GetMoreResourcePopupClosedAnalyticEvent m) => new("outofResource-modal-close", Lack(m.Location, m.Resource, m.NbMore, m.Purpose));
    /// <summary>
    /// A null or empty level leaves progLevel out altogether, since With skips null; a level of "3"
    /// adds it as the last key. The record holds the list itself, not a copy, so a caller must not
    /// clear or refill it before the record has gone out.
    /// </summary>
    public static AnalyticsEvent RewardClaimPennant(List<RewardData> rewards, string source, string? progressionLevel) =>
        new AnalyticsEvent("reward-claim-pennant", ("rewardsList", rewards), ("source", source)).With("progLevel", progressionLevel == "" ? null : progressionLevel);

    // videos and the offer of two teams
    public static AnalyticsEvent AdButtonClicked(string location) => new("iaa-tapToView", ("location", location));
    /// <summary>
    /// The only difference in keys from AdRevenue below is the location, which that record doesn't
    /// carry.
    /// </summary>
    public static AnalyticsEvent AdWatched(AdWatchedAnalyticEvent m) =>
        new("iaa-watched", ("ad_platform", m.AdPlatform), ("currency", m.Currency), ("revenue", m.Revenue), ("location", m.Location));
    public static AnalyticsEvent AdRevenue(AdRevenueAnalyticEvent m) => new("qel_ad_revenue", ("ad_platform", m.AdPlatform), ("currency", m.Currency), ("revenue", m.Revenue));
    public static AnalyticsEvent PickOneBundleViewed(HomeScreenPickOneBundleTappedEvent m) =>
        new("pickOneBundle-homeScreen-tapToView", Teams(m.EventName, m.LeftSideName, m.RightSideName, m.TimeLeftInHours));
    /// <summary>
    /// The spread puts the four keys of Teams first and the tapped side after them, five in all.
    /// The offer tap below has the same five, so the two differ by name alone.
    /// </summary>
    public static AnalyticsEvent PickOneBundleOfferInfoViewed(PickOneBundleOfferInfoViewEvent m) =>
        new("pickOneBundle-offer-infoView", [.. Teams(m.EventName, m.LeftSideName, m.RightSideName, m.TimeLeftInHours), ("info_side_tapped", m.TeamSide)]);
    public static AnalyticsEvent PickOneBundleOfferTapped(PickOneBundleOfferPurchaseTapEvent m) =>
        new("pickOneBundle-offer-tap", [.. Teams(m.EventName, m.LeftSideName, m.RightSideName, m.TimeLeftInHours), ("info_side_tapped", m.TeamSide)]);

    // upgrades and training
    public static AnalyticsEvent SelectSkillUpgradeAnalyticEvent(SelectSkillAnalyticEvent m) =>
        new("upgrades-cardInspector-selectSkill", [("skill_chosen", m.SkillChosen.Name), ("skill_skipped", m.SkillSkipped.Name), .. Card(m.CardData)]);
    /// <summary>
    /// FastTrack picks the name and isn't sent as a value: true gives upgradeNow, false gives
    /// upgrade. The new tier goes out as it is here, while the training records pass theirs through
    /// TextOf.
    /// </summary>
    public static AnalyticsEvent UpgradeAnalyticEvent(UpgradeAnalyticEvent m) =>
        new(m.FastTrack ? "upgrades-cardInspector-upgradeNow" : "upgrades-cardInspector-upgrade", [("upgrade_quality", m.NewTier), .. Card(m.CardData)]);
    /// <summary>
    /// Carries the card's id alone, not the full description from Card that the inspector's upgrade
    /// records have.
    /// </summary>
    public static AnalyticsEvent TrainingUpgradeAnalyticEvent(TrainingUpgradeAnalyticEvent m) =>
        new("upgrades-training-upgradeCard", ("upgrade_quality", TextOf(m.NewTier)), ("user_card_id", m.UserCardId));
    /// <summary>
    /// Here upgrade_quality is the tier the card has now, whereas in the record above it is the
    /// tier just reached. Queries over both names must keep them apart.
    /// </summary>
    public static AnalyticsEvent TrainingNotUpgradableCardClickedAnalyticEvent(TrainingNotUpgradableCardClickedAnalyticEvent m) =>
        new("upgrades-training-tapNotReadyCard", ("upgrade_quality", TextOf(m.CurrentTier)), ("user_card_id", m.UserCardId));
    public static AnalyticsEvent TrainingViewOpenedAnalyticEvent() => new("training-view");

    // stamina
    public static AnalyticsEvent RefillStaminaAnalyticEvent(AnalyticRefillStaminaEvent m) => new("Single-Stamina",
        ("RefillCost", m.RefillCost), ("currency-type", m.CurrencyType), ("StaminaLevel", m.StaminaLevel), ("card-name", m.CardName), ("edition", m.Edition),
        ("position", m.Position), ("detailed-position-primary", m.PrimaryPosition), ("Location", m.Location), ("Risk-of-Injury", m.RiskOfInjury));
    /// <summary>
    /// Covers the whole squad, so it has Squad-Stamina-Level and the number of players where the
    /// single refill describes one card. RefillCost, currency-type and Location are common to both.
    /// </summary>
    public static AnalyticsEvent RefillStaminaPurchasedAnalyticEvent(AnalyticTeamRefillStaminaPurchasedAnalyticEvent m) => new("team-refill-purchased",
        ("Squad-Stamina-Level", m.SquadStaminaLevel), ("RefillCost", m.RefillCost), ("currency-type", m.CurrencyType), ("Location", m.Location),
        ("refillType", m.RefillType), ("Refill-Player-Number", m.RefillPlayerNumber));

    /// <summary>
    /// Shared by three records: a key added or renamed here changes all of them at once.
    /// </summary>
    static Props Goods(CardClickedAnalyticEvent m) =>
        [("card_id", m.CardId), ("OVR", m.Ovr), ("cost", m.Cost), ("currency", m.Currency), ("pack_id", m.PackId), ("pack_desc", m.Description)];

    static Props Lack(string location, string resource, float more, string purpose) => [("Location", location), ("resource", resource), ("numberMore", more), ("Purpose", purpose)];

    /// <summary>
    /// The hours are a float and go out unrounded: half an hour left is 0.5. SpecialOfferTap, by
    /// contrast, takes whole hours.
    /// </summary>
    static Props Teams(string name, string left, string right, float hoursLeft) => [("event_name", name), ("side_left", left), ("side_right", right), ("time_left", hoursLeft)];

    /// <summary>
    /// Describes the card as it is when the record is built, with the stats read one by one, so
    /// later upgrades don't alter these numbers. The pitch area is turned into text, while the
    /// position goes out as the player has it. Callers put their own keys in front, which must not
    /// repeat any of these twelve.
    /// </summary>
    static Props Card(CardData card) =>
    [
        ("user_card_id", card.UserCardId), ("card-name", card.CardName), ("edition", card.Edition), ("position", card.Player.Position),
        ("detailed-position-primary", card.PrimaryPitchArea.ToString()), ("attack", card.Stats.Attack), ("pressing", card.Stats.Pressing), ("defense", card.Stats.Defense),
        ("possession", card.Stats.Possession), ("overall_rating", card.OverallRating), ("rarity_level", card.Rarity), ("league_country", card.Player.LeagueCountry),
    ];
}
