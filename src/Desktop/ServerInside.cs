using Velmora.Engine;
using Velmora.Game.App;
using Velmora.Game.DevTools;
using Velmora.Server;
using Velmora.Server.Storage;

namespace Velmora.Desktop;

/// <summary>The server inside the program. It begins to start when it is made, beside the window.</summary>
sealed class ServerInside(DataFolder data) : IAsyncDisposable
{
    Task<GameServer> _start = Start(data);

    /// <summary>A start that has failed is made again.</summary>
    public async Task<Uri> Find()
    {
        if (_start.Exception != null) _start = Start(data);
        try
        {
            return new Uri((await _start).Address);
        }
        catch (NewerDataException refusal)
        {
            throw new IOException(Terms.Get("LoginMenu/NewerData_Desc"), refusal);
        }
        catch (DamagedDataException damage)
        {
            throw new IOException(Terms.Get("LoadingMenu/StartFailed_Damaged", ("FILE", damage.File)), damage);
        }
    }

    public async ValueTask DisposeAsync()
    {
        await Task.WhenAny(_start);
        if (_start.IsCompletedSuccessfully) await (await _start).DisposeAsync();
    }

    static Task<GameServer> Start(DataFolder data) =>
        Task.Run(() => LastPort.StartAsync(new GameServerOptions(data.File("server")) { Log = EngineLog.Error, Developer = AdminPanel.IsEnabled }));
}
