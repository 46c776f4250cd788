using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Velmora.Server.Accounts;
using Velmora.Server.Boards;
using Velmora.Server.Bundles;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Init;
using Velmora.Server.Leagues;
using Velmora.Server.Matches;
using Velmora.Server.Pages;
using Velmora.Server.Pictures;
using Velmora.Server.Players;
using Velmora.Server.Reporting;
using Velmora.Server.Shop;
using Velmora.Server.Storage;
using Velmora.Server.Support;

namespace Velmora.Server;

/// <summary>The game's server, inside this process or alone.</summary>
public sealed class GameServer : IAsyncDisposable
{
    const int LongestRequest = 256 * 1024;

    readonly WebApplication _web;

    GameServer(WebApplication web) => _web = web;

    /// <summary>Where it listens, without a slash at the end.</summary>
    public string Address => _web.Urls.First();

    public PlayerStore Players => _web.Services.GetRequiredService<PlayerStore>();

    public Switches Switches => _web.Services.GetRequiredService<Switches>();

    /// <summary>As it is stored; null before the player's first.</summary>
    public Match? LastMatchOf(string player) => Get<MatchStore>().Latest(Players.Get(player));

    internal T Get<T>() where T : notnull => _web.Services.GetRequiredService<T>();

    public static async Task<GameServer> StartAsync(GameServerOptions options)
    {
        _ = Task.Run(PlayerDocument.Prepare);
        var builder = WebApplication.CreateEmptyBuilder(new() { ApplicationName = "Velmora.Server" });
        builder.WebHost.UseKestrelCore().UseUrls(options.Url).ConfigureKestrel(kestrel => kestrel.Limits.MaxRequestBodySize = LongestRequest);
        builder.Services.AddRoutingCore();
        builder.Services.AddSingleton<IHostLifetime, OwnersLifetime>();
        Services.Add(builder.Services, options);
        var web = builder.Build();
        web.Use((http, next) => Gate.Pass(http, next, options.Log));
        web.Use(web.Services.GetRequiredService<Switches>().Disturb);
        web.UseWebSockets();
        try
        {
            // a full disk, or another server with the same players, must be told now and not with every request
            var data = Task.Run(() => web.Services.GetRequiredService<Secret>().KeepCopyIn(web.Services.GetRequiredService<Database>()));
            Map(web, data);
            await web.StartAsync();
            await data;
            return new(web);
        }
        catch
        {
            await web.DisposeAsync();
            throw;
        }
    }

    public async ValueTask DisposeAsync() => await _web.DisposeAsync();

    static void Map(WebApplication web, Task data)
    {
        // The world takes a moment to load: the server listens meanwhile, and the first request waits for it.
        T Get<T>() where T : notnull => web.Services.GetRequiredService<T>();
        var game = Task.Run(async () =>
        {
            Get<World>();
            // data that was refused must not be opened a second time, after the start has failed
            await data;
            return Get<GraphQlEndpoint>();
        });
        var pictures = new Lazy<Gallery>(Get<Gallery>);

        web.Get("/alive", http => Results.Text("alive"));
        web.MapPost("/graphql", async http => await (await game).Answer(http));
        web.MapGet("/match/{id}", http => Get<MatchEndpoint>().Serve(http));
        web.MapGet("/league-match/{id}", http => Get<SeasonMatchEndpoint>().Serve(http));
        web.Get("/configuration/{key}", async http => Results.Text(await Get<Configuration>().Read(http.Part("key"))));
        web.Get(LeaderboardPage.Path, http => Get<LeaderboardPage>().Show(http.Request));
        web.Get("/pictures/{version}/{kind}/{name}", async http =>
            await pictures.Value.Find($"{http.Part("kind")}/{http.Part("name")}") is { } file ? Results.File(file, "image/png") : Results.NotFound());
        web.Get(AccountDeletion.Path, http => Get<AccountDeletion>().Ask(http.Request));
        web.Post(AccountDeletion.Path, http => Get<AccountDeletion>().Delete(http.Request));
        web.Post(Videos.Path, http => Get<Videos>().Watched(http.Request));
        web.Post(MetricsEndpoints.TokenPath, http => Get<MetricsEndpoints>().GiveToken(http));
        web.Post(MetricsEndpoints.PushPath, http => Get<MetricsEndpoints>().TakePush(http));
        web.Get(SupportDesk.Page, http => Get<SupportDesk>().Show(http.Request));
        Get<AccountEndpoints>().Map(web);
        Get<BrowserEndpoints>().Map(web);
        Get<BundleEndpoints>().Map(web);
        Get<WebPages>().Map(web);
    }

    /// <summary>Ends with whoever started the server. The usual kind would take the program's signals for itself.</summary>
    sealed class OwnersLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken token) => Task.CompletedTask;

        public Task StopAsync(CancellationToken token) => Task.CompletedTask;
    }
}
