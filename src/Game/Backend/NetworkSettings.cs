namespace Velmora.Game.Backend;

/// <summary>The addresses that come with a build.</summary>
/// <param name="Environments">The servers that developers can switch to. Production is the one that the program was started with.</param>
/// <param name="ChatServerUrl">Where the players of this game talk; none hides the way there.</param>
public sealed record NetworkSettings(IReadOnlyDictionary<BackEndEndpointType, Uri> Environments, string? ChatServerUrl)
{
    public IReadOnlyList<BackEndEndpoint> GetEndpoints(Uri production) =>
        [new(BackEndEndpointType.Production, production), .. Environments.Select(environment => new BackEndEndpoint(environment.Key, environment.Value))];
}
