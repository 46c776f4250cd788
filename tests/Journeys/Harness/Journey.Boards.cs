using Velmora.Server.Changes;
using Velmora.Server.Matches;

namespace Velmora.Tests;

public sealed partial class Journey
{
    /// <summary>The server's listeners hear of league matches that a player has won. The game hears of it when it next asks.</summary>
    /// <param name="id">Another player's.</param>
    public Task WinLeagueMatches(int matches, string? id = null) => Server!.Get<Transactions>().Run(transaction =>
    {
        for (var i = 0; i < matches; i++) transaction.Announce(new MatchEnded(transaction.Player(id ?? PlayerId), $"won-{i}", new(1, 0), 0, 0, League: 0));
    });

    /// <summary>Leaves home and comes back, so that it asks the server anew.</summary>
    public async Task ComeHomeAgain()
    {
        await While(Go(EGameState.Settings));
        await While(Go(EGameState.MainMenu));
        await SeeHome();
    }

    /// <summary>Collects what the bus tells from now on.</summary>
    public List<T> Overhear<T>()
    {
        List<T> heard = [];
        Get<Bus>().Subscribe<T>(heard.Add);
        return heard;
    }
}
