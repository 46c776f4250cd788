using Avalonia;
using Avalonia.Controls;
using Avalonia.Controls.Primitives;
using Avalonia.Media;

namespace Velmora.Game.App;

/// <summary>An icon on a lit disc, for what has no picture of its own. It scales to its width; ring and icon have its foreground.</summary>
public sealed class Roundel : TemplatedControl
{
    /// <summary>A popup and a notice take it too, and show a roundel above their words.</summary>
    public static readonly AttachedProperty<Geometry?> IconProperty = AvaloniaProperty.RegisterAttached<Roundel, Control, Geometry?>("Icon");

    public static Geometry? GetIcon(Control control) => control.GetValue(IconProperty);

    public static void SetIcon(Control control, Geometry? icon) => control.SetValue(IconProperty, icon);
}
