using Avalonia;
using Avalonia.Animation;
using Avalonia.Animation.Easings;
using Avalonia.Input;
using Avalonia.Media;

namespace Velmora.Game;

/// <summary>The card of close-ups: it leans under the pointer, and its foil catches the light.</summary>
public sealed class Card3DComponent : Card2DComponent, ICardComponent
{
    /// <summary>Where the light band stands: 0 left of the card, 1 right of it.</summary>
    public static readonly StyledProperty<double> LightProperty = AvaloniaProperty.Register<Card3DComponent, double>(nameof(Light), RestingLight);

    const double RestingLight = 0.36;
    const double LargestTilt = 9;

    readonly LinearGradientBrush _sheen = new();

    readonly Rotate3DTransform _tilt = new()
    {
        Depth = 1600,
        Transitions =
        [
            new DoubleTransition { Property = Rotate3DTransform.AngleXProperty, Duration = Durations.Move, Easing = new CubicEaseOut() },
            new DoubleTransition { Property = Rotate3DTransform.AngleYProperty, Duration = Durations.Move, Easing = new CubicEaseOut() },
        ],
    };

    public Card3DComponent()
    {
        _sheen.GradientStops = ((LinearGradientBrush)FrameSheen.Fill!).GradientStops;
        FrameSheen.Fill = PatternSheen.Fill = _sheen;
        Face.RenderTransform = _tilt;
        MoveSheen();
    }

    public double Light { get => GetValue(LightProperty); set => SetValue(LightProperty, value); }

    public void StartCardShineAnim()
    {
        Classes.Remove("shine");
        Classes.Add("shine");
    }

    protected override void OnPointerMoved(PointerEventArgs e)
    {
        base.OnPointerMoved(e);
        var place = e.GetPosition(this);
        Lean(place.X / Bounds.Width, place.Y / Bounds.Height);
    }

    protected override void OnPointerExited(PointerEventArgs e)
    {
        base.OnPointerExited(e);
        Lean(0.5, 0.5);
        Light = RestingLight;
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == LightProperty) MoveSheen();
    }

    void Lean(double x, double y)
    {
        Light = x;
        _tilt.AngleY = (x - 0.5) * 2 * LargestTilt;
        _tilt.AngleX = (0.5 - y) * 2 * LargestTilt;
    }

    void MoveSheen()
    {
        var middle = Light * 1.6 - 0.3;
        _sheen.StartPoint = new RelativePoint(middle - 0.3, 0.4, RelativeUnit.Relative);
        _sheen.EndPoint = new RelativePoint(middle + 0.3, 0.6, RelativeUnit.Relative);
    }
}
