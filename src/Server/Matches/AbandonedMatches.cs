using Velmora.Server.Accounts;
using Velmora.Server.Changes;
using Velmora.Server.Players;

namespace Velmora.Server.Matches;

/// <summary>A match whose player has gone is played to its end as it stands: leaving never avoids a loss and never costs a win.</summary>
sealed class AbandonedMatches(MatchStore matches, Referee referee, MatchSockets sockets) : ICatchUp, IListener<SignedIn>
{
    public bool IsDue(Player player, DateTimeOffset now) => player.LatestMatch is { } latest && latest.WaitsUntil <= now && !sockets.IsOpen(latest.Id);

    public void CatchUp(Transaction transaction, Player player) => PlayOut(transaction, player);

    /// <summary>A game that starts anew knows of no match.</summary>
    public void Hear(Transaction transaction, SignedIn activity) => PlayOut(transaction, activity.Player);

    public void PlayOut(Transaction transaction, Player player)
    {
        if (player.LatestMatch?.WaitsUntil is null || matches.Latest(player) is not { } match)
            return;
        referee.Finish(transaction, player, match, []);
        matches.Save(match);
    }
}
