namespace Velmora.Game.Backend;

/// <summary>The server environments that the program knows, and the one that it talks to.</summary>
public sealed class BackEndEndpointConfig
{
    IReadOnlyList<BackEndEndpoint> _endpoints = [];
    BackEndEndpoint? _current;

    public BackEndEndpoint Current => _current ?? throw new InvalidOperationException("The game doesn't know its server yet.");

    /// <summary>Every start begins with <see cref="BackEndEndpointType.Production"/>.</summary>
    public void Initialize(params IReadOnlyList<BackEndEndpoint> endpoints)
    {
        _endpoints = endpoints;
        SetCurrentEndpoint(BackEndEndpointType.Production);
    }

    /// <summary>Holds for every request that begins from now on. The first environment stands in for a missing one.</summary>
    public void SetCurrentEndpoint(BackEndEndpointType type) => _current = _endpoints.FirstOrDefault(endpoint => endpoint.Type == type) ?? _endpoints[0];
}
