using Velmora.Game.Backend;

namespace Velmora.Game.Shop;

/// <param name="CurrencyType">What is missing.</param>
/// <param name="OnConfirmAction">Called when the player has bought what was missing, or has agreed to <see cref="OverridenPrice"/>; the popup has closed by then.</param>
public sealed record GetMoreResourcePopupInfo(CurrencyType CurrencyType, int MissingAmount, Action? OnConfirmAction = null, string AnalyticsPurpose = "")
{
    /// <summary>Called whatever has closed the popup, and before <see cref="OnConfirmAction"/>.</summary>
    public Action? OnCloseAction { get; init; }

    /// <summary>What experience or talent tokens cost. The shop doesn't sell those: the caller pays.</summary>
    public OverridenPriceInfo? OverridenPrice { get; init; }

    /// <summary>What the caller will take besides.</summary>
    public int Coins { get; init; }

    /// <summary>The opener's own way to the shop, for what can't be bought on the spot. It gets what is missing.</summary>
    public Action<CurrencyType>? GetMoreAction { get; init; }

    /// <summary>Another term for the button that buys.</summary>
    public string? OverrideBuyLoc { get; init; }
}

public sealed record OverridenPriceInfo(CurrencyType CurrencyType, int Price);
