/*
 * Turns the picture names of the configuration into images. A Sprite holds only its name; reading
 * Image splits it at the colons, and the first part and the number of parts choose how it is
 * drawn. Icons, words and glows are built here as shapes filled with a brush, the rest comes from
 * Pictures.
 */
using System.Globalization;
using Avalonia.Media;
using Material.Icons;
using Velmora.Art;
using Velmora.Game.App;
using Velmora.Game.UI;

namespace Velmora.Game.Rewards;

/// <summary>
/// A picture as the configuration names it: "currency:Coins", "grey:Coins", "pile:Coins:6", "pack:Rare", "pack:Rare:Top", "flag:FR",
/// "league:FR", "icon:Trophy:#FFC53D", "glow:#9B5CFF", "word:Kessane:#3DA5FF", or "face:" with seed, gender, age, country and the club's seed.
/// It is drawn when it is first shown.
/// </summary>
public sealed record Sprite(string Name)
{
    /// <summary>
    /// The name is parsed anew at each read. Enum names must match in their capitals too, or
    /// Enum.Parse throws, and a part too many or too few ends in the last case.
    /// </summary>
    public IImage Image => Name.Split(':') switch
    {
        ["currency", var currency] => Pictures.Of(Enum.Parse<Currency>(currency)),
        ["grey", var currency] => Pictures.Greyed(Enum.Parse<Currency>(currency)),
        ["pile", var currency, var pieces] => Pictures.Pile(Enum.Parse<Currency>(currency), int.Parse(pieces)),
        ["pack", var design] => Pictures.Pack(Enum.Parse<PackDesign>(design)),
        ["pack", var design, var part] => Pictures.Pack(Enum.Parse<PackDesign>(design), Enum.Parse<PackPart>(part)),
        ["flag", var country] => Pictures.Flag(country),
        ["league", var country] => Pictures.TierCrest(country, 0, 640),
        ["icon", var icon, var color] => Filled(new IconExtension(Enum.Parse<MaterialIconKind>(icon)).ProvideValue(), Brush.Parse(color)),
        ["face", var seed, var gender, var age, var country, var club] => Pictures.Portrait(new(seed, gender == "F", int.Parse(age), country, club)),
        ["word", var word, var color] => Filled(Lettered(word), Brush.Parse(color)),
        ["glow", var color] => Filled(new RectangleGeometry(new(0, 0, 100, 100)), CardLook.Shine(Color.Parse(color))),
        _ => throw new InvalidDataException($"\"{Name}\" names no picture."),
    };

    /// <summary>
    /// Lets strings stand where a Sprite is wanted, as in PackOpeningVisualsEntry. Nothing is
    /// checked here: a wrong name throws only when Image is read.
    /// </summary>
    public static implicit operator Sprite(string name) => new(name);

    /// <summary>
    /// Only the outline of the letters is used, so the white brush never shows; Filled gives the
    /// colour.
    /// </summary>
    static Geometry Lettered(string word) =>
        new FormattedText(word.ToUpperInvariant(), CultureInfo.InvariantCulture, FlowDirection.LeftToRight, new("fonts:Inter#Inter", FontStyle.Italic, FontWeight.Bold), 100, Brushes.White).BuildGeometry(default)!;

    static DrawingImage Filled(Geometry shape, IBrush brush) => new(new GeometryDrawing { Geometry = shape, Brush = brush });
}
