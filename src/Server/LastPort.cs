using System.Net;
using System.Net.Sockets;

namespace Velmora.Server;

/// <summary>Shared links name the port, so a server without a fixed one takes that of its last run while it is free.</summary>
public static class LastPort
{
    public static async Task<GameServer> StartAsync(GameServerOptions options)
    {
        var note = Path.Combine(options.DataFolder, "port");
        var last = File.Exists(note) && ushort.TryParse(File.ReadAllText(note), out var noted) && IsFree(noted) ? noted : 0;
        var server = await GameServer.StartAsync(options with { Url = $"http://127.0.0.1:{last}" });
        try
        {
            if (last == 0) File.WriteAllText(note, $"{new Uri(server.Address).Port}");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            options.Log($"The port can't be noted: {failure.Message}");
        }
        return server;
    }

    static bool IsFree(int port)
    {
        try
        {
            using var probe = new TcpListener(IPAddress.Loopback, port);
            probe.Start();
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}
