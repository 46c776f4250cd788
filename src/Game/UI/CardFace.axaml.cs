/*
 * Paints a card from the CardFaceData in its DataContext. OnPropertyChanged is the hub: new data
 * goes to Show, which looks up the CardLook of the rarity and dresses all shapes with it; a new
 * width sets the small style; a new Light moves the sheen. The pointer only sets Light, so
 * whatever else sets that property moves the band in the same way.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Media;

namespace Velmora.Game;

/// <summary>A footballer card, drawn for 480 x 680 and scaled to its size; narrower than 470 it keeps only what can still be read.</summary>
public partial class CardFace : UserControl
{
    /// <summary>Where the light band stands: 0 left of the card, 1 right of it.</summary>
    public static readonly StyledProperty<double> LightProperty = AvaloniaProperty.Register<CardFace, double>(nameof(Light), 0.36);

    /// <summary>
    /// The pattern for one level mark, 50 wide and slanted; Row clones it.
    /// </summary>
    static readonly Geometry Pip = Geometry.Parse("M8,0 H50 L42,14 H0Z");

    /// <summary>
    /// Frame and pattern share this one brush, so moving its two points moves the band over both
    /// together.
    /// </summary>
    readonly LinearGradientBrush _sheen = new()
    {
        GradientStops =
        {
            new(Color.Parse("#00FFFFFF"), 0), new(Color.Parse("#33BFEFFF"), 0.3), new(Color.Parse("#E6FFFFFF"), 0.5),
            new(Color.Parse("#40FFE6B0"), 0.68), new(Color.Parse("#00FFFFFF"), 1),
        },
    };

    public CardFace()
    {
        InitializeComponent();
        CacheMode = new BitmapCache(); // moved as a picture until something on it changes
        FrameSheen.Fill = PatternSheen.Fill = _sheen;
        // A property's default value raises no change, so the first position has to be set by
        // hand.
        MoveSheen();
    }

    public double Light { get => GetValue(LightProperty); set => SetValue(LightProperty, value); }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == LightProperty) MoveSheen();
        else if (change.Property == BoundsProperty) PseudoClasses.Set(":small", Bounds.Width < 470);
        else if (change.Property == DataContextProperty && DataContext is CardFaceData data) Show(data);
    }

    protected override void OnPointerMoved(PointerEventArgs e)
    {
        base.OnPointerMoved(e);
        Light = e.GetPosition(this).X / Bounds.Width;
    }

    void MoveSheen()
    {
        // Stretches the way so that the band can leave the card: Light 0 puts it from -0.6 to 0,
        // Light 0.5 from 0.2 to 0.8, Light 1 from 1 to 1.6 of the width.
        var x = Light * 1.6 - 0.3;
        _sheen.StartPoint = new RelativePoint(x - 0.3, 0.4, RelativeUnit.Relative);
        _sheen.EndPoint = new RelativePoint(x + 0.3, 0.6, RelativeUnit.Relative);
    }

    void Show(CardFaceData data)
    {
        var materials = Application.Current!; // not this: data can come before the card is on a screen
        // A rarity without a material is drawn as COMMON, which therefore has to exist.
        var look = materials.FindResource(data.Rarity) as CardLook ?? (CardLook)materials.FindResource("COMMON")!;
        var light = data.Edition is { } tint ? new Color(0xB4, tint.R, tint.G, tint.B) : look.Light;
        Glow.BoxShadow = look.Glow;
        Frame.Fill = look.Frame;
        Inside.Fill = look.Face;
        // The outer stop is the same colour with alpha 0, so the beam fades out without changing
        // its tint.
        Beam.Fill = new RadialGradientBrush { GradientStops = { new(light, 0), new(new Color(0, light.R, light.G, light.B), 1) } };
        Pattern.Data = PatternSheen.Data = look.Pattern;
        Pattern.Fill = look.PatternFill;
        FrameSheen.Opacity = PatternSheen.Opacity = look.Foil;
        Plate.Fill = look.Plate;
        Stripe.Fill = data.Edition is { } edition ? new SolidColorBrush(edition) : look.Accent;
        Pips.Fill = look.Accent;
        // Level 3 gives three marks here, while NoPips has five places at any level.
        Pips.Data = Row(data.Level);
        NoPips.Data = Row(5);
        Rating.Foreground = Position.Foreground = look.Ink;
        FullName.Foreground = look.NameInk;
        Glints.Data = look.Glints;
        Stamina.SweepAngle = 360 * data.Stamina;
        // The classes add up: 0.5 is tired only, 0.3 is tired and spent.
        Stamina.Classes.Set("tired", data.Stamina <= 0.6);
        Stamina.Classes.Set("spent", data.Stamina <= 0.3);
    }

    static GeometryGroup Row(int count)
    {
        var row = new GeometryGroup();
        for (var i = 0; i < count; i++)
        {
            // Each mark needs its own transform, so the shared geometry must not be moved itself.
            // Steps of 54 leave a gap of 4 between marks.
            var pip = Pip.Clone();
            pip.Transform = new TranslateTransform(i * 54, 0);
            row.Children.Add(pip);
        }
        return row;
    }
}
