using Velmora.Game.TalentScout;
using Props = (string Key, object? Value)[];

namespace Velmora.Game.Analytics;

/// <summary>The talent scout, the versus event and swaps.</summary>
public static partial class AnalyticsEvents
{
    public static AnalyticsEvent TalentScoutViewAnalyticEvent() => new("talentScout-view");
    public static AnalyticsEvent BuyTalentScoutAnalyticEvent(TalentScoutAnalyticEvent m) => new("talentScout-pennant-buy", Find(m));
    public static AnalyticsEvent SendTalentScoutAsGiftAnalyticEvent(TalentScoutAnalyticEvent m) => new("talentScout-gift-send", Find(m));
    public static AnalyticsEvent ReceiveTalentScoutGiftAnalyticEvent(TalentScoutAnalyticEvent m) => new("talentScout-gift-receive", Find(m));

    static Props Find(TalentScoutAnalyticEvent m) => [("isTopDrop", m.IsTopDrop), ("OVR", m.OVR), ("card_id", m.CardId), ("currency", m.Currency), ("price", m.Price)];
}
