using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Interactivity;
using Avalonia.VisualTree;

namespace Velmora.Game.App;

/// <summary>
/// Tells a press that is meant from the rest of a hasty one. Nobody reads within half a second what has come under the pointer or the keys since his
/// last press: another button there isn't pressed. Who presses on and on gets through after a second, but never to a price, or to what can't be
/// taken back (class <c>calm</c>). Ways back stay open.
/// </summary>
public sealed class Haste
{
    public const double Pause = 0.5;

    const double LongestWait = 1;

    /// <summary>In units of the stage: who moves the pointer further aims at something else.</summary>
    const double SamePlace = 60;

    /// <summary>What was pressed last, where, and when; presses that don't count only change <see cref="_lastPress"/>.</summary>
    Button? _pressed;
    Point? _place;
    long _pressTime;
    long? _lastPress;

    public TimeProvider Clock { get; set; } = TimeProvider.System;

    public void Attach(Control stage) => stage.AddHandler(InputElement.PointerPressedEvent, (_, press) =>
        press.Handled = !Takes((press.Source as Visual)?.FindAncestorOfType<Button>(includeSelf: true), press.GetPosition(stage)), RoutingStrategies.Tunnel);

    /// <summary>Whether a press on it would count now.</summary>
    /// <param name="place">None for a key.</param>
    public bool Allows(Button button, Point? place = null)
    {
        if (_lastPress is not { } last || Since(last) >= Pause) return true;
        if (button.Classes.Contains("price") || button.Classes.Contains("calm")) return false;
        return button == _pressed || HasMoved(place) || Since(_pressTime) >= LongestWait || button.Classes.Contains("back") && !button.Classes.Contains("primary");
    }

    /// <summary>Notes a press, on a button or on something else, and tells whether it counts.</summary>
    public bool Takes(Button? button, Point? place = null)
    {
        var isMeant = button == null || Allows(button, place);
        _lastPress = Clock.GetTimestamp();
        if (isMeant) (_pressed, _place, _pressTime) = (button, place, _lastPress.Value);
        return isMeant;
    }

    /// <summary>The next press is meant: the player has walked to it by keys, or wants out.</summary>
    public void Forget() => _lastPress = null;

    double Since(long time) => Clock.GetElapsedTime(time).TotalSeconds;

    bool HasMoved(Point? place) => place.HasValue != _place.HasValue || place is { } here && ((Vector)(here - _place!.Value)).Length > SamePlace;
}
