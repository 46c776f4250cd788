/*
 * Drives a window with raw pointer and wheel events, built by reflection and passed to the input
 * callback of its platform window. The button held and the last place are remembered between
 * calls, so Drop and Wheel act where the pointer last went. Keys take another way and are raised
 * on the focused element.
 */
using System.Reflection;
using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Input.Raw;

namespace Velmora.Tests;

/// <summary>Input for a real window, handed in where the system's comes in. The toolkit keeps that door to itself. Places are in units of the stage.</summary>
sealed class BenchMouse(Window window)
{
    const BindingFlags Hidden = BindingFlags.NonPublic | BindingFlags.Public | BindingFlags.Instance;

    readonly object _device = Activator.CreateInstance(typeof(MouseDevice), Hidden, null, [null], null)!;
    readonly object _root = typeof(TopLevel).GetProperty("InputRoot", Hidden)!.GetValue(window)!;
    /// <summary>
    /// Read once, so the window's platform side must have its callback set before this object is
    /// made.
    /// </summary>
    readonly Action<RawInputEventArgs> _input = (Action<RawInputEventArgs>)window.PlatformImpl!.GetType().GetProperty("Input")!.GetValue(window.PlatformImpl)!;
    RawInputModifiers _held;
    Point _place;

    public void Move(Point place)
    {
        // The stage is 1440 units wide: in a window of 540, a place at 720 lands at 270.
        _place = place * window.Width / 1440;
        Send<RawPointerEventArgs>(RawPointerEventType.Move, _place, _held);
    }

    public void Hold(Point place)
    {
        Move(place);
        // The assignment runs before the event is sent, so the press already reports the button as
        // held.
        Send<RawPointerEventArgs>(RawPointerEventType.LeftButtonDown, _place, _held = RawInputModifiers.LeftMouseButton);
    }

    public void Drop() => Send<RawPointerEventArgs>(RawPointerEventType.LeftButtonUp, _place, _held = RawInputModifiers.None);

    public void Wheel(double notches) => Send<RawMouseWheelEventArgs>(_place, new Vector(0, notches), _held);

    public void Key(Key key)
    {
        var target = window.FocusManager.GetFocusedElement() ?? window;
        target.RaiseEvent(new KeyEventArgs { RoutedEvent = InputElement.KeyDownEvent, Key = key });
        target.RaiseEvent(new KeyEventArgs { RoutedEvent = InputElement.KeyUpEvent, Key = key });
    }

    /// <summary>
    /// The constructor is found by the values' types, in this order: device, time, root, details. A
    /// mismatch shows only at run time.
    /// </summary>
    void Send<T>(params object[] details) where T : RawInputEventArgs =>
        _input((T)Activator.CreateInstance(typeof(T), Hidden, null, [_device, (ulong)Environment.TickCount64, _root, .. details], null)!);
}
