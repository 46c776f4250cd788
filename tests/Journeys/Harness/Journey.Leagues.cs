using Velmora.Server.Leagues;
using Velmora.Server.Rewards;

namespace Velmora.Tests;

public sealed partial class Journey
{
    public LeagueService Leagues => Get<LeagueService>();

    /// <summary>Waits until the game knows the ladder and the league that was played last.</summary>
    public Task KnowLeagues() => Until(() => Leagues.LeagueConfigFetched, "know the leagues");

    /// <summary>On the server the player has claimed this league's key. The game hears of it when it next asks.</summary>
    public Task OpenLeague(int league) => Change(club => club.Unlocks.Add(new($"league-{league}", RewardKind.League, $"{league}")));

    /// <summary>On the server the player wins points in a league's season, without a match. What they reach waits for him.</summary>
    public Task ScoreInLeague(int league, int points) => Change(club => Server!.Get<LeagueTracks>().Score(club, LeagueOperations.Find(club, league), points));
}
