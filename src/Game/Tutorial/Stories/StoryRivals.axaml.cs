using Avalonia.Controls;

namespace Velmora.Game.Tutorial;

/// <summary>Two who stand shoulder to shoulder, and a sign above them.</summary>
public partial class StoryRivals : UserControl
{
    public StoryRivals() => InitializeComponent();

    public StoryRivals(IEnumerable<Control> things) : this()
    {
        foreach (var (place, thing) in new[] { Middle, Left, Right }.Zip(things)) place.Child = thing;
    }
}
