using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Interactivity;
using Avalonia.VisualTree;

namespace Velmora.Game.App;

/// <summary>
/// Tells a press that is meant from the rest of a hasty one. Whoever presses again where he pressed last may not have read what has come there
/// meanwhile: in a row of quick presses another button takes none for a second. What costs something, or can't be taken back (class <c>calm</c>),
/// takes only a press that comes after a second of reading; a price that comes to him unasked (class <c>patient</c>, too), only one that ends a longer
/// rest. A way back refuses no more than the rest of a double click. Whatever he has moved to takes a press at once. A calm button that has refused one
/// stands dark until it takes the next (class <c>early</c>).
/// </summary>
public sealed class Haste
{
    /// <summary>Seconds after which a press is no longer one of a row.</summary>
    public const double Pause = 0.5;

    /// <summary>Seconds in which the second half of a double click comes.</summary>
    public const double DoubleClick = 0.25;

    const double ReadingTime = 1, Watched = 3, BetweenLooks = 0.1;

    /// <summary>Seconds without a press after which nobody is pressing on any more.</summary>
    const double Rest = 2.5;

    /// <summary>In units of the stage: who moves the pointer further aims at something else.</summary>
    const double SamePlace = 60;

    /// <summary>Where it looks for what another press there would meet.</summary>
    static readonly Vector[] Around = [default, new(0, -SamePlace), new(0, SamePlace), new(-SamePlace, 0), new(SamePlace, 0)];

    readonly Sight _underPointer = new(), _underKeys = new();

    /// <summary>The last press that counted: on what and when, and where the pointer made its last.</summary>
    Button? _pressed;
    Point? _place;
    long _pressTime;

    /// <summary>When the last press came, whether it counted or not.</summary>
    long? _lastPress;
    long _lastLook;
    Button? _early;

    public TimeProvider Clock { get; set; } = TimeProvider.System;

    public void Attach(Control stage) => stage.AddHandler(InputElement.PointerPressedEvent, (_, press) =>
        press.Handled = !Takes((press.Source as Visual)?.FindAncestorOfType<Button>(includeSelf: true), press.GetPosition(stage)), RoutingStrategies.Tunnel);

    /// <summary>Looks whether something else has come to where the next press would go.</summary>
    /// <param name="find">Gives the button in a place, or without one the button that Enter would press.</param>
    public void Watch(Func<Point?, Button?> find)
    {
        if (_early != null && (_lastPress is not { } refused || Since(refused) >= RestBefore(_early))) Darken(null);
        if (_lastPress is not { } last || Since(last) > Watched || Since(_lastLook) < BetweenLooks) return;
        _lastLook = Clock.GetTimestamp();
        if (_place is { } place) _underPointer.Look([.. Around.Select(way => find(place + way))], _lastLook);
        _underKeys.Look([find(null)], _lastLook);
    }

    /// <summary>Whether a press on it would count now.</summary>
    /// <param name="place">None for a key.</param>
    public bool Allows(Button button, Point? place = null)
    {
        if (_lastPress is not { } last || Since(last) > Watched || HasMoved(place)) return true;
        var (sinceLast, sinceMeant) = (Since(last), Since(_pressTime));
        if (button.Classes.Contains("back") && !button.Classes.Contains("primary")) return button == _pressed || sinceMeant >= DoubleClick;
        if (!IsCalm(button)) return button == _pressed || sinceLast >= Pause || sinceMeant >= ReadingTime;
        var came = (place == null ? _underKeys : _underPointer).Came(button, Clock.GetTimestamp());
        return sinceLast >= RestBefore(button) && Since(came) >= ReadingTime;
    }

    /// <summary>Notes a press, on a button or on something else, and tells whether it counts.</summary>
    public bool Takes(Button? button, Point? place = null)
    {
        var isMeant = button == null || Allows(button, place);
        _lastPress = Clock.GetTimestamp();
        if (isMeant) (_pressed, _place, _pressTime) = (button, place ?? _place, _lastPress.Value);
        Darken(!isMeant && IsCalm(button!) ? button : null);
        return isMeant;
    }

    /// <summary>The next press is meant: the player has walked to it by keys, has written something, or wants out.</summary>
    public void Forget() => _lastPress = null;

    static bool IsCalm(Button button) => button.Classes.Contains("calm");

    static double RestBefore(Button button) => button.Classes.Contains("patient") ? Rest : ReadingTime;

    void Darken(Button? button)
    {
        _early?.Classes.Remove("early");
        _early = button;
        _early?.Classes.Add("early");
    }

    double Since(long time) => Clock.GetElapsedTime(time).TotalSeconds;

    bool HasMoved(Point? place) => place is { } here && (_place is not { } last || ((Vector)(here - last)).Length > SamePlace);

    /// <summary>What another press would meet, and since when.</summary>
    sealed class Sight
    {
        HashSet<Button?> _found = [];
        Dictionary<Button, long> _came = [];

        public void Look(HashSet<Button?> found, long now)
        {
            if (found.SetEquals(_found)) return;
            _came = found.OfType<Button>().ToDictionary(button => button, button => _found.Contains(button) ? _came[button] : now);
            _found = found;
        }

        public long Came(Button button, long now) => _came.TryAdd(button, now) ? now : _came[button];
    }
}
