namespace Velmora.Art;

/// <summary>Pictures that were kept on a disk. A decoder takes half a file for half a picture, and says nothing.</summary>
public static class PictureFile
{
    static ReadOnlySpan<byte> PngEnd => [0x49, 0x45, 0x4E, 0x44, 0xAE, 0x42, 0x60, 0x82];

    static ReadOnlySpan<byte> JpegStart => [0xFF, 0xD8];

    static ReadOnlySpan<byte> JpegEnd => [0xFF, 0xD9];

    /// <summary>It is there, and is a PNG or JPEG up to its last byte.</summary>
    public static bool IsWhole(string file) => File.Exists(file) && IsWhole(File.ReadAllBytes(file));

    public static bool IsWhole(ReadOnlySpan<byte> content) => content.EndsWith(PngEnd) || content.StartsWith(JpegStart) && content.EndsWith(JpegEnd);
}
