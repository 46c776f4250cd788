/*
 * Shows a bare CardFace in a headless window; its width must come from the styles, as none is set
 * here.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Velmora.Game;

namespace Velmora.Tests;

public class ThemeTests
{
    [AvaloniaFact]
    public void The_theme_loads_and_a_card_face_takes_its_size_from_it()
    {
        var window = new Window { Content = new CardFace() };
        window.Show();

        Assert.True(((CardFace)window.Content).Bounds.Width > 0);
    }
}
