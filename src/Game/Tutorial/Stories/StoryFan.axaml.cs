using Avalonia.Controls;

namespace Velmora.Game.Tutorial;

/// <summary>One thing in the light, and up to two that lean behind it.</summary>
public partial class StoryFan : UserControl
{
    public StoryFan() => InitializeComponent();

    public StoryFan(IEnumerable<Control> things) : this()
    {
        foreach (var (place, thing) in new[] { Middle, Left, Right }.Zip(things)) place.Child = thing;
    }
}
