/*
 * Presses buttons of different styles one pixel inside each edge and counts the clicks. A button
 * that shrinks when pressed could slip away from under a pointer at its rim, and the release would
 * then not count as a click. Each press is therefore given the full pressed look before the button
 * is let go.
 */
using Avalonia;
using Avalonia.Animation;
using Avalonia.Controls;
using Avalonia.Controls.Primitives;
using Avalonia.Headless;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Layout;
using Avalonia.Threading;

namespace Velmora.Tests;

public class ButtonTests
{
    [AvaloniaTheory]
    [InlineData("")]
    [InlineData("primary")]
    [InlineData("price")]
    [InlineData("ghost")]
    [InlineData("tile")]
    [InlineData("ware")]
    public void A_button_that_draws_back_when_it_is_pressed_is_pressed_at_its_edges_too(string kind) =>
        ExpectPressesAtTheEdges(new Button { Width = 1300, Height = 300 }, kind);

    [AvaloniaTheory]
    [InlineData("chip")]
    [InlineData("switch")]
    public void So_is_one_that_stays_down(string kind) => ExpectPressesAtTheEdges(new ToggleButton(), kind);

    static void ExpectPressesAtTheEdges(Button button, string kind)
    {
        // An empty kind stands for the plain button, which gets no class.
        if (kind.Length > 0) button.Classes.Add(kind);
        (button.HorizontalAlignment, button.VerticalAlignment) = (HorizontalAlignment.Center, VerticalAlignment.Center);
        var presses = 0;
        button.Click += (_, _) => presses++;
        var window = new Window { Width = 1440, Height = 600, Content = button };
        window.Show();
        Pass();
        // Taken after the first layout and before any press, so all four points refer to the
        // button at rest.
        var place = button.Bounds;
        Point[] edges = [new(place.X + 1, place.Center.Y), new(place.Right - 1, place.Center.Y), new(place.Center.X, place.Y + 1), new(place.Center.X, place.Bottom - 1)];
        foreach (var edge in edges)
        {
            // it goes down at once, and comes up as ever
            button.Transitions = null;
            window.MouseMove(edge);
            window.MouseDown(edge, MouseButton.Left);
            Pass();
            button.ClearValue(Animatable.TransitionsProperty);
            window.MouseUp(edge, MouseButton.Left);
        }
        window.Close();
        Assert.Equal(edges.Length, presses);
    }

    /// <summary>What is under the pointer is known from the last picture.</summary>
    static void Pass()
    {
        // Jobs run first so that layout is up to date when the tick draws it. Further rounds take
        // in what the earlier ones have set off.
        for (var frame = 0; frame < 3; frame++)
        {
            Dispatcher.UIThread.RunJobs();
            AvaloniaHeadlessPlatform.ForceRenderTimerTick();
        }
    }
}
