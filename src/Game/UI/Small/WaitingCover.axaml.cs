using Avalonia.Controls;

namespace Velmora.Game.UI;

/// <summary>Lies over a screen that waits for the server, and tells so.</summary>
public partial class WaitingCover : UserControl
{
    public WaitingCover() => InitializeComponent();
}
