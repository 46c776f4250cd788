using Avalonia;
using Avalonia.Controls;
using Avalonia.Layout;
using Avalonia.Media;
using Avalonia.Media.TextFormatting;

namespace Velmora.Game.App;

/// <summary>A sentence that is centred, or has the class "even", has lines of about equal length, and no lonely word at its end.</summary>
static class EvenLines
{
    /// <summary>Units of the stage that nobody sees.</summary>
    const double Slack = 8;

    static readonly AttachedProperty<bool> IsNarrowedProperty = AvaloniaProperty.RegisterAttached<TextBlock, bool>("IsNarrowed", typeof(EvenLines));

    /// <summary>Looks after every text from now on.</summary>
    public static void Begin()
    {
        TextBlock.TextProperty.Changed.AddClassHandler<TextBlock>((block, _) => Widen(block));
        Visual.BoundsProperty.Changed.AddClassHandler<TextBlock>((block, _) => Narrow(block));
    }

    static bool IsEven(TextBlock block) => block.TextAlignment == TextAlignment.Center || block.Classes.Contains("even");

    static void Widen(TextBlock block)
    {
        if (block.GetValue(IsNarrowedProperty))
        {
            block.ClearValue(IsNarrowedProperty);
            block.ClearValue(Layoutable.MaxWidthProperty);
        }
        // where the last sentence filled its place, the bounds stay as they are
        if (IsEven(block) && block.IsLoaded) block.LayoutUpdated += OnPlaced;

        void OnPlaced(object? sender, EventArgs e)
        {
            block.LayoutUpdated -= OnPlaced;
            Narrow(block);
        }
    }

    /// <summary>To the least width that needs no further line.</summary>
    static void Narrow(TextBlock block)
    {
        if (!IsEven(block) || block is not { TextWrapping: TextWrapping.Wrap, Text: { } text, Width: double.NaN, MaxWidth: double.PositiveInfinity }) return;
        var lines = block.TextLayout.TextLines.Count;
        if (lines < 2) return;
        var room = block.Bounds.Width - block.Padding.Left - block.Padding.Right;
        var (tooNarrow, enough) = (room / 2, room);
        while (enough - tooNarrow > Slack)
        {
            var width = (tooNarrow + enough) / 2;
            if (CountLines(block, text, width) > lines) tooNarrow = width;
            else enough = width;
        }
        block.SetValue(IsNarrowedProperty, true);
        block.MaxWidth = Math.Ceiling(enough + block.Bounds.Width - room);
    }

    static int CountLines(TextBlock block, string text, double width)
    {
        using var layout = new TextLayout(
            text, new Typeface(block.FontFamily, block.FontStyle, block.FontWeight, block.FontStretch), block.FontSize, null,
            textWrapping: TextWrapping.Wrap, maxWidth: width, letterSpacing: block.LetterSpacing, fontFeatures: block.FontFeatures);
        return layout.TextLines.Count;
    }
}
