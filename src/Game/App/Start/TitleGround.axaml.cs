using Avalonia.Controls;

namespace Velmora.Game;

/// <summary>The ground at night with emblem and name: behind the boot screen and all that comes before home.</summary>
public partial class TitleGround : UserControl
{
    public TitleGround() => InitializeComponent();
}
