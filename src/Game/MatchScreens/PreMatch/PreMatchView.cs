using Avalonia.Input;
using Velmora.Game.Framework;

namespace Velmora.Game.MatchScreens;

/// <summary>A screen before the kick-off. A press anywhere on it, Space or Enter hurries it.</summary>
public abstract class PreMatchView : VelmoraBaseView
{
    protected virtual void Hurry() => Animator.Skip();

    protected override void OnPointerPressed(PointerPressedEventArgs press)
    {
        base.OnPointerPressed(press);
        if (press.Properties.IsLeftButtonPressed) Hurry();
    }

    protected override void OnKeyDown(KeyEventArgs press)
    {
        base.OnKeyDown(press);
        if (press.Key is not (Avalonia.Input.Key.Space or Avalonia.Input.Key.Enter)) return;
        press.Handled = true;
        Hurry();
    }
}
