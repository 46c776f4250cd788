using Avalonia;
using Avalonia.Controls.Primitives;
using Avalonia.Media;

namespace Velmora.Game.UI;

/// <summary>What a row says: icon and name, and at the right its content.</summary>
public sealed class RowContent : HeaderedContentControl
{
    public static readonly StyledProperty<Geometry?> IconProperty = AvaloniaProperty.Register<RowContent, Geometry?>(nameof(Icon));

    public Geometry? Icon { get => GetValue(IconProperty); set => SetValue(IconProperty, value); }
}
