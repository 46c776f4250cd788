using Avalonia.Controls;
using Avalonia.Media;

namespace Velmora.Game.Shop;

/// <summary>The thing that a popup is about, in the light. Without a picture it is the light alone.</summary>
public partial class Spotlight : UserControl
{
    public Spotlight() => InitializeComponent();

    public IImage? Source { get => Picture.Source; set => Picture.Source = value; }
}
