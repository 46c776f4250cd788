using Avalonia;
using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>Stands behind the card and comes to light while it is swiped away: what letting go will do, and how far it still is.</summary>
public partial class CardUpgradeSwipablePanel : UserControl, IInjected
{
    [Inject] readonly Frames _frames = null!;

    Animator _animator = null!;
    bool _hasQuickSwap;

    public CardUpgradeSwipablePanel() => InitializeComponent();

    public void OnInjected() => _animator = new Animator(this, _frames);

    public void Follow(InputSwipeHandler handler)
    {
        handler.Swiping += Show;
        handler.Swiped += _ => IsVisible = false;
    }

    /// <param name="quickSwap">The card that a swipe to the right exchanges with the inspected one.</param>
    public void UpdateCardInspectorMode(CardInspectorMode mode, UserFootballer? quickSwap, InspectedCards cards)
    {
        _animator.Set("ScreenState", mode);
        _hasQuickSwap = quickSwap != null;
        if (quickSwap != null) cards.Show(QuickSwapCard, quickSwap);
    }

    void Show(Vector progress)
    {
        var share = Math.Min(1, Math.Abs(progress.X));
        IsVisible = share > 0;
        Gauge.SweepAngle = 360 * share;
        QuickSwapCard.IsVisible = _hasQuickSwap && progress.X > 0;
        QuickSwapCard.Opacity = share;
        _animator.Set("left", progress.X < 0);
        _animator.Set("IsCompleted", share == 1);
    }
}
