using Avalonia;
using Avalonia.Controls;
using Avalonia.Controls.Documents;
using Avalonia.Media;
using Avalonia.Media.Imaging;
using Avalonia.Styling;
using Avalonia.VisualTree;

namespace Velmora.Game.App;

/// <summary>All that a player sees: a stage of 1440 x 2560 units, scaled into whatever holds it.</summary>
public partial class GameStage : UserControl
{
    readonly Dictionary<string, IStyle> _styles = [];
    Control? _scene;
    IDisposable? _mirroring;
    IDisposable? _wholeWords;

    static GameStage()
    {
        // Pictures are larger than they are shown, and would get ragged edges. Grounds and whole cards have the size of their place, and are drawn faster without.
        LoadedEvent.AddClassHandler<Image>((picture, _) => RenderOptions.SetBitmapInterpolationMode(picture, BitmapInterpolationMode.HighQuality));
        // A viewbox's inner part is styled once and never hears that it has left. Styled on the stage, it would listen to the stage's classes
        // for good, and keep its whole screen in memory.
        Viewbox.ChildProperty.Changed.AddClassHandler<Viewbox>((box, _) => box.GetVisualChildren().First().ApplyStyling());
        EvenLines.Begin();
    }

    public GameStage()
    {
        InitializeComponent();
        Haste.Attach(Stage);
        SizeChanged += (_, change) =>
        {
            Surroundings.IsVisible = change.NewSize.AspectRatio > Stage.Width / Stage.Height * 1.05;
            Stage.Classes.Set("framed", Surroundings.IsVisible);
        };
    }

    public Haste Haste { get; } = new();

    /// <summary>None until the stage stands in a window.</summary>
    public StageKeys? Keys { get; private set; }

    protected override void OnAttachedToVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnAttachedToVisualTree(e);
        Keys ??= new StageKeys(Stage, TopLevel.GetTopLevel(this)!, Haste);
    }

    protected override void OnDetachedFromVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnDetachedFromVisualTree(e);
        _mirroring?.Dispose();
        _wholeWords?.Dispose();
    }

    /// <summary>Takes a language's font and direction. On a mirrored stage places count from the right, also the pointer's.</summary>
    public void Speak(Language language, FontFamily font)
    {
        if (font != TextElement.GetFontFamily(Stage)) TextElement.SetFontFamily(Stage, font);
        Use("OtherScript", language.Script != null);
        _wholeWords?.Dispose();
        _wholeWords = language.Code == "ko" ? KoreanWords.Watch() : null;
        Use("RightToLeft", language.IsRightToLeft);
        // it stays also for the next language: its texts come only after this, and each must lose what it had for Arabic
        if (language.IsRightToLeft) _mirroring ??= RightToLeft.Watch();
        Stage.FlowDirection = language.IsRightToLeft ? FlowDirection.RightToLeft : FlowDirection.LeftToRight;
    }

    void Use(string styles, bool isUsed)
    {
        if (isUsed == _styles.ContainsKey(styles)) return;
        if (isUsed) Stage.Styles.Add(_styles[styles] = (IStyle)Resources[styles]!);
        else if (_styles.Remove(styles, out var used)) Stage.Styles.Remove(used);
    }

    /// <summary>A scene lies under the layers of the run, and takes the place of the last one.</summary>
    public void ShowScene(Control scene)
    {
        _scene?.Destroy();
        Stage.Children.Insert(0, _scene = scene);
    }

    /// <summary>One more layer of this run.</summary>
    public void ShowBelowDialogs(Control layer) => Stage.Children.Insert(Stage.Children.Count - 1, layer);

    /// <summary>Puts the layers of a new run on the stage, the lowest first. Those of the last run end.</summary>
    public void Show(params IReadOnlyList<Control> layers)
    {
        foreach (var old in Stage.Children.Except(layers).ToList()) old.Destroy();
        Stage.Children.Clear();
        Stage.Children.AddRange(layers);
    }
}
