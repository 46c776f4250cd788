using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Avalonia.Media.Imaging;

namespace Velmora.Game;

/// <summary>A club's ground at night, as the backdrop of a screen.</summary>
public class Stadium : Control
{
    /// <summary>The club's seed: it decides the colours of stands and boards.</summary>
    public static readonly StyledProperty<string> ClubProperty = AvaloniaProperty.Register<Stadium, string>(nameof(Club), "");

    /// <summary>Where the pitch begins, as a part of the whole height.</summary>
    public static readonly StyledProperty<double> HorizonProperty = AvaloniaProperty.Register<Stadium, double>(nameof(Horizon), 0.41);

    Bitmap? _picture;

    static Stadium() => AffectsRender<Stadium>(ClubProperty, HorizonProperty);

    public string Club { get => GetValue(ClubProperty); set => SetValue(ClubProperty, value); }
    public double Horizon { get => GetValue(HorizonProperty); set => SetValue(HorizonProperty, value); }

    public override void Render(DrawingContext context)
    {
        // half the stage's sharpness: a quarter of the time and memory, and the cards stand out from it
        var size = PixelSize.FromSize(Bounds.Size, 0.5);
        if (size.Width == 0 || size.Height == 0) return;
        _picture = Pictures.Stadium(Club, size, Horizon);
        context.DrawImage(_picture, new Rect(Bounds.Size));
    }
}
