using Avalonia;
using Avalonia.Controls;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>Stands behind the card and comes to light while it is swiped away: what letting go will do, and how far it still is.</summary>
public partial class CardUpgradeSwipablePanel : UserControl, IInjected
{
    [Inject] readonly Frames _frames = null!;

    Animator _animator = null!;

    public CardUpgradeSwipablePanel() => InitializeComponent();

    public void OnInjected() => _animator = new Animator(this, _frames);

    public void Follow(InputSwipeHandler handler)
    {
        handler.Swiping += Show;
        handler.Swiped += _ => IsVisible = false;
    }

    public void UpdateCardInspectorMode(CardInspectorMode mode) => _animator.Set("ScreenState", mode);

    void Show(Vector progress)
    {
        IsVisible = progress.X > 0;
        Gauge.SweepAngle = 360 * Math.Min(1, progress.X);
        _animator.Set("IsCompleted", progress.X >= 1);
    }
}
