using Avalonia;
using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.Home;

/// <summary>The face of a tile's button: its content is the picture, above a name and one more line. Its look is in HomeWidgetLook.axaml.</summary>
public sealed class HomeTile : ContentControl
{
    public static readonly StyledProperty<string?> TitleProperty = AvaloniaProperty.Register<HomeTile, string?>(nameof(Title));
    public static readonly StyledProperty<Control?> FooterProperty = AvaloniaProperty.Register<HomeTile, Control?>(nameof(Footer));

    public string? Title { get => GetValue(TitleProperty); set => SetValue(TitleProperty, value); }

    /// <summary>Mostly a countdown.</summary>
    public Control? Footer { get => GetValue(FooterProperty); set => SetValue(FooterProperty, value); }

    public void SetTitle(string term) => Bind(TitleProperty, Terms.Live(term));

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property != FooterProperty) return;
        // it is injected and styled with the tile, before any template is there
        if (change.OldValue is Control old) LogicalChildren.Remove(old);
        if (change.NewValue is Control footer) LogicalChildren.Add(footer);
    }
}
