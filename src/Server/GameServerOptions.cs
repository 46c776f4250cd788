using Microsoft.Extensions.DependencyInjection;

namespace Velmora.Server;

/// <param name="DataFolder">Holds the players, the key that signs their tokens, and drawn pictures.</param>
public sealed record GameServerOptions(string DataFolder)
{
    /// <summary>Port 0 takes any free one; <see cref="GameServer.Address"/> tells which.</summary>
    public string Url { get; init; } = "http://127.0.0.1:0";

    /// <summary>The only clock that rules read. Services get it as their <see cref="TimeProvider"/>.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Makes the ids of players, cards and matches. What chance gives a player follows from them and from the server's secret.</summary>
    public Func<string> NewId { get; init; } = () => Guid.NewGuid().ToString();

    /// <summary>The world, the pages and the bundles.</summary>
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Where drawn pictures are kept. Servers may share it.</summary>
    public string PictureFolder { get; init; } = Path.Combine(DataFolder, "pictures");

    /// <summary>Players who lack a font for their language may get one of this machine, where the data folder has none.</summary>
    public bool SharesMachineFonts { get; init; } = true;

    /// <summary>Lets clients use the operations that are made for developers.</summary>
    public bool Developer { get; init; }

    /// <summary>Hears of each member that a request selects and the answer's type doesn't have.</summary>
    public Action<string> UnknownMember { get; init; } = _ => { };

    /// <summary>Hears of requests that failed through a fault of the server.</summary>
    public Action<string> Log { get; init; } = _ => { };

    /// <summary>Lets tests hang in operations, listeners and tables of their own.</summary>
    internal Action<IServiceCollection> Extend { get; init; } = _ => { };
}
