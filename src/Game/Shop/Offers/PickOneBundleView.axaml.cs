/*
 * Draws a two-team event and leads a press on a tile to the popup with that team's bundle.
 * OnOpenAsync hides the bars, subscribes and calls UpdateView, which runs again at each
 * ShopGetLatestEvent, so the screen follows the shop's latest response. UpdateView also stores the
 * event's id in the preferences, where IsDue looks to decide whether the view comes by itself.
 * After a purchase the callback asks for a forced refresh of the shop.
 */
using Avalonia;
using Avalonia.Media;
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>Two teams side by side, each with its bundle, of which the player may buy one. After the end it tells who has won.</summary>
public partial class PickOneBundleView : VelmoraBaseView
{
    /// <summary>In the preference store: the event that the player saw last, and the last one that he saw ended.</summary>
    public const string LastShownKey = "LastHomePickOneBundleEvent", LastEndedKey = "LastEndedPickOneBundleEvent";

    const string Texts = "MarketMenu/MatchOffer/";

    [Inject] readonly PickOneBundleConfig _config = null!;
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly PreferenceStore _preferences = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>
    /// Holds the borrowed bar visibility and the subscriptions, which all end together when the
    /// view closes.
    /// </summary>
    readonly Bag _whileOpen = new();

    /// <summary>
    /// What UpdateView drew last. A press works with this event, so the popup gets the one on
    /// screen.
    /// </summary>
    PickOneBundleEventData? _match;

    public PickOneBundleView() => InitializeComponent();

    /// <summary>The view comes by itself once while the player can buy, and once after the end when he has bought.</summary>
    public static bool IsDue(PickOneBundleEventData? match, PickOneBundleConfig config, PreferenceStore preferences, DateTime now) =>
        match.IsVisualConfigValid(config) && (match.IsOfferPurchased()
            ? match.IsExpired(now) && preferences.GetText(LastEndedKey) != match.EventId
            : match.IsActive(now) && preferences.GetText(LastShownKey) != match.EventId);

    protected override void OnInjected()
    {
        // The numbers are places in Teams: the left tile stands for the first team, the right for
        // the second.
        LeftTile.Click += (_, _) => Detached.Run(() => OnTileClick(LeftTile, 0));
        RightTile.Click += (_, _) => Detached.Run(() => OnTileClick(RightTile, 1));
        Close.Click += (_, _) => Leave();
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _sounds.Post("AUE_UI_GLOBAL_TEXTAPPEAR");
        _bars.TopBarVisibility.Borrow(false).AddTo(_whileOpen);
        _bars.TabBarVisibility.Borrow(false).AddTo(_whileOpen);
        // missing gems lead to the shop
        _states.CurrentStateRp.Skip(1).Subscribe(_ => Leave()).AddTo(_whileOpen);
        _bus.Subscribe<ShopGetLatestEvent>(_ => UpdateView()).AddTo(_whileOpen);
        UpdateView();
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _whileOpen.Dispose();
        return base.OnCloseAsync(isInstant, token);
    }

    void Leave() => Detached.Run(() => _views.DestroyViewAsync(this));

    void UpdateView()
    {
        _match = _shop.LatestPickOneBundleResponse?.Event;
        // The event may still be null here; the general title is shown then.
        Title.SetTerm(_match.GetMainOfferTitleLoc(_config));
        // Without two teams nothing but the title is drawn, and no event is marked as shown.
        if (_match is not { Teams: [var left, var right, ..] } match) return;
        var now = _time.GetServerTime();
        var (leftLook, rightLook) = (_config.FindVisualConfig(left.AssetId), _config.FindVisualConfig(right.AssetId));
        // Both tiles get the same answer, since one purchase closes the choice for both.
        LeftTile.Init(left, leftLook, match.CanPurchaseOffer(now));
        RightTile.Init(right, rightLook, match.CanPurchaseOffer(now));
        if (leftLook != null && rightLook != null) Versus.Foreground = InTwoColors(rightLook.MainColor, leftLook.MainColor);
        Scores.Init(left, right, _config);
        // Without an end the timer gets the present moment. When time runs out, the callback only
        // hides the timer and closes the tiles; the result waits for the next UpdateView.
        Timer.Init(match.EndTime ?? now, () => Timer.IsVisible = LeftTile.IsEnabled = RightTile.IsEnabled = false);
        Description.SetTerm(Texts + (match.IsOfferPurchased() ? "Picked" : "OnlyOne"));
        // Keeps IsDue from bringing the view again for this event while it runs.
        _preferences.Set(LastShownKey, match.EventId);
        Result.IsVisible = !match.IsActive(now);
        // after the end it speaks of his bundle
        Description.IsVisible = !Result.IsVisible || match.IsOfferPurchased();
        if (!Result.IsVisible) return;
        // Null stands for a draw: 120 to 120 gives null, 130 to 120 the left team.
        ShowResult(left.CurrentScore == right.CurrentScore ? null : left.CurrentScore > right.CurrentScore ? left : right);
        // Stored apart from the last shown event, so a buyer who saw the view only during the
        // event still gets it once after the end.
        _preferences.Set(LastEndedKey, match.EventId);
    }

    /// <summary>They meet between the V and the S.</summary>
    static LinearGradientBrush InTwoColors(Color first, Color second) =>
        new() { EndPoint = new(1, 0, RelativeUnit.Relative), GradientStops = { new(first, 0.54), new(second, 0.54) } };

    /// <summary>
    /// Has to run after UpdateView has set the description, because it replaces that text.
    /// </summary>
    void ShowResult(PickOneBundleTeamData? winner)
    {
        if (winner == null) ResultTitle.SetTerm(Texts + "Title/Draw");
        else ResultTitle.SetTerm(Texts + "Title/Winner", ("PARAM_VALUE", PickOneBundleUtils.GetTeamName(winner, _config.FindVisualConfig(winner.AssetId))));
        // The text is visible only to a player who bought a bundle, so a winner that he didn't buy
        // means that his own team lost.
        Description.SetTerm(Texts + "Description/" + (winner == null ? "Draw" : winner.SpecialOffer?.Purchased == true ? "Winner" : "Loser"));
    }

    /// <summary>While the shop is refreshed, the offer may be another in a moment.</summary>
    async Task OnTileClick(PickOneBundleTile tile, int side)
    {
        // Checks both tiles, so a press on one can't start a second popup while the other still
        // waits.
        if (LeftTile.IsBusy() || RightTile.IsBusy()) return;
        if (_shop.IsUpdating)
        {
            // The player may leave during the wait, and then no popup must open.
            await tile.WhileBusy(() => _shop.GetLatest(forceUpdate: false));
            if (!IsOpen) return;
        }
        // Checked after the wait, because a refresh or the timer may have closed the tile or
        // replaced the event meanwhile.
        if (!tile.IsEnabled || _match is not { Teams: [var left, var right, ..] } match) return;
        var team = match.Teams[side];
        _bus.Publish(new PickOneBundleOfferInfoViewEvent(match.EventName, left.TeamName, right.TeamName, match.GetHoursLeft(_time.GetServerTime()), side == 0 ? "left" : "right"));
        // The tile isn't marked as bought here: the purchase shows when the forced refresh brings
        // a new event and UpdateView draws it.
        await _views.ShowViewAsync(EViewKey.SquadBuildingDailyDealPopup, new SquadBuildingDailyDealPopupInfo
        {
            DealType = SquadBuildingDailyDealPopupInfo.EDealType.PickOneBundle,
            PickOneBundleEventData = match,
            PickOneBundleTeamData = team,
            PickOneBundleVisualConfig = _config.FindVisualConfig(team.AssetId),
            OnSuccessCallback = () => Detached.Run(() => _shop.GetLatest(forceUpdate: true)),
        });
    }
}
