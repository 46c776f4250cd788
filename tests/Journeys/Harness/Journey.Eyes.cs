using System.Diagnostics.CodeAnalysis;
using Avalonia;
using Avalonia.Controls;
using Avalonia.Controls.Primitives;
using Avalonia.Input;
using Avalonia.Media.Imaging;
using Avalonia.VisualTree;

namespace Velmora.Tests;

// What the player sees.
public sealed partial class Journey
{
    int _pictures;

    /// <summary>What has the keyboard.</summary>
    public Control? Focused => Window.FocusManager.GetFocusedElement() as Control;

    /// <summary>Waits until this text can be read on the screen.</summary>
    public Task See(string text, double seconds = Patience) => Until(() => Sees(text), $"see \"{text}\"", seconds);

    public Task NoLongerSee(string text, double seconds = Patience) => Until(() => !Sees(text), $"no longer see \"{text}\"", seconds);

    public bool Sees(string text) => TextsIn(Window).Any(shown => shown.Contains(text, StringComparison.OrdinalIgnoreCase));

    /// <summary>All that can be read at this moment.</summary>
    public List<string> Read() => [.. TextsIn(Window)];

    /// <summary>Whether the switch with this name is on.</summary>
    public bool IsOn(string name) => Seen<ToggleButton>().Single(one => one.Name == name).IsChecked == true;

    /// <summary>The visible controls of a kind, also those that something lies over.</summary>
    public IEnumerable<T> Seen<T>() where T : Visual => Shown(Window).OfType<T>();

    /// <summary>Waits for a visible control of a kind.</summary>
    public async Task<T> Find<T>(Func<T, bool>? which = null) where T : Visual
    {
        T? found = null;
        await Until(() => (found = Seen<T>().FirstOrDefault(which ?? (_ => true))) != null, $"find a {typeof(T).Name}");
        return found!;
    }

    /// <summary>Whether a press on its middle would reach it.</summary>
    public bool IsOnTop(Control control) =>
        Window.InputHitTest(InWindow(Middle(control))) is Visual hit && (hit == control || control.IsVisualAncestorOf(hit));

    /// <summary>In units of the stage.</summary>
    public Point Middle(Control control) => control.TranslatePoint(new Rect(control.Bounds.Size).Center, Boards) ?? default;

    /// <summary>Saves what the player sees at this moment, in the large size when asked, and reads its texts for faults.</summary>
    public string Picture(string name = "", bool large = false)
    {
        _background.Finish();
        if (large) _display.Resize(1080, 1920);
        var file = Save(name);
        foreach (var fault in Proofreader.Read(Shown(Boards), _typed)) _log.Add($"{fault} ({Path.GetFileName(file)})");
        if (large) _display.Resize(540, 960);
        return file;
    }

    public void Resize(double width, double height) => _display.Resize(width, height);

    /// <summary>Lets time pass and saves pictures at even steps: for a journey that was started with motion.</summary>
    public async Task Film(string name, double seconds, int pictures = 6)
    {
        for (var picture = 0; picture < pictures; picture++)
        {
            await Pass(seconds / pictures);
            Picture(name);
        }
    }

    [DoesNotReturn]
    public void Fail(string why)
    {
        _hasFailed = true;
        Assert.Fail(string.Join('\n', [$"{why} On the screen: {string.Join(" | ", Read())}. Picture: {Save("stuck")}", .. _log.Unexpected()]));
    }

    string Save(string name)
    {
        var file = Path.Combine(Folders.Shots, $"{_name}-{++_pictures:00}{(name == "" ? "" : "-" + name)}.png");
        using var picture = _display.Paint();
        // the cases of a theory share their pictures' names, and run side by side
        var draft = $"{file}.{Environment.ProcessId}";
        picture.Save(draft, new PngBitmapEncoderOptions { CompressionLevel = System.IO.Compression.CompressionLevel.Fastest });
        File.Move(draft, file, overwrite: true);
        return file;
    }

    Point InWindow(Point onStage) => Boards.TranslatePoint(onStage, Window) ?? default;

    public static IEnumerable<string> TextsIn(Visual root) => Shown(root).OfType<TextBlock>().Select(text => KoreanWords.Plain(RightToLeft.Plain(text.Text))).Where(text => !string.IsNullOrEmpty(text))!;

    /// <summary>The root and all below it that is visible, in the order of the tree.</summary>
    static List<Visual> Shown(Visual root)
    {
        List<Visual> shown = [];
        Add(root);
        return shown;

        void Add(Visual visual)
        {
            if (!visual.IsVisible) return;
            shown.Add(visual);
            foreach (var child in visual.GetVisualChildren()) Add(child);
        }
    }
}
