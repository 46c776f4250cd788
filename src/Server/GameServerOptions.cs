namespace Velmora.Server;

/// <param name="DataFolder">Holds the players, the key that signs their tokens, and drawn pictures.</param>
public sealed record GameServerOptions(string DataFolder)
{
    /// <summary>Port 0 takes any free one; <see cref="GameServer.Address"/> tells which.</summary>
    public string Url { get; init; } = "http://127.0.0.1:0";
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>The world, the pages and the bundles.</summary>
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Lets clients use the operations that are made for developers.</summary>
    public bool Developer { get; init; }

    /// <summary>Hears of requests that failed through a fault of the server.</summary>
    public Action<string> Log { get; init; } = _ => { };
}
