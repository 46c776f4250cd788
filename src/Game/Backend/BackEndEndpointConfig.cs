namespace Velmora.Game.Backend;

/// <summary>The server environments that the program knows, and the one that it talks to.</summary>
public sealed class BackEndEndpointConfig(PreferenceStore? preferences = null)
{
    public const string BACKEND_ENDPOINT_TYPE = "BackendEndpointType";

    IReadOnlyList<BackEndEndpoint> _endpoints = [];
    BackEndEndpoint? _current;

    public BackEndEndpoint Current => _current ?? throw new InvalidOperationException("The game doesn't know its server yet.");

    public BackEndEndpointType CurrentType { get; private set; }

    /// <summary>Every start begins with <see cref="BackEndEndpointType.Production"/>, whatever is stored.</summary>
    public void Initialize(params IReadOnlyList<BackEndEndpoint> endpoints)
    {
        _endpoints = endpoints;
        Select(BackEndEndpointType.Production);
    }

    /// <summary>The first environment stands in for a missing one.</summary>
    public BackEndEndpoint GetEndpointByType(BackEndEndpointType type) => _endpoints.FirstOrDefault(endpoint => endpoint.Type == type) ?? _endpoints[0];

    /// <summary>Holds for every request that begins from now on.</summary>
    public void SetCurrentEndpoint(BackEndEndpointType type)
    {
        Select(type);
        preferences?.Set(BACKEND_ENDPOINT_TYPE, (int)type);
    }

    void Select(BackEndEndpointType type) => (CurrentType, _current) = (type, GetEndpointByType(type));
}
