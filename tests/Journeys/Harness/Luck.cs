using Velmora.Server;

namespace Velmora.Tests;

/// <summary>Takes the chance out of a server: a journey meets the same club, cards and matches at every run, and their pictures are drawn already.</summary>
sealed class Luck(int seed)
{
    readonly Random _chance = new(seed);

    public GameServerOptions Fix(GameServerOptions options)
    {
        var secret = Path.Combine(Directory.CreateDirectory(options.DataFolder).FullName, "token-key");
        if (!File.Exists(secret)) File.WriteAllBytes(secret, Bytes(32));
        return options with { NewId = NewId };
    }

    public string NewId() => new Guid(Bytes(16)).ToString();

    byte[] Bytes(int count)
    {
        var bytes = new byte[count];
        lock (_chance) _chance.NextBytes(bytes);
        return bytes;
    }
}
