using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Interactivity;
using R3;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>Connects the input service with the pointer on the game's stage.</summary>
public sealed class InputManager(InputService input, VelmoraViewRoot views) : IDisposable
{
    /// <summary>One notch of the wheel counts as fingers that close or open by this much.</summary>
    const double WheelStep = 60;

    readonly Bag _handlers = new();

    public void Attach(Control stage)
    {
        input.Init(stage, position => Touch.Look(stage, position));
        _handlers.Add(input.IsLocked.Subscribe(isLocked => views.IsHitTestVisible = !isLocked));
        // before the controls under the pointer: a press must be told before a click changes the screen
        Handle<PointerPressedEventArgs>(stage, InputElement.PointerPressedEvent, RoutingStrategies.Tunnel, press =>
        {
            if (press.Handled) return;
            if (!press.Pointer.IsPrimary) input.PressSecondary(press.GetPosition(stage));
            else if (press.Properties.IsLeftButtonPressed) input.Press(press.GetPosition(stage), isFinger: press.Pointer.Type == PointerType.Touch);
        });
        Handle<PointerEventArgs>(stage, InputElement.PointerMovedEvent, RoutingStrategies.Tunnel, move =>
        {
            if (move.Pointer.IsPrimary) input.Move(move.GetPosition(stage));
            else input.MoveSecondary(move.GetPosition(stage));
        });
        Handle<PointerReleasedEventArgs>(stage, InputElement.PointerReleasedEvent, RoutingStrategies.Tunnel, release =>
        {
            if (!release.Pointer.IsPrimary) input.ReleaseSecondary();
            else if (release.InitialPressMouseButton == MouseButton.Left) input.Release();
        });
        // a scrolling list or another window took the pointer
        Handle<PointerCaptureLostEventArgs>(stage, InputElement.PointerCaptureLostEvent, RoutingStrategies.Direct, loss =>
        {
            if (loss.Pointer is { IsPrimary: true, Captured: null }) input.Release();
        });
        // a list that scrolls keeps the wheel for itself
        stage.AddDisposableHandler(InputElement.PointerWheelChangedEvent, (_, wheel) => input.Zoom(-wheel.Delta.Y * WheelStep)).AddTo(_handlers);
    }

    public void Dispose() => _handlers.Dispose();

    void Handle<T>(Control stage, RoutedEvent<T> source, RoutingStrategies route, Action<T> handler) where T : RoutedEventArgs =>
        stage.AddDisposableHandler(source, (_, args) => handler(args), route, handledEventsToo: true).AddTo(_handlers);
}
