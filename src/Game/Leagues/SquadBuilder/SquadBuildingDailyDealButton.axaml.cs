/*
 * Offers one purchase at a time beside the league's squad, and opens its popup when pressed.
 * GetDeal picks the offer afresh on each call, so Init, which shows it, and OnDailyDealClicked,
 * which opens it, keep no copy. Init has to run again whenever the shop's data changes; the
 * popup's callbacks see to that after closing and after a purchase.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;

namespace Velmora.Game.Leagues;

/// <summary>Sells cards beside a league's squad: the pack of the league's event, or else the league's own, or else the day's special offer.</summary>
public partial class SquadBuildingDailyDealButton : Button
{
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly StageEventService _stage = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly IViewService _views = null!;

    public SquadBuildingDailyDealButton()
    {
        InitializeComponent();
        Click += (_, _) => OnDailyDealClicked();
    }

    /// <summary>
    /// Avalonia finds a control's theme by its type, so without this the subclass would not get the
    /// look of a Button.
    /// </summary>
    protected override Type StyleKeyOverride => typeof(Button);

    /// <summary>Hidden until there is an offer. When all is sold it keeps its picture, and can't be pressed.</summary>
    public void Init()
    {
        var deal = GetDeal();
        // Set first, because the visibility and the news mark below are worked out from it.
        IsEnabled = deal != null;
        IsVisible = _player.GetFtueCompletionStatus() && (IsEnabled || IsVisible);
        News.IsVisible = IsEnabled && !_leagues.SquadBuildingOfferClicked;
        // Leaves before the picture and label are touched, which is how a sold-out button keeps
        // them.
        if (deal == null) return;
        Picture.Source = RewardUtils.GetRewardSprite(deal.MachineName, isHD: true);
        Label.SetTerm(deal.SpecialOffer == null ? "SquadsMenu/DailyDeal_Tag" : "Leagues/Squad/BTN/Offer");
    }

    SquadBuildingDailyDealPopupInfo? GetDeal() =>
        (GetEventPackOffer() ?? GetLeaguePackOffer()) is { } pack ? SquadBuildingDailyDealPopupInfo.For(pack)
        : _shop.TryGetDailySpecialDeal(out var offer) ? new() { SpecialOffer = offer, MachineName = offer.NameID }
        : null;

    /// <summary>
    /// Offers loaded for a league other than the selected one are ignored, and so are packs not
    /// priced in gems.
    /// </summary>
    CardPackShop? GetLeaguePackOffer() => _shop.LeaguePackOffers is { } offers && offers.LeagueId == _leagues.SelectedLeagueId
        ? offers.PacksList.Find(offer => offer is { Pack.Currency: CurrencyType.GEMS, CanPurchase: true })?.Pack
        : null;

    CardPackShop? GetEventPackOffer() => _stage.IsOfLeague(_leagues.CurrentLeague?.CountryCode)
        ? _shop.GetCardPacksCanPurchaseWithCurrency(CurrencyType.WORLD_STAGE_CURRENCY).FirstOrDefault(pack => pack.CanPurchase)
        : null;

    void OnDailyDealClicked()
    {
        // The offer may have gone since Init last ran; then nothing opens.
        if (GetDeal() is not { } deal) return;
        // Takes the news mark away at the next Init, which the popup's closing brings.
        _leagues.SquadBuildingOfferClicked = true;
        Detached.Run(() => _views.ShowViewAsync(
            EViewKey.SquadBuildingDailyDealPopup, deal with { OnCloseCallback = Init, OnSuccessCallback = () => Detached.Run(RefreshShop) }));
    }

    async Task RefreshShop()
    {
        // Both sections must have arrived before Init, or it could choose from stale offers.
        await Task.WhenAll(_shop.PartialUpdate(ShopSections.DailyDeals), _shop.PartialUpdate(ShopSections.SpecialOffers));
        Init();
    }
}
