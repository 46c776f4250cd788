using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>The connection to the game server is lost.</summary>
public sealed record NoInternetError(bool Fake = false) : IError
{
    public int Priority => 0;
    public string Id => "0";
    public string Message => "";
}

/// <summary>A failure whose text the player reads before the game goes on in another state.</summary>
public abstract record FailedStepError(string Message, EGameState GameState) : IError
{
    public int Priority => 1;
    public string Id => "1";
}

/// <summary>A request failed for good, and its caller doesn't deal with it.</summary>
public sealed record QueryFailedError(string Message, EGameState GameState) : FailedStepError(Message, GameState);

public sealed record MatchmakingFailedError(string Message, EGameState GameState) : FailedStepError(Message, GameState);

/// <summary>The game couldn't get into a state.</summary>
public sealed record StateFailedError(string Message) : FailedStepError(Message, EGameState.Welcome);

/// <summary>A match can't be followed any more. The server plays it to its end.</summary>
public sealed record MatchLostError(string Message) : FailedStepError(Message, EGameState.MainMenu);
