namespace Velmora.Game;

/// <summary>The connection to the game server is lost.</summary>
public sealed record NoInternetError(bool Fake = false) : IError
{
    public int Priority => 0;
    public string Id => "0";
    public string Message => "";
}

/// <summary>A request failed for good, and its caller doesn't deal with it.</summary>
public sealed record QueryFailedError(string Message, EGameState GameState) : IError
{
    public int Priority => 1;
    public string Id => "1";
}

public sealed record MatchmakingFailedError(string Message, EGameState GameState) : IError
{
    public int Priority => 1;
    public string Id => "1";
}
