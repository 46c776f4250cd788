using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Media;
using Avalonia.VisualTree;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>Lies over a screen and hears each press on it, and Space and Enter in its view. It hears nothing while it is disabled.</summary>
public sealed class ShortMatchExperienceSkipAreaButton : Border
{
    VelmoraBaseView? _view;

    public ShortMatchExperienceSkipAreaButton() => Background = Brushes.Transparent;

    /// <summary>Tells the place; a key presses the middle.</summary>
    public event Action<Point>? OnTap;

    protected override void OnPointerPressed(PointerPressedEventArgs e) => OnTap?.Invoke(e.GetPosition(this));

    protected override void OnAttachedToVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnAttachedToVisualTree(e);
        _view = this.FindAncestorOfType<VelmoraBaseView>();
        _view?.KeyDown += OnKeyInView;
    }

    protected override void OnDetachedFromVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnDetachedFromVisualTree(e);
        _view?.KeyDown -= OnKeyInView;
    }

    void OnKeyInView(object? sender, KeyEventArgs press)
    {
        if (press.Key is not (Key.Space or Key.Enter) || !IsEffectivelyEnabled || !IsEffectivelyVisible || !IsHitTestVisible) return;
        press.Handled = true;
        OnTap?.Invoke(new Rect(Bounds.Size).Center);
    }
}
