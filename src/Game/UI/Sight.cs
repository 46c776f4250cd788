using Avalonia;
using Avalonia.Controls;
using Avalonia.VisualTree;

namespace Velmora.Game.UI;

/// <summary>
/// Tells styles whether a control is seen. An animation on a hidden control waits for it to appear, and wakes the program sixty times a second meanwhile:
/// a long one asks for <see cref="IsSeenProperty"/>, a short one plays to its end unseen (PlaybackBehavior="Always").
/// </summary>
public static class Sight
{
    public static readonly AttachedProperty<bool> IsWatchedProperty = AvaloniaProperty.RegisterAttached<Control, bool>("IsWatched", typeof(Sight));

    /// <summary>Known only of a control that is watched.</summary>
    public static readonly AttachedProperty<bool> IsSeenProperty = AvaloniaProperty.RegisterAttached<Control, bool>("IsSeen", typeof(Sight));

    static Sight() => IsWatchedProperty.Changed.AddClassHandler<Control, bool>((control, change) =>
    {
        control.AttachedToVisualTree -= OnAttached;
        if (!change.NewValue.Value) return;
        control.AttachedToVisualTree += OnAttached;
        if (control.IsAttachedToVisualTree()) Watch(control);
    });

    public static bool GetIsWatched(Control control) => control.GetValue(IsWatchedProperty);

    public static void SetIsWatched(Control control, bool isWatched) => control.SetValue(IsWatchedProperty, isWatched);

    public static bool GetIsSeen(Control control) => control.GetValue(IsSeenProperty);

    public static void SetIsSeen(Control control, bool isSeen) => control.SetValue(IsSeenProperty, isSeen);

    static void OnAttached(object? control, VisualTreeAttachmentEventArgs e) => Watch((Control)control!);

    static void Watch(Control control)
    {
        var line = control.GetSelfAndVisualAncestors().ToList();
        line.ForEach(visual => visual.PropertyChanged += OnChange);
        control.DetachedFromVisualTree += End;
        Look();

        void Look() => SetIsSeen(control, line.TrueForAll(visual => visual.IsVisible));

        void OnChange(object? sender, AvaloniaPropertyChangedEventArgs change)
        {
            if (change.Property == Visual.IsVisibleProperty) Look();
        }

        void End(object? sender, VisualTreeAttachmentEventArgs e)
        {
            line.ForEach(visual => visual.PropertyChanged -= OnChange);
            control.DetachedFromVisualTree -= End;
            SetIsSeen(control, false);
        }
    }
}
