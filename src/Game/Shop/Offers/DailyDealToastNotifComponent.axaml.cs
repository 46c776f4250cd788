using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>The toast with today's league pack. It stays until it is taken back or the deals end; a press leads to them.</summary>
public partial class DailyDealToastNotifComponent : UserControl
{
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly Frames _frames = null!;

    readonly TaskCompletionSource _closed = new();

    public DailyDealToastNotifComponent()
    {
        InitializeComponent();
        Deal.Click += (_, _) => _shop.OpenShop(ShopSections.DailyDeals);
    }

    /// <summary>Ends when the toast has gone, whatever the reason.</summary>
    public async Task Play()
    {
        if (_shop.GetDailyDealsEndingTime() is { } end)
        {
            Message.SetTerm("SquadsMenu/DailyDeal_Toast", ("COUNTRY_VALUE", _leagues.CurrentLeague is { } league ? Terms.Get(league.FullNameLocalizationTerm) : ""));
            if (_shop.LeaguePackOffers?.PacksList is [var first, ..] && RewardUtils.PacksEditionConfig.TryGetPackDailyDealAssetRef(first.Pack.PackContent.MachineName, out var picture))
                Pack.Source = picture.Image;
            Timer.Init(end, Close);
            await _closed.Task.WaitAsync(this.LifetimeToken());
            await new Animator(this, _frames).PlayAsync("outro", Durations.Quick);
        }
        this.Destroy();
    }

    public void Close() => _closed.TrySetResult();
}
