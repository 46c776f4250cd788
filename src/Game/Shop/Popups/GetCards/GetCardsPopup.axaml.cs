using R3;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>Where the cards for a set of the album come from: packs to buy, and for a country its league.</summary>
public partial class GetCardsPopup : VelmoraBaseView<GetCardsPopup.GetCardsPopupInfo>
{
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly Bus _bus = null!;

    GetCardsPopupInfo _info = null!;
    LeagueTierConfig? _tier;

    public GetCardsPopup() => InitializeComponent();

    /// <param name="CountryCode">Of a country's set.</param>
    /// <param name="OnCloseCallback">Called when the player closes this popup, and when the deal of one of its packs closes.</param>
    /// <param name="OnPlayLeagueCallback">The country's league has been selected.</param>
    public sealed record GetCardsPopupInfo(
        List<CardPackShop> CardPackShopList, string? CountryCode = null, Action? OnCloseCallback = null, Action? OnPlayLeagueCallback = null,
        Action? OnOfferPreviewOpenCallback = null, Action? OnPurchaseSuccessCallback = null);

    protected override void OnInjected()
    {
        // what is missing for a pack leads to the shop
        _states.CurrentStateRp.Skip(1).Subscribe(_ => Leave(null)).RegisterTo(this.LifetimeToken());
        // a purchase may have used up the day's limit, or another day has begun
        _bus.Subscribe<ShopGetLatestEvent>(_ => ShowPacks()).RegisterTo(this.LifetimeToken());
        Close.Click += (_, _) => Leave(_info.OnCloseCallback);
        League.Click += (_, _) =>
        {
            _leagues.SelectLeague(_leagues.SelectedRegionId, _tier!.LeagueId, _tier.Id);
            Leave(_info.OnPlayLeagueCallback);
        };
    }

    protected override Task OnInitializeAsync(GetCardsPopupInfo info, CancellationToken token)
    {
        _info = info;
        ShowLeague();
        ShowPacks();
        return Task.CompletedTask;
    }

    bool IsOfCountry(string? code) => !string.IsNullOrEmpty(_info.CountryCode) && code?.Replace('_', '-') == _info.CountryCode.Replace('_', '-');

    void ShowLeague()
    {
        (var league, _tier) = _leagues.UnlockedLeagues.UnlockedLeaguesData
            .Select(unlocked => (League: _leagues.Config.FindLeagueConfig(unlocked.LeagueId), Tier: _leagues.GetTierConfig(unlocked.CurrentTierId)))
            .FirstOrDefault(found => IsOfCountry(found.League?.CountryCode) && found.Tier != null);
        League.IsVisible = _tier != null;
        if (_tier != null) League.SetData(league!, _tier);
    }

    /// <summary>Today's packs of the country come first.</summary>
    void ShowPacks()
    {
        var ofCountry = (_shop.LeaguePackOffers?.PacksList ?? []).FindAll(offer => IsOfCountry(RewardUtils.PacksEditionConfig.GetPackData(offer.Pack.PackContent.MachineName).Flags));
        foreach (var offer in ofCountry) offer.Pack.CanPurchase = offer.CanPurchase;
        List<CardPackShop> packs = [.. ofCountry.Select(offer => offer.Pack).Reverse(), .. _info.CardPackShopList];
        foreach (var shown in Packs.Children.ToList()) shown.Destroy();
        Empty.IsVisible = packs.Count == 0;
        foreach (var (index, pack) in packs.Index())
        {
            var button = _instantiator.Instantiate<CardPackButton>();
            Packs.Children.Add(button);
            button.SetData(pack, index, _ => Detached.Run(() => ShowDeal(pack)), doIntro: true, pack.CanPurchase);
            button.SetExpiration(pack.EndTime, ended => ended.IsVisible = false);
        }
    }

    async Task ShowDeal(CardPackShop pack)
    {
        var deal = SquadBuildingDailyDealPopupInfo.For(pack) with { OnCloseCallback = _info.OnCloseCallback, OnSuccessCallback = _info.OnPurchaseSuccessCallback };
        if (await _views.ShowViewAsync(EViewKey.SquadBuildingDailyDealPopup, deal) is { IsOpen: true }) _info.OnOfferPreviewOpenCallback?.Invoke();
    }

    void Leave(Action? callback)
    {
        callback?.Invoke();
        Detached.Run(() => _views.DestroyViewAsync(this));
    }
}
