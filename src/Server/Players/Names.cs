using System.Globalization;
using System.Text;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;

namespace Velmora.Server.Players;

/// <summary>What a player may call himself and his club.</summary>
sealed class Names(World world)
{
    /// <param name="offensive">The refusal's code for a name that is.</param>
    /// <returns>The name as it is stored.</returns>
    public string Checked(string name, string offensive)
    {
        name = name.Trim();
        if (name.EnumerateRunes().Any(IsInvisible) || BeginsWithMark(name))
            throw new Refusal("Only letters, numbers and signs.", "invalid");
        name = name.Normalize();
        var letters = string.Concat(name.Where(char.IsLetter)).ToLowerInvariant();
        return name.Length < 3 ? throw new Refusal("At least 3 letters.", "min_length")
            : name.Length > 20 ? throw new Refusal("At most 20 letters.", "max_length")
            : world.Names.Refused.Any(letters.Contains) ? throw new Refusal("Pick a name that everybody can cheer.", offensive)
            : name;
    }

    /// <summary>An accent needs a letter to stand on.</summary>
    static bool BeginsWithMark(string name) => name != "" && CharUnicodeInfo.GetUnicodeCategory(name, 0) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;

    /// <summary>With such signs two names could look the same, or a name like none at all.</summary>
    static bool IsInvisible(Rune sign) => Rune.GetUnicodeCategory(sign) switch
    {
        UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned => true,
        UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator => sign.Value != ' ',
        // fillers, joiners and variation selectors that count as letters or marks, and the empty Braille cell
        _ => sign.Value is 0x34F or 0x115F or 0x1160 or 0x17B4 or 0x17B5 or (>= 0x180B and <= 0x180F) or 0x2800 or 0x3164
            or (>= 0xFE00 and <= 0xFE0F) or 0xFFA0 or (>= 0xE0100 and <= 0xE01EF),
    };
}
