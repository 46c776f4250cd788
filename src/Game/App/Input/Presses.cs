using Avalonia.Automation.Peers;
using Avalonia.Controls;
using Avalonia.Data;
using Avalonia.Input;

namespace Velmora.Game.App;

public static class Presses
{
    /// <summary>Seconds in which whoever hurries through a match hasn't seen yet that it has stopped.</summary>
    public const double Hurry = 1;

    /// <summary>Does all that a click does. Raising the event alone would miss what a kind of button does by itself.</summary>
    public static void Press(this Button button)
    {
        if (button.IsEffectivelyEnabled) new ButtonAutomationPeer(button).Invoke();
    }

    /// <summary>For a moment neither pointer nor keys get to what lies in here: a press that is on its way was meant for what has just gone from this place.</summary>
    public static void IgnorePresses(this Control place, Frames frames, double seconds = Haste.Pause) => Detached.Run(async () =>
    {
        using var ignoring = place.SetValue(InputElement.IsHitTestVisibleProperty, false, BindingPriority.Animation);
        await frames.DelayUnscaled(seconds);
    });
}
