using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Shop;

/// <summary>The ways into the shop, and the buttons of its special offers.</summary>
public sealed partial class ShopService
{
    const string DefaultTemplate = "default";
    const string SmallerTemplate = "_smaller";
    const double SecondsBeforeShop = 0.5;

    /// <summary>The shop's page takes this when it opens, and clears it.</summary>
    public ShopSections? NextShopEntryGoToSection { get; set; }

    /// <summary>The list of all cards to sell is open.</summary>
    public bool IsInAllCardsPopup { get; set; }

    /// <summary>Nothing leads out of a match or a running season.</summary>
    public bool IsOutOfReach =>
        _states.CurrentStateRp.CurrentValue is EGameState.PreMatch or EGameState.HalfTime || _views.IsOpen(EViewKey.QuickMatchExperience);

    /// <summary>At the section that sells the currency. Where the shop is out of reach, the currency is sold on the spot.</summary>
    public void OpenShop(CurrencyType currency)
    {
        if (IsOutOfReach) ShowMissingResource(new(currency, MissingAmount: 0));
        else OpenShop(ShopSection.Selling(currency) is var section and not ShopSections.None ? section : ShopSections.DailyDeals);
    }

    public void OpenShop(ShopSections section)
    {
        NextShopEntryGoToSection = section;
        Detached.Run(() => _states.SetStateAsync(EGameState.Shop));
    }

    /// <param name="onOpenShop">Called when the player goes to the shop.</param>
    public void ProcessGenericGetMoreCurrencyPopup(CurrencyType currency, Action? onOpenShop = null) => Detached.Run(() =>
        _views.ShowViewAsync(EViewKey.GetMoreCurrency, new GetMoreCoinsPopupInfo(currency, wanted => Detached.Run(() => GetMore(wanted, onOpenShop)), CloseGetMoreCurrency)));

    public void ShowMissingResource(GetMoreResourcePopupInfo info) => Detached.Run(() => _views.ShowViewAsync(EViewKey.MissingResource, info));

    /// <summary>The template of the offer's button; the default one where its own is missing. None when the token has ended.</summary>
    public async Task<Template?> LoadSpecialOfferButton(SpecialOffer offer, CancellationToken token, bool fromMainMenu = false)
    {
        var name = ShopCheats.DebugSpecialOfferTemplate is { Length: > 0 } forced ? forced
            : offer.Template + (fromMainMenu ? SmallerTemplate : "") is { Length: > 0 } own ? own
            : DefaultTemplate;
        if (name == DefaultTemplate || _catalogue.Exists(name)) return await LoadSpecialOfferButton(name, token);
        TinyLog.Error($"Could not found {name} template for special offer button. Fallback to default template.");
        return await LoadSpecialOfferButton(DefaultTemplate, token);
    }

    public async Task<Template?> LoadSpecialOfferButton(string templateName, CancellationToken token)
    {
        var template = _catalogue.Exists(templateName) ? await _catalogue.LoadAsync<Template>(templateName) : null;
        if (template == null) TinyLog.Error($"Could not found {templateName} template for special offer button");
        return token.IsCancellationRequested ? null : template;
    }

    void CloseGetMoreCurrency() => Detached.Run(() => _views.HideViewAsync(EViewKey.GetMoreCurrency));

    /// <summary>The player has chosen to get more.</summary>
    async Task GetMore(CurrencyType currency, Action? onOpenShop)
    {
        CloseGetMoreCurrency();
        onOpenShop?.Invoke();
        await _frames.Delay(SecondsBeforeShop);
        OpenShop(currency);
    }
}
