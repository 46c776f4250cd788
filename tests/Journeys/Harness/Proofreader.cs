using System.Text.Json;
using System.Text.RegularExpressions;
using Avalonia;
using Avalonia.Controls;
using Avalonia.Controls.Presenters;
using Avalonia.Media;
using Avalonia.Media.TextFormatting;
using Avalonia.VisualTree;

namespace Velmora.Tests;

/// <summary>Finds the texts of a screen that a player can't read as they are meant.</summary>
public static partial class Proofreader
{
    /// <summary>Units of the stage that nobody sees.</summary>
    const double Slack = 3;

    static readonly HashSet<string> Areas =
    [
        .. JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(Path.Combine(DataFolder.Content, "texts", "en.json")))!
            .Keys.Select(term => term.Split('/')[0]),
    ];

    /// <param name="typed">What the player wrote himself may be too long for its place, and may hold anything.</param>
    public static IEnumerable<string> Read(IEnumerable<Visual> shown, IReadOnlyCollection<string> typed) =>
        from block in shown.OfType<TextBlock>()
        let text = block.Text ?? block.Inlines?.Text
        where !string.IsNullOrWhiteSpace(text) && block.IsArrangeValid && block.GetSelfAndVisualAncestors().All(level => level.Opacity > 0)
        where !typed.Any(own => own.Length > 2 && text.Contains(own.Trim()))
        let fault = Wording(text) ?? Missing(block) ?? Fit(block, text) ?? Place(block)
        where fault != null
        select $"The text \"{text}\" in {block.FindAncestorOfType<UserControl>()?.GetType().Name} {fault}";

    static string? Wording(string text) =>
        Parameter().IsMatch(text) ? "has an unfilled parameter"
        : Term().Matches(text).Any(term => Areas.Contains(term.Groups["area"].Value)) ? "is a raw term"
        : null;

    static string? Fit(TextBlock block, string text)
    {
        var layout = block.TextLayout;
        var room = block.Bounds.Size.Deflate(block.Padding);
        var lines = layout.TextLines;
        if (lines.Any(line => line.HasCollapsed)) return "is shortened";
        if (layout.Width > room.Width + Slack) return $"is cut off: {layout.Width:0} wide in {room.Width:0}";
        if (lines.Sum(line => line.Length) < text.TrimEnd().Length) return "loses its last lines";
        // a line is higher than its letters
        if (layout.Height > room.Height + block.FontSize / 4) return $"is cut off: {layout.Height:0} high in {room.Height:0}";
        var breaks = lines.Skip(1).Select(line => line.FirstTextSourceIndex).Where(at => at < text.Length);
        return breaks.Any(at => IsOfWord(text[at - 1]) && IsOfWord(text[at])) ? "breaks inside a word" : null;
    }

    /// <summary>Japanese and Chinese, which come later in the table, may break between any two letters.</summary>
    static bool IsOfWord(char letter) => char.IsLetterOrDigit(letter) && letter < '\u1100' || letter is '\u2060' or >= '가' and <= '힣';

    /// <summary>A font shows its first glyph, an empty box, for a letter that it doesn't have.</summary>
    static string? Missing(TextBlock block) => block.TextLayout.TextLines.SelectMany(line => line.TextRuns).OfType<ShapedTextRun>()
        .FirstOrDefault(run => run.GlyphRun.GlyphInfos.Any(glyph => glyph is { GlyphIndex: 0, GlyphAdvance: > 0 })) is { } boxed ? $"has no letters for \"{boxed.Text}\"" : null;

    /// <summary>A text stays within the nearest button or panel, and within all that clips it.</summary>
    static string? Place(TextBlock block)
    {
        var letters = Letters(block);
        // some scripts have dots below their line
        var dots = block.TextLayout.TextLines[^1].OverhangAfter is > 0 and var depth ? new Thickness(0, 0, 0, depth + block.FontSize / 4) : default;
        var isInBox = false;
        for (Visual inner = block; inner.GetVisualParent() is { } outer && !IsMoved(inner) && !IsScrolled(outer); inner = outer)
        {
            var isBox = !isInBox && outer is Button or Border { Background: not (null or ISolidColorBrush { Color.A: 0 }) };
            isInBox |= isBox;
            if (!isBox && !outer.ClipToBounds || block.TransformToVisual(outer) is not { } way) continue;
            var (place, room) = ((isBox ? letters : letters.Inflate(dots)).TransformToAABB(way), new Rect(outer.Bounds.Size));
            if (!room.Inflate(Slack).Contains(place) && (isBox || room.Intersects(place)))
                return $"lies outside its {outer.GetType().Name} {outer.Name}: {place.X:0}..{place.Right:0} x {place.Y:0}..{place.Bottom:0} in {room.Width:0} x {room.Height:0}";
        }
        return null;
    }

    static Rect Letters(TextBlock block)
    {
        var layout = block.TextLayout;
        var letters = new Rect(block.Padding.Left + layout.TextLines.Min(line => line.Start), block.Padding.Top, layout.Width, layout.Height);
        return letters.Deflate(new Thickness(0, block.FontSize / 4));
    }

    /// <summary>What slides or turns is on its way, or meant to hang over. A viewbox only scales.</summary>
    static bool IsMoved(Visual visual) =>
        visual.RenderTransform?.Value is { } move && visual.GetVisualParent() is not Viewbox && move is not { M11: 1, M22: 1, M31: 0, M32: 0 };

    static bool IsScrolled(Visual visual) => visual is ScrollContentPresenter;

    [GeneratedRegex(@"\{\[?\w+\]?\}")]
    private static partial Regex Parameter();

    [GeneratedRegex(@"\b(?<area>\w+)/\w+")]
    private static partial Regex Term();
}
