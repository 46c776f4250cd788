using Velmora.Server.Changes;
using Velmora.Server.Players;

namespace Velmora.Server.Matches;

/// <summary>All that a socket does to its stored match, each step in a transaction.</summary>
sealed class MatchTeller(Transactions transactions, MatchStore matches, Referee referee)
{
    /// <summary>Clients try twice within two seconds.</summary>
    static readonly TimeSpan TimeToReconnect = TimeSpan.FromSeconds(10);

    /// <param name="Frames">They count as sent.</param>
    /// <param name="AwaitsClient">For half time to end, or for a word about an injured card.</param>
    public sealed record News(Frame[] Frames, bool AwaitsClient);

    /// <summary>Acts on what the client has said, if anything, and hands out the frames that he hasn't got.</summary>
    public Task<News> Step(string playerId, string id, ClientMessage? said) => Change(playerId, id, (transaction, player, match) =>
    {
        switch (said?.Type)
        {
            case ClientMessage.HalfTimeActions: referee.Finish(transaction, player, match, said.Swaps()); break;
            case ClientMessage.IntervalActions: referee.AnswerInjury(transaction, player, match, said.Swaps()); break;
            case ClientMessage.SkippedEvent: match.SkippedMoment ??= said.Data?.SkippedMomentId; break;
        }
        Frame[] frames = [.. MatchFrames.Of(match).Skip(match.FramesSent)];
        match.FramesSent += frames.Length;
        return new News(frames, !match.IsOver || match.InjuryIsOpen);
    });

    /// <summary>What was sent may have been lost on its way: only the client knows how many frames have reached it.</summary>
    public Task Resume(string playerId, string id, int heard) => Change(playerId, id, (_, _, match) => match.FramesSent = Math.Clamp(heard, 0, match.FramesSent));

    /// <param name="unsent">Frames that were handed out, but never left.</param>
    /// <param name="mayReturn">The client hasn't said goodbye: it may only have lost the line.</param>
    public Task Leave(string playerId, string id, int unsent, bool mayReturn) => Change(playerId, id, (transaction, player, match) =>
    {
        if (!mayReturn)
            referee.Finish(transaction, player, match, []);
        else if (!match.IsOver)
            player.LatestMatch = new(id, transaction.Now + TimeToReconnect);
        return match.FramesSent -= unsent;
    });

    Task<T> Change<T>(string playerId, string id, Func<Transaction, Player, Match, T> change) => transactions.Run(transaction =>
    {
        var player = transaction.Player(playerId);
        var match = matches.Get(player, id);
        var result = change(transaction, player, match);
        matches.Save(match);
        return result;
    });
}
