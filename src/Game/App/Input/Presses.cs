using Avalonia.Automation.Peers;
using Avalonia.Controls;

namespace Velmora.Game.App;

public static class Presses
{
    /// <summary>Does all that a click does. Raising the event alone would miss what a kind of button does by itself.</summary>
    public static void Press(this Button button)
    {
        if (button.IsEffectivelyEnabled) new ButtonAutomationPeer(button).Invoke();
    }
}
