using Velmora.Game.Backend;

namespace Velmora.Game.TalentScout;

/// <summary>How a signing has ended. With neither flag it has failed at the server.</summary>
public readonly record struct BuyTalentScoutEvent(bool Succeed, bool NotEnoughCurrency, CurrencyType CurrencyType, Recommendation? Card = null);

/// <summary>How a gift has ended. With neither flag it has failed at the server.</summary>
public readonly record struct SendTalentScoutAsGiftEvent(bool Succeed, bool NotEnoughCurrency, CurrencyType CurrencyType, Recommendation? Card = null);

/// <summary>The first card was passed.</summary>
public readonly record struct RejectTalentScoutEvent;

/// <summary>The service has become ready, or has other cards now.</summary>
public readonly record struct TalentScoutDealEvent;

/// <summary>The reward track has been fetched anew.</summary>
public readonly record struct TalentScoutTrackEvent;

public enum ETalentScoutEvent
{
    Buy = 0,
    SendGift = 1,
    ReceiveGift = 2,
}

public readonly record struct TalentScoutAnalyticEvent(ETalentScoutEvent EventType, bool IsTopDrop, int OVR, string CardId, string Currency, int Price);

public readonly record struct TalentScoutViewAnalyticEvent;

/// <summary>The player has asked what the points are for.</summary>
public readonly record struct TalentScoutRewardTrackTriggeredAnalyticEvent;

/// <summary>The player has asked what the tokens are for.</summary>
public readonly record struct TalentScoutTokensTriggeredAnalyticEvent;
