namespace Velmora.Game.Backend;

/// <summary>
/// A GraphQL request that only asks. Derive one small class for each: the path of its result, its document, and an object whose members are the variables.
/// </summary>
public abstract class BackendQuery<T>(string resultPath, string document, object? variables = null) : BackendRequest<T>
{
    public override string ResultPath => resultPath;

    public override bool IsChange => false;

    public override string GetUrl(BackEndEndpoint endpoint) => endpoint.GraphQlUri;

    public override string GetBody() => BackendJson.Write(new { query = document, variables, operationName = (string?)null });
}

/// <summary>A GraphQL request that changes something.</summary>
public abstract class BackendMutation<T>(string resultPath, string document, object? variables = null) : BackendQuery<T>(resultPath, document, variables)
{
    public sealed override bool IsChange => true;
}
