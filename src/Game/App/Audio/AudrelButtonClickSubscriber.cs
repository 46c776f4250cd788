using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Interactivity;
using Avalonia.VisualTree;

namespace Velmora.Game.App;

/// <summary>
/// Lets every button of the game sound. The theme tells which events a kind of button posts; a single button may differ.
/// What sounds by itself comes from <see cref="AudrelSceneObjectEnableSubscriber"/>.
/// </summary>
public sealed class AudrelButtonClickSubscriber(SoundPlayer sounds) : IDisposable
{
    public static readonly AttachedProperty<string?> AudioEventOnPointerDownProperty =
        AvaloniaProperty.RegisterAttached<AudrelButtonClickSubscriber, Button, string?>("AudioEventOnPointerDown");

    public static readonly AttachedProperty<string?> AudioEventOnValidateProperty =
        AvaloniaProperty.RegisterAttached<AudrelButtonClickSubscriber, Button, string?>("AudioEventOnValidate");

    readonly Bag _handlers = new();

    public static string? GetAudioEventOnPointerDown(Button button) => button.GetValue(AudioEventOnPointerDownProperty);

    public static void SetAudioEventOnPointerDown(Button button, string? name) => button.SetValue(AudioEventOnPointerDownProperty, name);

    public static string? GetAudioEventOnValidate(Button button) => button.GetValue(AudioEventOnValidateProperty);

    public static void SetAudioEventOnValidate(Button button, string? name) => button.SetValue(AudioEventOnValidateProperty, name);

    public void Attach(Control stage)
    {
        stage.AddDisposableHandler(InputElement.PointerPressedEvent, OnPointerDown, handledEventsToo: true).AddTo(_handlers);
        stage.AddDisposableHandler(Button.ClickEvent, (_, click) => Post(click, GetAudioEventOnValidate), handledEventsToo: true).AddTo(_handlers);
        stage.AddDisposableHandler(AudrelSceneObjectEnableSubscriber.AudioEvent, (_, change) => sounds.Post(change.Name)).AddTo(_handlers);
    }

    public void Dispose() => _handlers.Dispose();

    void OnPointerDown(object? sender, PointerPressedEventArgs press)
    {
        if (press.Properties.IsLeftButtonPressed) Post(press, GetAudioEventOnPointerDown);
    }

    void Post(RoutedEventArgs cause, Func<Button, string?> name)
    {
        var button = (cause.Source as Visual)?.FindAncestorOfType<Button>(includeSelf: true);
        if (button is { IsEffectivelyEnabled: true } && name(button) is { Length: > 0 } sound) sounds.Post(sound);
    }
}
