using System.Security.Cryptography;
using System.Text;

namespace Velmora.Server.Storage;

/// <summary>What only this server knows. It is made at the first run and kept, so that a restart ends nobody's game.</summary>
sealed class Secret(GameServerOptions options)
{
    const int Length = 32;

    Lazy<byte[]> _key = new(() => Read(FileIn(options)) ?? Write(FileIn(options), RandomNumberGenerator.GetBytes(Length)));

    public static string FileIn(GameServerOptions options) => Path.Combine(options.DataFolder, "token-key");

    /// <summary>Always the same for the same text, and nobody else can work it out.</summary>
    public byte[] Sign(string text) => HMACSHA256.HashData(_key.Value, Encoding.UTF8.GetBytes(text));

    /// <summary>Under another key no guest would ever get to his club again. So a copy lies with the players, and mends the file.</summary>
    public void KeepCopyIn(Database data)
    {
        if (data.First("select key from secret", row => (byte[])row[0]) is not { } copy)
            data.Together(() => data.Run("insert into secret values ($key)", ("$key", _key.Value)));
        else
            _key = new(copy.SequenceEqual(Read(FileIn(options)) ?? []) ? copy : Write(FileIn(options), copy));
    }

    static byte[]? Read(string file) => File.Exists(file) && File.ReadAllBytes(file) is { Length: Length } key ? key : null;

    static byte[] Write(string file, byte[] key)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using (var stream = OwnersFile.Create(file + ".new"))
        {
            stream.Write(key);
            stream.Flush(flushToDisk: true);
        }
        File.Move(file + ".new", file, overwrite: true);
        return key;
    }
}
