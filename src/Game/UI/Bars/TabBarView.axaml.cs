using Avalonia.Controls;
using R3;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.UI;

/// <summary>A screen wants the tabs, or wants them out of the way of a drag.</summary>
public readonly record struct DragUiModeActivationEvent(bool IsActive);

/// <summary>The tabs below every main screen. Each leads to the game state in its <c>Tag</c>; while one change runs, further presses do nothing.</summary>
public partial class TabBarView : BarView
{
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly Bus _bus = null!;

    RadioButton? _lit;
    bool _isChangingState;

    public TabBarView()
    {
        InitializeComponent();
        foreach (var tab in Tabs.Children.Cast<RadioButton>())
            tab.Click += (_, _) => Detached.Run(() => Press((EGameState)tab.Tag!));
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _bars.TabBarState.Subscribe(SetState).RegisterTo(CloseCancellationToken);
        _bars.TabBarVisibility.Subscribe(isShown => Detached.Run(() => Slide(Bar, isShown))).RegisterTo(CloseCancellationToken);
        _bars.TabBarInteractivity.Subscribe(canPress => Tabs.IsHitTestVisible = canPress).RegisterTo(CloseCancellationToken);
        _bus.Subscribe<DragUiModeActivationEvent>(drag => _bars.TabBarVisibility.Value = drag.IsActive).RegisterTo(CloseCancellationToken);
        return base.OnOpenAsync(token);
    }

    void SetState(BarsState state)
    {
        Highlight(state);
        // home shows the bar when it is ready, the divisions when they are; on the way to their match it stays away
        if (state is not (BarsState.Home or BarsState.Division) && _player.DivisionDataContainer == null)
            _bars.TabBarVisibility.Value = state != BarsState.None;
        _bars.TabBarInteractivity.Value = state != BarsState.None;
    }

    /// <summary>A screen without a tab of its own leaves the light where it is.</summary>
    void Highlight(BarsState state)
    {
        _lit = Tabs.Children.Cast<RadioButton>().FirstOrDefault(tab => BarsService.GameStateToTabBarsState((EGameState)tab.Tag!) == state) ?? _lit;
        _lit?.IsChecked = true;
    }

    async Task Press(EGameState state)
    {
        // the press has lit its tab, but only a change of state may do that
        Highlight(_bars.TabBarState.Value);
        if (_isChangingState) return;
        _isChangingState = true;
        try
        {
            await _states.SetStateAsync(state);
        }
        finally
        {
            _isChangingState = false;
        }
    }
}
