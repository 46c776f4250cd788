/*
 * Checks which controls InputManager reports for a tap, by sending mouse events through a headless
 * window. The manager is attached to _stage, and what it publishes on _bus is collected in _taps.
 * The stage is shown at half its size, so a click at 150,150 in the window is a tap at 300,300 on
 * the stage. Each tap carries two lists, List3D for scene objects and List2D for interface parts.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Media;

namespace Velmora.Tests;

public class InputManagerTests
{
    readonly Bus _bus = new();
    readonly Frames _frames = new(new HandClock());
    readonly List<InputTouchPressEvent> _taps = [];
    readonly Panel _stage = new() { Width = 1440, Height = 2560 };
    readonly Window _window;

    public InputManagerTests()
    {
        _bus.Subscribe<InputTouchPressEvent>(_taps.Add);
        new InputManager(new InputService(_bus, _frames), new VelmoraViewRoot()).Attach(_stage);
        // half the stage's size
        _window = new Window { Width = 720, Height = 1280, Content = new Viewbox { Child = _stage } };
        _window.Show();
    }

    [AvaloniaFact]
    public void A_tap_tells_cards_and_slots_front_first_in_units_of_the_stage()
    {
        // The boxes cover 0 to 400, 100 to 500 and 200 to 600 both ways, so the tap at 300,300
        // lies in all three.
        var slot = Box("slot", ETouchTarget.UIInteractable, 0);
        var card = Box("card", ETouchTarget.SceneObject, 100);
        var front = Box("front card", ETouchTarget.SceneObject, 200);
        _stage.Children.Add(new VelmoraBaseView { Classes = { "open" }, Content = new Canvas { Children = { slot, card, front } } });

        Click(150, 150);

        var tap = Assert.Single(_taps);
        Assert.Equal(new Point(300, 300), tap.Position);
        Assert.Equal([front, card], tap.Raycast.List3D);
        Assert.Equal([slot], tap.Raycast.List2D);
    }

    [AvaloniaFact]
    public void A_view_hides_the_cards_behind_it_only_where_it_is_there()
    {
        var card = Box("card", ETouchTarget.SceneObject, 0);
        var popup = Box("popup", ETouchTarget.None, 200);
        _stage.Children.Add(new VelmoraBaseView { Classes = { "open" }, Content = new Canvas { Children = { card } } });
        _stage.Children.Add(new VelmoraBaseView { Classes = { "open" }, Content = new Canvas { Children = { popup } } });

        Click(150, 150);
        Click(50, 50);

        // The first tap, at 300,300, hits the popup over the card and finds no card. The second,
        // at 100,100, lies outside the popup's 200 to 600 and finds it.
        Assert.Equal([0, 1], _taps.Select(tap => tap.Raycast.List3D.Count));
    }

    [AvaloniaFact]
    public void A_button_keeps_its_click_and_the_tap_is_told_before_it()
    {
        // Starts at -1 to tell a click that never came from one that came before the tap, which
        // would leave 0.
        var tapsAtClick = -1;
        var button = new Button { Width = 400, Height = 400 };
        button.Click += (_, _) => tapsAtClick = _taps.Count;
        _stage.Children.Add(button);

        Click(360, 640);

        Assert.Equal(1, tapsAtClick);
        // The button was given no touch target and is listed all the same.
        Assert.Equal([button], _taps[0].Raycast.List2D);
    }

    static Border Box(string name, ETouchTarget target, double at)
    {
        // The background is needed: a Border without one is not hit inside its edges.
        var box = new Border { Name = name, Width = 400, Height = 400, Background = Brushes.Gray };
        Touch.SetTarget(box, target);
        Canvas.SetLeft(box, at);
        Canvas.SetTop(box, at);
        return box;
    }

    /// <summary>
    /// Takes window units, half of those that Box uses.
    /// </summary>
    void Click(double x, double y)
    {
        // Drawing a frame lays out and renders what was added since the window opened; without it
        // the press could miss the new controls.
        _window.CaptureRenderedFrame();
        _window.MouseDown(new Point(x, y), MouseButton.Left);
        _window.MouseUp(new Point(x, y), MouseButton.Left);
    }
}
