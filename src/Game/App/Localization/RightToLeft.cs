using System.Text.RegularExpressions;
using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Media;

namespace Velmora.Game.App;

/// <summary>What a mirrored stage needs beside its styles: numbers and names that keep their order, icons that stay as they are, arrow keys that lead where they point.</summary>
public static partial class RightToLeft
{
    /// <summary>Unseen. What stands between two of them runs from left to right.</summary>
    const string Mark = "\u200E";

    /// <summary>Unseen. Without it, the full stop after a name that ends a sentence would stand on the name's right.</summary>
    const string End = "\u200F";

    /// <summary>Looks after every text and icon until the result is disposed.</summary>
    public static IDisposable Watch() => R3.Disposable.Combine(
        TextBlock.TextProperty.Changed.AddClassHandler<TextBlock>((block, _) => Order(block)),
        Visual.FlowDirectionProperty.Changed.AddClassHandler<TextBlock>((block, _) => Order(block)),
        Visual.FlowDirectionProperty.Changed.AddClassHandler<PathIcon>((icon, _) => Turn(icon)),
        PathIcon.DataProperty.Changed.AddClassHandler<PathIcon>((icon, _) => Turn(icon)));

    /// <summary>Left and right as the control's own places count them.</summary>
    public static Key KeyIn(this KeyEventArgs press, Visual control) => (control.FlowDirection, press.Key) switch
    {
        (FlowDirection.RightToLeft, Key.Left) => Key.Right,
        (FlowDirection.RightToLeft, Key.Right) => Key.Left,
        _ => press.Key,
    };

    /// <summary>The text for a line that runs from right to left, where "+5" would else read "5+", and "2 / 10" "10 / 2".</summary>
    public static string KeepOrder(string text) => Arabic().IsMatch(text) ? Figures().Replace(text, $"{Mark}$0{Mark}") + End : $"{Mark}{text}{Mark}";

    /// <summary>The text as it was before <see cref="KeepOrder"/>.</summary>
    public static string? Plain(string? text) => text?.Replace(Mark, "").Replace(End, "");

    static void Order(TextBlock block)
    {
        if (Plain(block.Text) is not { Length: > 0 } text) return;
        var isArabic = Arabic().IsMatch(text);
        block.Classes.Set("arabic", isArabic);
        var isMirrored = block.FlowDirection == FlowDirection.RightToLeft;
        block.Classes.Set("mirrored", isMirrored && !isArabic);
        var shown = isArabic || isMirrored ? KeepOrder(text) : text;
        if (shown != block.Text) block.SetCurrentValue(TextBlock.TextProperty, shown);
    }

    static void Turn(PathIcon icon) => icon.Classes.Set("unturned", !IconExtension.PointsSideways(icon.Data));

    [GeneratedRegex(@"\p{IsArabic}")]
    private static partial Regex Arabic();

    [GeneratedRegex(@"[+−×#][0-9]+([.,][0-9]+)*%?|[0-9]+(([.,:]| ?[/–-] ?)[0-9]+)+[%+]?|[0-9]+[%+×]|[0-9]+\.? [A-Za-z]\p{L}*")]
    private static partial Regex Figures();
}
