/*
 * Makes the records of the talent scout, the versus event and the swaps. The scout's buy, send and
 * receive records share the keys from Find, and the four swap records that describe a swap begin
 * with those from Swap. Nothing is stored or sent here.
 */
using Velmora.Game.Events;
using Velmora.Game.TalentScout;
using Props = (string Key, object? Value)[];

namespace Velmora.Game.Analytics;

/// <summary>The talent scout, the versus event and swaps.</summary>
public static partial class AnalyticsEvents
{
    public static AnalyticsEvent TalentScoutViewAnalyticEvent() => new("talentScout-view");
    /// <summary>
    /// Buying, sending and receiving differ by name only; the message itself doesn't say which it
    /// was, so the choice of method decides.
    /// </summary>
    public static AnalyticsEvent BuyTalentScoutAnalyticEvent(TalentScoutAnalyticEvent m) => new("talentScout-pennant-buy", Find(m));
    public static AnalyticsEvent SendTalentScoutAsGiftAnalyticEvent(TalentScoutAnalyticEvent m) => new("talentScout-gift-send", Find(m));
    public static AnalyticsEvent ReceiveTalentScoutGiftAnalyticEvent(TalentScoutAnalyticEvent m) => new("talentScout-gift-receive", Find(m));
    public static AnalyticsEvent DueloBannerTapped() => new("duelo-homeScreen-banner-tap");
    public static AnalyticsEvent DueloSidePicked(DueloChooseSide m) => new("duelo-pickYourSide-chooseSide", ("side", m.Side));
    /// <summary>
    /// The names change on the way: the message's SourceName goes out as Duelo and its Level as
    /// rank.
    /// </summary>
    public static AnalyticsEvent DueloIndividualProgression(DueloLevelUpAnalyticEvent m) => new("duelo-individual-prog", ("Duelo", m.SourceName), ("rank", m.Level));
    public static AnalyticsEvent SwapsWidgetClicked() => new("swaps-overview-tapToView");
    public static AnalyticsEvent SwapsOverviewTileClicked(SwapsOverviewTileClickedAnalyticEvent m) =>
        new("swaps-swap-tapToView", Swap(m.SwapName, m.Difficulty, m.Repeatable, m.TimeLeftInHours));
    /// <summary>
    /// Adds the rating of the placed card to the four keys of the swap. The removal below has no
    /// such key, so it can't be told from that record which rating left.
    /// </summary>
    public static AnalyticsEvent SwapsPlacedCard(SwapsPlacedCardAnalyticsEvent m) =>
        new("swaps-swap-placeCard", [.. Swap(m.SwapName, m.Difficulty, m.Repeatable, m.TimeLeftInHours), ("OVR_placed", m.CardOVR)]);
    public static AnalyticsEvent SwapsRemovedCard(SwapsRemovedCardAnalyticsEvent m) =>
        new("swaps-swap-removeCard", Swap(m.SwapName, m.Difficulty, m.Repeatable, m.TimeLeftInHours));
    /// <summary>
    /// The four keys of the swap come first, then what was given and what came back. The average is
    /// of the swapped cards, the maximum of the reward.
    /// </summary>
    public static AnalyticsEvent SwapsConfirmSwapCompletion(SwapsConfirmSwapAnalyticsEvent m) => new("swaps-swap-confirmSwap",
        [.. Swap(m.SwapName, m.Difficulty, m.Repeatable, m.TimeLeftInHours), ("avg_OVR_swapped_cards", m.CardsAverageOVR), ("cards_burned", m.CardsBurned),
        ("cards_received", m.CardsRewarded), ("max_OVR_reward", m.HighestOVRFromReward)]);

    static Props Find(TalentScoutAnalyticEvent m) => [("isTopDrop", m.IsTopDrop), ("OVR", m.OVR), ("card_id", m.CardId), ("currency", m.Currency), ("price", m.Price)];

    /// <summary>
    /// The order of the arguments matters: name and difficulty are both strings, so swapping them
    /// compiles and sends wrong values.
    /// </summary>
    static Props Swap(string name, string difficulty, bool isRepeatable, float hoursLeft) =>
        [("swap_name", name), ("difficulty", difficulty), ("is_repeatable", isRepeatable), ("hours_remaining", hoursLeft)];
}
