using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Shop;

namespace Velmora.Game.Home;

/// <param name="OnConfirmAction">Called when the player has bought what was missing.</param>
public sealed record GetMoreResourcePopupInfo(CurrencyType CurrencyType, int MissingAmount, Action? OnConfirmAction, string AnalyticsPurpose);

/// <summary>Nothing is sold yet: who lacks something is only told so.</summary>
public sealed class ShopService(IGameStateService states, MissingResources missingResources)
{
    /// <summary>Home can show offers that are known from an earlier load.</summary>
    public bool HasSpecialOffers => false;

    /// <summary>The shop's tab has a dot while this is false; a change is told by <see cref="ShopDailyRewardStatusChangedEvent"/>.</summary>
    public bool IsFreeGemsClaimed { get; set; } = true;

    public bool IsInAllCardsPopup { get; set; }

    public ShopSections NextShopEntryGoToSection { get; set; } = ShopSections.None;

    public Task GetLatest(bool forceUpdate, CancellationToken token) => Task.CompletedTask;

    public void OpenShop(CurrencyType currency)
    {
        NextShopEntryGoToSection = ShopSection.Selling(currency);
        Detached.Run(() => states.SetStateAsync(EGameState.Shop));
    }

    /// <param name="onOpenShop">Called when the player goes to the shop.</param>
    public void ProcessGenericGetMoreCurrencyPopup(CurrencyType currency, Action? onOpenShop = null) => missingResources.Tell(currency);

    public void ShowMissingResource(GetMoreResourcePopupInfo info) => missingResources.Tell(info.CurrencyType);
}
