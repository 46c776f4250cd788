/*
 * Holds three styled properties, so a template can bind to them and styles can set them. The class
 * neither draws nor formats: the text is shown as the caller supplies it.
 */
using Avalonia;
using Avalonia.Controls.Primitives;
using Avalonia.Media;

namespace Velmora.Game.UI;

/// <summary>An icon with its amount, as in the top bar, on price buttons and in rewards.</summary>
public class Amount : TemplatedControl
{
    public static readonly StyledProperty<IImage?> IconProperty = AvaloniaProperty.Register<Amount, IImage?>(nameof(Icon));
    public static readonly StyledProperty<string?> TextProperty = AvaloniaProperty.Register<Amount, string?>(nameof(Text));
    public static readonly StyledProperty<double> IconSizeProperty = AvaloniaProperty.Register<Amount, double>(nameof(IconSize), 64);

    /// <summary>
    /// Avalonia can set a styled property without passing through these accessors, so logic added
    /// here would be skipped.
    /// </summary>
    public IImage? Icon { get => GetValue(IconProperty); set => SetValue(IconProperty, value); }
    public string? Text { get => GetValue(TextProperty); set => SetValue(TextProperty, value); }
    public double IconSize { get => GetValue(IconSizeProperty); set => SetValue(IconSizeProperty, value); }
}
