using System.Text.RegularExpressions;
using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;

namespace Velmora.Game.App;

/// <summary>Korean lines end between words, but the text layout would end them after any syllable.</summary>
public static partial class KoreanWords
{
    /// <summary>Unseen, and no line ends beside it.</summary>
    const string Joiner = "\u2060";

    /// <summary>Looks after every text that wraps until the result is disposed.</summary>
    public static IDisposable Watch() => R3.Disposable.Combine(
        TextBlock.TextProperty.Changed.AddClassHandler<TextBlock>((block, _) => Join(block)),
        TextBlock.TextWrappingProperty.Changed.AddClassHandler<TextBlock>((block, _) => Join(block)));

    /// <summary>The text as it was written.</summary>
    public static string? Plain(string? text) => text?.Replace(Joiner, "");

    static void Join(TextBlock block)
    {
        if (block.TextWrapping == TextWrapping.NoWrap || Plain(block.Text) is not { } text) return;
        var shown = InsideWord().Replace(text, Joiner);
        if (shown != block.Text) block.SetCurrentValue(TextBlock.TextProperty, shown);
    }

    [GeneratedRegex(@"(?<=\S)(?=\p{IsHangulSyllables})|(?<=\p{IsHangulSyllables})(?=\w)")]
    private static partial Regex InsideWord();
}
