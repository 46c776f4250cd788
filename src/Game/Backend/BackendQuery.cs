namespace Velmora.Game.Backend;

/// <summary>
/// A GraphQL request. Derive one small class for each: the path of its result, its document, and an object whose members are the variables.
/// </summary>
public abstract class BackendQuery<T>(string resultPath, string document, object? variables = null) : BackendRequest<T>
{
    public override string ResultPath => resultPath;

    public override bool IsChange => document.StartsWith("mutation", StringComparison.Ordinal);

    public override string GetUrl(BackEndEndpoint endpoint) => endpoint.GraphQlUri;

    public override string GetBody() => BackendJson.Write(new { query = document, variables, operationName = (string?)null });
}
