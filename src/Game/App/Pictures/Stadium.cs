using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Avalonia.Media.Imaging;

namespace Velmora.Game.App;

/// <summary>A club's ground at night, as the backdrop of a screen. One that has to be drawn first fades in.</summary>
public class Stadium : Control, IDisposable
{
    public const double UsualHorizon = 0.41;

    /// <summary>The club's seed: it decides the colours of stands and boards.</summary>
    public static readonly StyledProperty<string> ClubProperty = AvaloniaProperty.Register<Stadium, string>(nameof(Club), "");

    /// <summary>Where the pitch begins, as a part of the whole height.</summary>
    public static readonly StyledProperty<double> HorizonProperty = AvaloniaProperty.Register<Stadium, double>(nameof(Horizon), UsualHorizon);

    Bitmap? _picture;
    (string, PixelSize, double) _wanted;

    public string Club { get => GetValue(ClubProperty); set => SetValue(ClubProperty, value); }
    public double Horizon { get => GetValue(HorizonProperty); set => SetValue(HorizonProperty, value); }

    /// <summary>A screen that has gone may still be held by somebody; its ground is four megabytes.</summary>
    public void Dispose() => (_picture, _wanted) = (null, default);

    public override void Render(DrawingContext context)
    {
        if (_picture != null) context.DrawImage(_picture, new Rect(Bounds.Size));
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == BoundsProperty || change.Property == ClubProperty || change.Property == HorizonProperty) Detached.Run(Draw);
    }

    async Task Draw()
    {
        // half the stage's sharpness: a quarter of the time and memory, and the cards stand out from it
        var wanted = (Club, PixelSize.FromSize(Bounds.Size, 0.5), Horizon);
        if (wanted == _wanted || wanted.Item2.Width == 0 || wanted.Item2.Height == 0) return;
        _wanted = wanted;
        var drawing = Pictures.StadiumAsync(wanted.Item1, wanted.Item2, wanted.Item3);
        PseudoClasses.Set(":drawing", !drawing.IsCompleted);
        var picture = await drawing;
        if (wanted != _wanted) return;
        _picture = picture;
        PseudoClasses.Set(":drawn", true);
        InvalidateVisual();
    }
}
