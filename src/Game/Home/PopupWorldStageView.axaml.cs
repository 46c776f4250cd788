/*
 * Shows one popup in three guises, chosen by the state in its info: the running event, its end, or
 * the end of its shop. OnInitializeAsync stores that state, OnOpenAsync takes the animation and
 * the texts from it, and OnCloseAsync clears the matching flag in StageEventService. The state
 * therefore has to be stored before the opening and kept until the close. The countdown doesn't
 * follow the state but the active event itself.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.UI;

namespace Velmora.Game.Home;

public sealed record PopupWorldStageViewInfo(PopupWorldStageView.EPopupWorldStageViewState ViewState);

/// <summary>Explains the stage event while it runs, and tells once of its end and once of its shop's.</summary>
public partial class PopupWorldStageView : VelmoraBaseView<PopupWorldStageViewInfo>
{
    const string StagePack = "world_stage_pack";

    [Inject] readonly StageEventService _stage = null!;
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly DateTimeUtil _time = null!;

    EPopupWorldStageViewState _state;

    public PopupWorldStageView() => InitializeComponent();

    public enum EPopupWorldStageViewState { Normal, Ended, Conversion }

    protected override void OnInjected()
    {
        Close.Click += (_, _) => Detached.Run(() => _views.HideViewAsync(this));
        Pack.Source = RewardUtils.GetRewardSprite(StagePack, isHD: true);
        Tokens.Source = RewardUtils.GetCurrencyStackOfferSprite(CurrencyType.WORLD_STAGE_CURRENCY);
        Over.Source = RewardUtils.GetCurrencyNotAvailableSprite(CurrencyType.WORLD_STAGE_CURRENCY);
        Shine.Fill = CardLook.Shine(RewardUtils.RewardConfig.GetShineColor(RewardKinds.StageCurrency));
    }

    protected override Task OnInitializeAsync(PopupWorldStageViewInfo info, CancellationToken token)
    {
        _state = info.ViewState;
        return Task.CompletedTask;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        Animator.Set("ScreenState", _state);
        // Normal reads the StageInfo terms. The other states put the enum member's name into the
        // key, so Ended gives Popups/StageEnded_Title, and renaming a member changes the key that
        // is looked up.
        var terms = _state == EPopupWorldStageViewState.Normal ? "Popups/StageInfo" : $"Popups/Stage{_state}";
        Popup.Header = Terms.Get(terms + "_Title");
        // its shop outlives the event by some days
        Description.SetTerm(_state == EPopupWorldStageViewState.Ended && _shop.HasWorldStagePackOffers ? "Popups/StageEnded_ShopDesc" : terms + "_Desc");
        // The end is judged by the server's time; without an event, or with one that is over, the
        // countdown is hidden.
        if (_stage.GetActiveStageEvent() is { } running && !running.EventEnded(_time.GetServerTime())) Countdown.Init(running.EndDate);
        else Countdown.IsVisible = false;
        // Detached, so the popup opens without waiting for the wallet.
        if (_state == EPopupWorldStageViewState.Conversion) Detached.Run(() => _player.RefreshPlayerWallet());
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        // The flags are cleared at the close, not at the opening. The reset to Normal has to come
        // after both checks, because they read the state.
        if (_state == EPopupWorldStageViewState.Conversion) _stage.MarkShopEventSeen();
        if (_state == EPopupWorldStageViewState.Ended) _stage.MarkEndEventSeen();
        _state = EPopupWorldStageViewState.Normal;
        return base.OnCloseAsync(isInstant, token);
    }
}
