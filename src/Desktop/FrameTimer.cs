using Avalonia.Input;
using Avalonia.Interactivity;
using Avalonia.Threading;
using Velmora.Engine;

namespace Velmora.Desktop;

/// <summary>Turns the game's frames: sixty a second, and few while nothing moves and nobody touches anything, which spares the machine.</summary>
sealed class FrameTimer
{
    static readonly TimeSpan Frame = TimeSpan.FromSeconds(1.0 / 60), RestingFrame = TimeSpan.FromSeconds(1.0 / 10);
    const double SecondsToRest = 2, SecondsToAnswer = 0.4;

    readonly Frames _frames;
    readonly DispatcherTimer _timer;
    double _lastMovement, _lastPress;

    public FrameTimer(Frames frames, InputElement window)
    {
        _frames = frames;
        _timer = new DispatcherTimer(Frame, DispatcherPriority.Render, (_, _) => Turn());
        RoutedEvent[] inputs =
        [
            InputElement.PointerMovedEvent, InputElement.PointerPressedEvent, InputElement.PointerReleasedEvent, InputElement.PointerWheelChangedEvent,
            InputElement.KeyDownEvent,
        ];
        foreach (var input in inputs) window.AddHandler(input, WakeUp, RoutingStrategies.Tunnel);
        _timer.Start();
    }

    /// <summary>What the last press has opened is still on its way: no collection may come between.</summary>
    public bool IsAnswering => _frames.RealTime - _lastPress < SecondsToAnswer;

    public void Stop() => _timer.Stop();

    void Turn()
    {
        _frames.Step();
        if (_frames.IsMoving) _lastMovement = _frames.RealTime;
        var stillness = _frames.RealTime - _lastMovement;
        SetInterval(stillness > SecondsToRest ? RestingFrame : Frame);
        Memory.GiveBack(stillness);
    }

    void WakeUp(object? sender, RoutedEventArgs input)
    {
        _lastMovement = _frames.RealTime;
        // buttons act when they are let go
        if (input is PointerPressedEventArgs or PointerReleasedEventArgs or KeyEventArgs) _lastPress = _lastMovement;
        if (input.RoutedEvent == InputElement.PointerMovedEvent && !IsAnswering) Memory.TouchAhead();
        // what the input starts must not begin in the past
        if (_timer.Interval == RestingFrame) Turn();
    }

    void SetInterval(TimeSpan length)
    {
        if (_timer.Interval != length) _timer.Interval = length;
    }
}
