using System.Security.Cryptography;
using System.Text;

namespace Velmora.Server.Storage;

/// <summary>What only this server knows. It is made at the first run and kept, so that a restart ends nobody's game.</summary>
sealed class Secret(GameServerOptions options)
{
    readonly Lazy<byte[]> _key = new(() => Key(Path.Combine(options.DataFolder, "token-key")));

    /// <summary>Always the same for the same text, and nobody else can work it out.</summary>
    public byte[] Sign(string text) => HMACSHA256.HashData(_key.Value, Encoding.UTF8.GetBytes(text));

    static byte[] Key(string file)
    {
        if (!File.Exists(file))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            using (var stream = OwnersFile.Create(file + ".new"))
            {
                stream.Write(RandomNumberGenerator.GetBytes(32));
                stream.Flush(flushToDisk: true);
            }
            File.Move(file + ".new", file);
        }
        return File.ReadAllBytes(file);
    }
}
