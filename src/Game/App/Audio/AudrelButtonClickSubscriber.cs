using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Interactivity;
using Avalonia.VisualTree;

namespace Velmora.Game.App;

/// <summary>
/// Lets every button of the game sound, and some be felt. The theme tells which events a kind of button posts; a single button may differ.
/// What sounds by itself comes from <see cref="AudrelSceneObjectEnableSubscriber"/>.
/// </summary>
public sealed class AudrelButtonClickSubscriber(SoundPlayer sounds, HapticManager haptics) : IDisposable
{
    public static readonly AttachedProperty<string?> AudioEventOnPointerDownProperty =
        AvaloniaProperty.RegisterAttached<AudrelButtonClickSubscriber, Button, string?>("AudioEventOnPointerDown");

    public static readonly AttachedProperty<string?> AudioEventOnValidateProperty =
        AvaloniaProperty.RegisterAttached<AudrelButtonClickSubscriber, Button, string?>("AudioEventOnValidate");

    public static readonly AttachedProperty<string?> HapticOnPointerDownProperty =
        AvaloniaProperty.RegisterAttached<AudrelButtonClickSubscriber, Button, string?>("HapticOnPointerDown");

    public static readonly AttachedProperty<string?> HapticOnValidateProperty =
        AvaloniaProperty.RegisterAttached<AudrelButtonClickSubscriber, Button, string?>("HapticOnValidate");

    readonly Bag _handlers = new();

    public static string? GetAudioEventOnPointerDown(Button button) => button.GetValue(AudioEventOnPointerDownProperty);

    public static void SetAudioEventOnPointerDown(Button button, string? name) => button.SetValue(AudioEventOnPointerDownProperty, name);

    public static string? GetAudioEventOnValidate(Button button) => button.GetValue(AudioEventOnValidateProperty);

    public static void SetAudioEventOnValidate(Button button, string? name) => button.SetValue(AudioEventOnValidateProperty, name);

    public static string? GetHapticOnPointerDown(Button button) => button.GetValue(HapticOnPointerDownProperty);

    public static void SetHapticOnPointerDown(Button button, string? value) => button.SetValue(HapticOnPointerDownProperty, value);

    public static string? GetHapticOnValidate(Button button) => button.GetValue(HapticOnValidateProperty);

    public static void SetHapticOnValidate(Button button, string? value) => button.SetValue(HapticOnValidateProperty, value);

    public void Attach(Control stage)
    {
        // on its way down: a press that came too soon never gets to the button
        InputElement.PointerPressedEvent.AddClassHandler<Button>((button, press) =>
        {
            if (press.Properties.IsLeftButtonPressed) Post(button, press, GetAudioEventOnPointerDown, GetHapticOnPointerDown);
        }, RoutingStrategies.Tunnel).AddTo(_handlers);
        // before the button's own handlers, which may disable it or take it off the stage
        Button.ClickEvent.AddClassHandler<Button>((button, click) => Post(button, click, GetAudioEventOnValidate, GetHapticOnValidate)).AddTo(_handlers);
        stage.AddDisposableHandler(AudrelSceneObjectEnableSubscriber.AudioEvent, (_, change) => sounds.Post(change.Name)).AddTo(_handlers);

        void Post(Button button, RoutedEventArgs cause, Func<Button, string?> soundOf, Func<Button, string?> hapticOf)
        {
            if (!button.IsEffectivelyEnabled || (cause.Source as Visual)?.FindAncestorOfType<Button>(includeSelf: true) != button || !stage.IsVisualAncestorOf(button)) return;
            if (hapticOf(button) is { Length: > 0 } clip) haptics.PlayClip(clip);
            if (soundOf(button) is { Length: > 0 } sound) sounds.Post(sound);
        }
    }

    public void Dispose() => _handlers.Dispose();
}
