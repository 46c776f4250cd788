using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;

namespace Velmora.Server;

/// <summary>The game's server, inside this process or alone.</summary>
public sealed class GameServer : IAsyncDisposable
{
    readonly WebApplication _web;

    GameServer(WebApplication web) => _web = web;

    /// <summary>Where it listens, without a slash at the end.</summary>
    public string Address => _web.Urls.First();

    public static async Task<GameServer> StartAsync(GameServerOptions options)
    {
        var builder = WebApplication.CreateEmptyBuilder(new() { ApplicationName = "Velmora.Server" });
        builder.WebHost.UseKestrelCore().UseUrls(options.Url);
        builder.Services.AddRoutingCore();
        var web = builder.Build();
        web.MapGet("/alive", () => Results.Text("alive"));
        await web.StartAsync();
        return new(web);
    }

    public async ValueTask DisposeAsync() => await _web.DisposeAsync();
}
