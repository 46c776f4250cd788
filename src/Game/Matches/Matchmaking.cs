using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Matches;

/// <summary>A step on the way to a match has failed.</summary>
/// <param name="isTold">The server wasn't reached, and the player hears of that already.</param>
public sealed class MatchmakingException(string message, bool isTold = false) : Exception(message)
{
    public bool IsTold => isTold;
}

/// <summary>Asks the server for an opponent and for all that a match needs of him. What fails throws <see cref="MatchmakingException"/>.</summary>
public sealed class Matchmaking(QueryManager queries, Frames frames, Bus bus)
{
    /// <summary>Seconds.</summary>
    const double PollPause = 5;

    public async Task<InstantMatchDetails> DoMatchMaking(string squadId, CancellationToken token)
    {
        var match = await PollForMatch(await Require(new CreateInstantMatchQuery(squadId), token), token);
        return MatchStream.IsMatchId(match.MatchId) ? match : throw new MatchmakingException("The match has no usable id.");
    }

    public async Task<(UserSquadById Squad, List<UserFootballer> Footballers)> RetrieveOpponentData(MatchDetails match, CancellationToken token)
    {
        var squad = await Require(new GetSquadByIdQuery(match.OpponentSquadId), token);
        return (squad, await Require(new GetFootballersQuery(squad.Id), token));
    }

    /// <summary>This player's matches leave out some of the moments without a goal.</summary>
    public async Task<bool> IsMatchDurationExperimentOn(CancellationToken token) => (await Ask(GetVariantQuery.MatchDuration, token)).Data == "variant_a";

    async Task<InstantMatchDetails> PollForMatch(string ticketId, CancellationToken token)
    {
        while (true)
        {
            if ((await Require(new PollInstantMatchQuery(ticketId), token)).InstantMatch is { } match) return match;
            TinyLog.Error("Null response to poll instant match query");
            await frames.DelayUnscaled(PollPause, token);
        }
    }

    async Task<T> Require<T>(BackendRequest<T> request, CancellationToken token)
    {
        var answer = await Ask(request, token);
        if (answer.IsRefused) bus.Publish(new MatchSquadErrorsAnalyticEvent(answer.StatusCode, answer.Errors[0].Code, answer.Errors[0].Text));
        return answer.Data ?? throw new MatchmakingException(answer.Errors.FirstOrDefault()?.Text ?? $"The answer lacks {request.ResultPath}.");
    }

    async Task<BackendAnswer<T>> Ask<T>(BackendRequest<T> request, CancellationToken token)
    {
        var answer = await queries.Send(request);
        token.ThrowIfCancellationRequested();
        return answer.IsReached ? answer : throw new MatchmakingException(answer.Failure!, isTold: !request.IsQuiet);
    }
}
