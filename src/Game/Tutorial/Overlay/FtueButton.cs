using Avalonia;
using Avalonia.Automation;
using Avalonia.Automation.Peers;
using Avalonia.Controls;

namespace Velmora.Game.Tutorial;

/// <summary>The player has pressed what the hand points at.</summary>
public readonly record struct FtueButtonEvent;

/// <summary>Unseen, over the tutorial's target, which goes down and up with it.</summary>
public sealed class FtueButton : Button
{
    [Inject] readonly Bus _bus = null!;

    Control? _covered;

    public FtueButton() => Click += (_, _) => _bus.Publish(new FtueButtonEvent());

    protected override Type StyleKeyOverride => typeof(Button);

    /// <param name="target">None hides the button.</param>
    public void Cover(Control? target, Rect place)
    {
        if (target != _covered)
        {
            ShowPressed(false);
            _covered = target;
            // Escape presses a way back, also where the hand points at it
            Classes.Set("back", target?.Classes.Contains("back") == true);
            AutomationProperties.SetName(this, target == null ? null : ControlAutomationPeer.CreatePeerForElement(target).GetName());
        }
        IsVisible = target != null;
        // a target that gives way under the press must not slip from under the pointer
        if (target == null || IsPressed) return;
        (Width, Height) = (place.Width, place.Height);
        Canvas.SetLeft(this, place.X);
        Canvas.SetTop(this, place.Y);
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == IsPressedProperty) ShowPressed(IsPressed);
    }

    void ShowPressed(bool isPressed) => ((IPseudoClasses?)(_covered as Button)?.Classes)?.Set(":pressed", isPressed);
}
