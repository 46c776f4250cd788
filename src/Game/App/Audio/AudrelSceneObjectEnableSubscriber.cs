using Avalonia;
using Avalonia.Controls;
using Avalonia.Interactivity;
using Avalonia.Threading;

namespace Velmora.Game.App;

/// <summary>Lets things sound when they come and go. A style gives both events to what is open, and takes them away when it closes.</summary>
public static class AudrelSceneObjectEnableSubscriber
{
    public static readonly AttachedProperty<string?> AudioEventOnEnableProperty =
        AvaloniaProperty.RegisterAttached<Control, string?>("AudioEventOnEnable", typeof(AudrelSceneObjectEnableSubscriber));

    public static readonly AttachedProperty<string?> AudioEventOnDisableProperty =
        AvaloniaProperty.RegisterAttached<Control, string?>("AudioEventOnDisable", typeof(AudrelSceneObjectEnableSubscriber));

    /// <summary>Rises to the stage, which plays it.</summary>
    public static readonly RoutedEvent<AudioEventArgs> AudioEvent =
        RoutedEvent.Register<AudioEventArgs>("Audio", RoutingStrategies.Bubble, typeof(AudrelSceneObjectEnableSubscriber));

    static AudrelSceneObjectEnableSubscriber()
    {
        AudioEventOnEnableProperty.Changed.AddClassHandler<Control, string?>((control, change) => Post(control, change.NewValue.Value));
        AudioEventOnDisableProperty.Changed.AddClassHandler<Control, string?>((control, change) => Post(control, change.OldValue.Value));
    }

    public static string? GetAudioEventOnEnable(Control control) => control.GetValue(AudioEventOnEnableProperty);

    public static void SetAudioEventOnEnable(Control control, string? name) => control.SetValue(AudioEventOnEnableProperty, name);

    public static string? GetAudioEventOnDisable(Control control) => control.GetValue(AudioEventOnDisableProperty);

    public static void SetAudioEventOnDisable(Control control, string? name) => control.SetValue(AudioEventOnDisableProperty, name);

    static void Post(Control control, string? name)
    {
        // styles reach a new control before it has its place under the stage
        if (name != null) Dispatcher.UIThread.Post(() => control.RaiseEvent(new AudioEventArgs(name)));
    }
}

public sealed class AudioEventArgs(string name) : RoutedEventArgs(AudrelSceneObjectEnableSubscriber.AudioEvent)
{
    public string Name => name;
}
