using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;

namespace Velmora.Game.Leagues;

/// <summary>The pack of today's deal and the time that is left for it. It leads to the shop.</summary>
public partial class LeaguePanelDailyDeals : Button
{
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly DateTimeUtil _time = null!;

    public LeaguePanelDailyDeals()
    {
        InitializeComponent();
        Click += (_, _) => _shop.OpenShop(ShopSections.DailyDeals);
    }

    public event Action? TimerExpired;

    protected override Type StyleKeyOverride => typeof(Button);

    /// <summary>It is seen only while the shop has a deal that hasn't ended.</summary>
    public void Init(bool isWanted)
    {
        var end = _shop.GetDailyDealsEndingTime();
        IsVisible = isWanted && end > _time.GetServerTime();
        Timer.Init(IsVisible ? end : null, Expire);
        if (!IsVisible || _shop.LeaguePackOffers?.PacksList.FirstOrDefault()?.Pack.PackContent.MachineName is not { Length: > 0 } pack) return;
        if (RewardUtils.PacksEditionConfig.TryGetPackDailyDealAssetRef(pack, out var picture)) Pack.Source = picture.Image;
    }

    void Expire()
    {
        IsVisible = false;
        TimerExpired?.Invoke();
    }
}
