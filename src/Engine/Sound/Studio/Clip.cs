/*
 * Writes samples as a WAV: a 44-byte header, which SoundFiles skips on reading, then the data;
 * Loops isn't stored.
 */
namespace Velmora.Engine.Studio;

/// <summary>A finished sound: 48 kHz, 16 bit, left and right by turns.</summary>
public sealed record Clip(short[] Samples, bool Loops)
{
    public void SaveWav(Stream stream)
    {
        using var writer = new BinaryWriter(stream, System.Text.Encoding.ASCII, leaveOpen: true);
        int bytes = Samples.Length * 2;
        writer.Write("RIFF"u8);
        // Counts what follows this field; SoundFiles.IsWhole rejects a file whose length minus 8
        // differs.
        writer.Write(36 + bytes);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)2);
        writer.Write(Wave.Rate);
        // Bytes per second: two channels of two bytes each.
        writer.Write(Wave.Rate * 4);
        writer.Write((short)4);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(bytes);
        foreach (short sample in Samples) writer.Write(sample);
    }
}
