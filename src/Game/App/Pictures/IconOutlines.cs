using System.Buffers.Binary;
using Material.Icons;

namespace Velmora.Game.App;

/// <summary>
/// The outlines of the icon package. It tells them in one method with a case for each of its 7,400 icons, which costs 20 MB and a tenth of a second
/// to compile. So that method is never called: the outline is read from where its code names it.
/// </summary>
public static class IconOutlines
{
    /// <summary>The code begins with a jump for each icon: two instructions of a byte each, their number, and how far to go from the last one's end.</summary>
    const int Jumps = 6;

    static readonly byte[] Code = typeof(MaterialIconDataProvider).GetMethod(nameof(MaterialIconDataProvider.ProvideData))!.GetMethodBody()!.GetILAsByteArray()!;

    public static string Of(MaterialIconKind kind)
    {
        var start = Jumps + NumberAt(2) * sizeof(int) + NumberAt(Jumps + (int)kind * sizeof(int));
        // an instruction's byte stands before the text's number
        return typeof(MaterialIconDataProvider).Module.ResolveString(NumberAt(start + 1));
    }

    static int NumberAt(int place) => BinaryPrimitives.ReadInt32LittleEndian(Code.AsSpan(place));
}
