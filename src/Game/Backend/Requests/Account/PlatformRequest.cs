namespace Velmora.Game.Backend;

/// <summary>A request to the account server, which knows accounts but no players.</summary>
public abstract class PlatformRequest<T>(string path, object body) : BackendRequest<T>
{
    public override bool IsChange => true;

    public override bool NeedsPlayer => false;

    public override bool IsQuiet => true;

    public override string GetUrl(BackEndEndpoint endpoint) => endpoint.PlatformUrl + path;

    public override string GetBody() => BackendJson.Write(body);
}
