/*
 * Shows the two-team offer on the home screen and opens its view when pressed. Init decides
 * whether the tile is active and draws it; later shop refreshes can only switch it off. The event
 * is read from the shop at each use, so a press may find another one than was drawn.
 */
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>Home's tile for the two-team offer. It leaves by itself when there is no side to pick any more.</summary>
public partial class HomePickOneBundleWidget : HomeWidget, IDisposable
{
    [Inject] readonly PickOneBundleConfig _config = null!;
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly Bus _bus = null!;

    IDisposable? _refreshes;

    public HomePickOneBundleWidget()
    {
        InitializeComponent();
        TwoTeams.Click += (_, _) => Detached.Run(OnClick);
    }

    PickOneBundleEventData? Match => _shop.LatestPickOneBundleResponse?.Event;

    public void Init(Action onEnded)
    {
        Init();
        // Subscribes once, however often Init runs. With "&=" a refresh can't bring back a tile
        // that Init left inactive.
        _refreshes ??= _bus.Subscribe<ShopGetLatestEvent>(_ => IsActive &= Match.CanPurchaseOffer(_time.GetServerTime()));
        // The second check also ensures two teams with a look for each, on which the indexing
        // below and the "!" in PackOf rely.
        IsActive = Match.CanPurchaseOffer(_time.GetServerTime()) && Match.IsVisualConfigValid(_config);
        if (!IsActive) return;
        (LeftPack.Source, RightPack.Source) = (PackOf(Match!.Teams[0]), PackOf(Match.Teams[1]));
        TwoTeams.Face.SetTitle(Match.GetMainOfferTitleLoc(_config));
        TwoTeams.Timer.Init(Match.EndTime, onEnded);
    }

    public void Dispose() => _refreshes?.Dispose();

    IImage? PackOf(PickOneBundleTeamData team) =>
        RewardUtils.PacksEditionConfig.GetPackData(_config.FindVisualConfig(team.AssetId)!.CardPackKey).PackOpeningMaterials?.RewardSprite.Image;

    async Task OnClick()
    {
        // Fails for no event as well as for fewer than two teams.
        if (Match is not { Teams: [var left, var right, ..] } match)
        {
            IsActive = false;
            return;
        }
        _bus.Publish(new HomeScreenPickOneBundleTappedEvent(match.EventName, left.TeamName, right.TeamName, match.GetHoursLeft(_time.GetServerTime())));
        await _views.ShowViewAsync(EViewKey.PickOneBundle);
    }
}
