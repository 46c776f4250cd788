using Velmora.Server;
using StoredPlayer = Velmora.Server.Players.Player;

namespace Velmora.Tests;

/// <summary>A further guest on a journey's server. He has no screens: he sends the game's own requests, and no game time passes meanwhile.</summary>
public sealed class OtherPlayer : IDisposable
{
    readonly HttpClient _client = HttpService.CreateClient();
    readonly GameServer _server;
    readonly QueryManager _queries;

    OtherPlayer(GameServer server, string folder)
    {
        var endpoints = new BackEndEndpointConfig();
        endpoints.Initialize(new BackEndEndpoint(BackEndEndpointType.Production, new(server.Address)));
        var preferences = new PreferenceStore(Path.Combine(folder, "other-players.json"));
        _server = server;
        _queries = new(new HttpService(_client, endpoints, TimeProvider.System), VersionInfo.OfThisProgram, new ErrorList(), preferences, TimeProvider.System, new Bus());
    }

    public string Id { get; private set; } = "";

    /// <summary>As the server has him.</summary>
    public StoredPlayer Stored => _server.Players.Get(Id);

    /// <summary>Signs a new guest in, on the server of a journey that has found it.</summary>
    public static async Task<OtherPlayer> Join(Journey journey)
    {
        var other = new OtherPlayer(journey.Server!, journey.Folder);
        var guest = await other.Get(new GetAuthUserTokenForGuestQuery());
        other._queries.AuthToken = (await other.Get(new GetAuthUserTokenFromPlatformTokenQuery(guest.Access, "en", null))).AuthUserToken;
        other.Id = (await other.Get(new GetAllUserDataQuery())).User.UserDetails.CoreId;
        return other;
    }

    public Task<BackendAnswer<T>> Send<T>(BackendRequest<T> request) => _queries.Send(request);

    /// <summary>For what the server must not refuse.</summary>
    public async Task<T> Get<T>(BackendRequest<T> request)
    {
        var answer = await Send(request);
        return answer.Data ?? throw new InvalidOperationException($"{request.GetType().Name}: {answer.Failure ?? answer.Errors.FirstOrDefault()?.Text}");
    }

    public Task Change(Action<StoredPlayer> change) => _server.Players.Change(Id, change);

    public void Dispose() => _client.Dispose();
}
