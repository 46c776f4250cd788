using Avalonia.Controls;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>Base of the two bars. Where one has no place it slides out of the stage, beyond the reach of the keyboard too.</summary>
public abstract class BarView : VelmoraBaseView
{
    protected async Task Slide(Control bar, bool isShown)
    {
        if (isShown) bar.IsVisible = true;
        Animator.Set("shown", isShown);
        if (isShown) return;
        await Animator.PlayAsync("leaving", Durations.Move);
        bar.IsVisible = Classes.Contains("shown");
    }
}
