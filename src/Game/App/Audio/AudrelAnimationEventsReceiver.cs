using Avalonia;
using Avalonia.Controls;
using Avalonia.Interactivity;
using Avalonia.Threading;

namespace Velmora.Game.App;

/// <summary>Lets clips sound and be felt without code in their screen: the style of a clip sets these properties, and they play each time it begins.</summary>
public sealed class AudrelAnimationEventsReceiver(SoundPlayer sounds, HapticManager haptics, Frames frames) : IDisposable
{
    /// <summary>One or several, with spaces between them: posted in this order.</summary>
    public static readonly AttachedProperty<string?> AudioEventsProperty =
        AvaloniaProperty.RegisterAttached<AudrelAnimationEventsReceiver, Control, string?>("AudioEvents");

    /// <summary>A pattern of a loaded bank.</summary>
    public static readonly AttachedProperty<string?> HapticProperty =
        AvaloniaProperty.RegisterAttached<AudrelAnimationEventsReceiver, Control, string?>("Haptic");

    /// <summary>Needs no bank. It waits for a more important vibration to end, as long as the clip lasts.</summary>
    public static readonly AttachedProperty<string?> HapticClipProperty =
        AvaloniaProperty.RegisterAttached<AudrelAnimationEventsReceiver, Control, string?>("HapticClip");

    /// <summary>Rises to the stage, which plays it.</summary>
    static readonly RoutedEvent<Cue> CueEvent = RoutedEvent.Register<AudrelAnimationEventsReceiver, Cue>("Cue", RoutingStrategies.Bubble);

    IDisposable? _handler;

    static AudrelAnimationEventsReceiver()
    {
        foreach (var kind in new[] { AudioEventsProperty, HapticProperty, HapticClipProperty })
            kind.Changed.AddClassHandler<Control, string?>((control, change) =>
            {
                // styles reach a new control before it has its place under the stage
                if (change.NewValue.Value is { Length: > 0 } names) Dispatcher.UIThread.Post(() => control.RaiseEvent(new Cue(kind, names)));
            });
    }

    public static string? GetAudioEvents(Control control) => control.GetValue(AudioEventsProperty);

    public static void SetAudioEvents(Control control, string? value) => control.SetValue(AudioEventsProperty, value);

    public static string? GetHaptic(Control control) => control.GetValue(HapticProperty);

    public static void SetHaptic(Control control, string? value) => control.SetValue(HapticProperty, value);

    public static string? GetHapticClip(Control control) => control.GetValue(HapticClipProperty);

    public static void SetHapticClip(Control control, string? value) => control.SetValue(HapticClipProperty, value);

    public void Attach(Control stage) => _handler = stage.AddDisposableHandler(CueEvent, (_, cue) => Play(cue));

    public void Dispose() => _handler?.Dispose();

    void Play(Cue cue)
    {
        if (cue.Kind == HapticProperty) haptics.PlayHaptic(cue.Names);
        else if (cue.Kind == HapticClipProperty) PlayWithinClip((Control)cue.Source!, cue.Names);
        else foreach (var name in cue.Names.Split(' ', StringSplitOptions.RemoveEmptyEntries)) sounds.Post(name);
    }

    void PlayWithinClip(Control control, string name)
    {
        if (!haptics.TryPlayClip(name)) Detached.Run(() => frames.Until(() => GetHapticClip(control) != name || haptics.TryPlayClip(name), control.LifetimeToken()));
    }

    sealed class Cue(AvaloniaProperty kind, string names) : RoutedEventArgs(CueEvent)
    {
        public AvaloniaProperty Kind => kind;
        public string Names => names;
    }
}
