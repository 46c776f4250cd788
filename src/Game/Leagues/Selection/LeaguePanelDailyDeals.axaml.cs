using Avalonia.Controls;
using R3;
using Velmora.Game.App;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;

namespace Velmora.Game.Leagues;

/// <summary>The pack of today's deal and the time that is left for it. It leads to the shop.</summary>
public partial class LeaguePanelDailyDeals : Button
{
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly Bus _bus = null!;

    public LeaguePanelDailyDeals()
    {
        InitializeComponent();
        Click += (_, _) => _shop.OpenShop(ShopSections.DailyDeals);
    }

    protected override Type StyleKeyOverride => typeof(Button);

    /// <summary>It is seen only while today's deal is this league's.</summary>
    public void Init(LeagueConfig league)
    {
        _bus.Subscribe<ShopGetLatestEvent>(_ => Show(league)).RegisterTo(this.LifetimeToken());
        Show(league);
    }

    void Show(LeagueConfig league)
    {
        var end = _shop.GetDailyDealsEndingTime();
        IsVisible = _shop.GetCurrentDailyDealsLeagueId() == league.Id && end > _time.GetServerTime();
        Timer.Init(IsVisible ? end : null, () => IsVisible = false);
        if (!IsVisible || _shop.LeaguePackOffers?.PacksList.FirstOrDefault()?.Pack.PackContent.MachineName is not { Length: > 0 } pack) return;
        if (RewardUtils.PacksEditionConfig.TryGetPackDailyDealAssetRef(pack, out var picture)) Pack.Source = picture.Image;
    }
}
