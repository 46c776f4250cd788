using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Interactivity;
using Avalonia.Media;
using Avalonia.Media.Imaging;
using Avalonia.VisualTree;

namespace Velmora.Game.App;

/// <summary>All that a player sees: a stage of 1440 x 2560 units, scaled into whatever holds it.</summary>
public partial class GameStage : UserControl
{
    /// <summary>Pictures are larger than they are shown, and would get ragged edges. Grounds and whole cards have the size of their place, and are drawn faster without.</summary>
    static GameStage() => LoadedEvent.AddClassHandler<Image>((picture, _) => RenderOptions.SetBitmapInterpolationMode(picture, BitmapInterpolationMode.HighQuality));

    public GameStage()
    {
        InitializeComponent();
        SizeChanged += (_, change) => Surroundings.IsVisible = change.NewSize.AspectRatio > Stage.Width / Stage.Height * 1.05;
    }

    protected override void OnAttachedToVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnAttachedToVisualTree(e);
        TopLevel.GetTopLevel(this)!.KeyDown += (_, press) => press.Handled |= press.Key == Key.Escape && GoBack();
    }

    /// <summary>Presses the way back that the player sees: a button with the class <c>back</c> over which nothing lies.</summary>
    bool GoBack()
    {
        var back = Stage.GetVisualDescendants().OfType<Button>().FirstOrDefault(button =>
            button.Classes.Contains("back") && button.IsEffectivelyVisible && button.IsEffectivelyEnabled && IsOnTop(button));
        back?.RaiseEvent(new RoutedEventArgs(Button.ClickEvent));
        return back != null;
    }

    bool IsOnTop(Button button) =>
        button.TranslatePoint(new Rect(button.Bounds.Size).Center, this) is { } middle
        && this.InputHitTest(middle) is Visual hit && (hit == button || button.IsVisualAncestorOf(hit));

    /// <summary>Puts the layers of a new run on the stage, the lowest first.</summary>
    public void Show(params IEnumerable<Control> layers)
    {
        Stage.Children.Clear();
        Stage.Children.AddRange(layers);
    }
}
