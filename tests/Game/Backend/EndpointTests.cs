/*
 * Checks that a chosen environment takes effect at once and is written to the preferences, yet the
 * next start is on production again. Start plays a program start, with a new BackEndEndpointConfig
 * on the given preferences.
 */
namespace Velmora.Tests;

public sealed class EndpointTests : IDisposable
{
    /// <summary>
    /// Only Staging has its own address. Feat_3 gets the one passed to GetEndpoints, as the second
    /// row shows. The stream follows the scheme: https gives wss, http gives ws.
    /// </summary>
    static readonly NetworkSettings Network = new(new Dictionary<BackEndEndpointType, Uri> { [BackEndEndpointType.Staging] = new("https://staging.test/game") }, null);

    readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("velmora-");

    public void Dispose() => _folder.Delete(recursive: true);

    [Theory]
    [InlineData(BackEndEndpointType.Staging, "https://staging.test/game/graphql", "wss://staging.test/game/match/")]
    [InlineData(BackEndEndpointType.Feat_3, "http://127.0.0.1:5080/graphql", "ws://127.0.0.1:5080/match/")]
    public void A_chosen_environment_is_stored_and_holds_until_the_next_start(BackEndEndpointType chosen, string requests, string stream)
    {
        var preferences = new PreferenceStore(Path.Combine(_folder.FullName, "preferences.json"));
        var endpoints = Start(preferences);

        endpoints.SetCurrentEndpoint(chosen);

        Assert.Equal((requests, stream), (endpoints.Current.GraphQlUri, endpoints.Current.WebServiceDivisionStreamerUrl));
        Assert.Equal((int)chosen, preferences.GetInt("BackendEndpointType", -1));
        // Uses the same store, so the choice is there to be read and must still not be applied.
        Assert.Equal(BackEndEndpointType.Production, Start(preferences).Current.Type);
    }

    static BackEndEndpointConfig Start(PreferenceStore preferences)
    {
        var endpoints = new BackEndEndpointConfig(preferences);
        endpoints.Initialize(Network.GetEndpoints(new("http://127.0.0.1:5080")));
        return endpoints;
    }
}
