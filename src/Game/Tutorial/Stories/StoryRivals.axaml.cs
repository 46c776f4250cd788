/*
 * Puts the first control left and the second right; Zip drops a third, and leaves a side empty if
 * one is missing.
 */
using Avalonia.Controls;

namespace Velmora.Game.Tutorial;

/// <summary>Two who stand shoulder to shoulder.</summary>
public partial class StoryRivals : UserControl
{
    public StoryRivals() => InitializeComponent();

    public StoryRivals(IEnumerable<Control> things) : this()
    {
        foreach (var (place, thing) in new[] { Left, Right }.Zip(things)) place.Child = thing;
    }
}
