using Velmora.Game.Backend;
using Velmora.Game.Matches;

namespace Velmora.Game.Seasons;

/// <summary>What a season's flow has shown and asked. Each call ends when the player has seen it or made up his mind.</summary>
public interface ISeasonScreen
{
    /// <summary>The season's record is new.</summary>
    void ShowSeason();

    /// <summary>After a moment the player is told that he is waiting.</summary>
    Task WaitFor(Task answer);

    /// <param name="claimed">The match counts, and what it pays has come.</param>
    Task Introduce(Task claimed);

    Task Replay();

    Task ShowResult(EMatchResult result, MatchGains gains);

    Task ClearResult();

    Task TakeFreeKick(ShootingDrillSlots corners, List<Bundle> won, int points);

    Task TellInjury(UserFootballer injured);

    /// <summary>True when he goes to change his eleven.</summary>
    Task<bool> AskAboutTiredLegs();

    /// <summary>The tactic that he has taken, if any.</summary>
    Task<AvailableTacticsForPlayer?> AskForTactic(OpponentTactics window);

    /// <summary>True when he goes to the new league.</summary>
    Task<bool> AnnounceLeague(int leagueId);

    /// <summary>True when the league's rewards lie over the summary now, which comes back after them.</summary>
    Task<bool> ShowSummary(SeasonData season, int startingPoints);
}
