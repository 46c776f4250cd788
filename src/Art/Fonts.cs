using System.Buffers.Binary;
using System.Text;
using SkiaSharp;

namespace Velmora.Art;

/// <summary>Letters that need a font of their own.</summary>
/// <param name="Letter">A font that has this one has the others too.</param>
/// <param name="Families">Those that suit the game best. The first is free to install.</param>
/// <param name="Foreign">A font that has this one is made for another language, and shapes the shared letters that way.</param>
public sealed record Script(char Letter, string[] Families, char? Foreign = null)
{
    /// <summary>For a font that isn't among the families.</summary>
    public bool MakesDoWith(SKTypeface font)
    {
        using var letters = font.ToFont();
        return letters.ContainsGlyph(Letter) && !(Foreign is { } foreign && letters.ContainsGlyph(foreign));
    }
}

/// <summary>Fonts for the languages whose letters the game's own font lacks.</summary>
public static class Fonts
{
    /// <summary>The lines of the game's own font, in shares of its size. Arabic letters hang lower.</summary>
    const double Ascent = 0.96, Descent = 0.24, ArabicDescent = 0.42;

    /// <summary>By language: Japanese and Chinese shape the same letters differently.</summary>
    public static IReadOnlyDictionary<string, Script> Scripts { get; } = new Dictionary<string, Script>
    {
        ["ar"] = new('ع', ["Noto Sans Arabic", "Segoe UI", "Geeza Pro"]),
        ["ja"] = new('語', ["Noto Sans CJK JP", "Noto Sans JP", "Yu Gothic UI", "Hiragino Sans", "IPAexGothic", "IPAPGothic"], Foreign: '简'),
        ["ko"] = new('한', ["Noto Sans CJK KR", "Noto Sans KR", "Malgun Gothic", "Apple SD Gothic Neo"]),
        ["zh-CN"] = new('简', ["Noto Sans CJK SC", "Noto Sans SC", "Microsoft YaHei UI", "PingFang SC"]),
    };

    /// <summary>The family that this machine has for a language with a script of its own.</summary>
    public static string? FindOnMachine(string language)
    {
        if (Scripts.GetValueOrDefault(language) is not { } script) return null;
        var machine = SKFontManager.Default;
        return script.Families.Intersect(machine.FontFamilies).FirstOrDefault()
            ?? (machine.MatchCharacter(null, [language], script.Letter) is { } other && script.MakesDoWith(other) ? other.FamilyName : null);
    }

    /// <summary>A family of this machine, as a file.</summary>
    public static byte[]? Read(string family) => Read(family, SKFontStyle.Normal);

    /// <summary>The same with its bold, if it has one.</summary>
    public static IEnumerable<byte[]?> ReadWithBold(string family)
    {
        var (normal, bold) = (Read(family), Read(family, SKFontStyle.Bold));
        return bold.AsSpan().SequenceEqual(normal) ? [normal] : [normal, bold];
    }

    /// <summary>None for what is no font.</summary>
    public static byte[]? Read(byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        using var font = SKTypeface.FromData(data);
        return font == null ? null : AsFile(font);
    }

    static byte[]? Read(string family, SKFontStyle weight) => SKFontManager.Default.MatchFamily(family, weight) is { } font ? AsFile(font) : null;

    /// <summary>A machine may keep the fonts of several languages in one file. This is one of them alone: a header, a line for each table, the tables.</summary>
    static byte[]? AsFile(SKTypeface font)
    {
        if (!font.TryGetTableTags(out var tags)) return null;
        var file = new byte[12 + tags.Sum(tag => 16 + Padded(font.GetTableSize(tag)))];
        var (level, place) = (int.Log2(tags.Length), 12 + 16 * tags.Length);
        var descent = font.ContainsGlyph(Scripts["ar"].Letter) ? ArabicDescent : Descent;
        Write(0, tags.Contains(Tag("glyf")) ? 0x00010000 : Tag("OTTO"), (uint)(tags.Length << 16 | 16 << level), (uint)(level << 16 | 16 * tags.Length - (16 << level)));
        foreach (var (index, tag) in tags.Order().Index())
        {
            var table = font.TryGetTableData(tag, out var data) ? data : [];
            FitLines(tag, table, font.UnitsPerEm, descent);
            table.CopyTo(file, place);
            var sum = 0u;
            for (var at = place; at < place + table.Length; at += 4) sum += BinaryPrimitives.ReadUInt32BigEndian(file.AsSpan(at));
            Write(12 + 16 * index, tag, sum, (uint)place, (uint)table.Length);
            place += Padded(table.Length);
        }
        return file;

        static int Padded(int length) => (length + 3) / 4 * 4;

        void Write(int at, params uint[] numbers)
        {
            foreach (var (index, number) in numbers.Index()) BinaryPrimitives.WriteUInt32BigEndian(file.AsSpan(at + 4 * index), number);
        }
    }

    /// <summary>Such fonts ask for lines up to twice as high as those for which the screens are made. Two tables say how high.</summary>
    static void FitLines(uint tag, byte[] table, int unitsPerEm, double descent)
    {
        var start = tag == Tag("hhea") ? 4 : tag == Tag("OS/2") ? 68 : table.Length;
        if (start + 6 > table.Length) return;
        foreach (var (index, share) in new[] { Ascent, -descent, 0 }.Index())
            BinaryPrimitives.WriteInt16BigEndian(table.AsSpan(start + 2 * index), (short)(share * unitsPerEm));
    }

    static uint Tag(string name) => BinaryPrimitives.ReadUInt32BigEndian(Encoding.ASCII.GetBytes(name));
}
