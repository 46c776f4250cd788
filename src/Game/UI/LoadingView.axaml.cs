using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>Lies over everything while a screen loads: nothing can be pressed. When it takes longer, the player sees that he waits.</summary>
public partial class LoadingView : VelmoraBaseView
{
    public LoadingView() => InitializeComponent();

    public override bool IsQuiet => false;
}
