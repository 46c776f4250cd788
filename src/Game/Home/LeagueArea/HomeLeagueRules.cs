using Velmora.Game.App;
using Velmora.Game.Leagues;

namespace Velmora.Game.Home;

/// <summary>Which leagues home shows, and where its play button leads.</summary>
public static class HomeLeagueRules
{
    const int MaxLockedLeaguesToShow = 1;

    /// <summary>Those of an event first, the latest in front; then the open ones by the club level that opened them, and the next to open.</summary>
    public static List<LeagueConfig> Line(IEnumerable<LeagueConfig> leagues, Func<LeagueConfig, bool> isUnlocked, bool isPastTutorial)
    {
        var ordered = leagues.Where(league => league.Id == GameConstants.Ftue.FTUE_LEAGUE_ID != isPastTutorial)
            .OrderByDescending(league => league.LeagueStartTime).ThenByDescending(isUnlocked).ThenBy(ClubLevelRequirement).ToList();
        return [.. ordered.Except(ordered.Where(league => !isUnlocked(league)).Skip(MaxLockedLeaguesToShow))];
    }

    /// <summary>An injury sends the player to his squad, unless the season has come to its last match. After that one the next season begins.</summary>
    public static EQuickMatchRedirect Redirect(bool meetsRequirements, bool hasInjury, int playedMatches, int matchesPerSeason) =>
        !meetsRequirements ? EQuickMatchRedirect.PrepareSquad
        : hasInjury && playedMatches + 1 != matchesPerSeason ? EQuickMatchRedirect.Squad
        : EQuickMatchRedirect.PlayOrResumeSeason;

    /// <summary>The player's progress in a league, fetched when it isn't known. None when the server doesn't tell.</summary>
    public static async Task<LeagueProgression?> RefreshLeagueProgression(this LeagueService leagues, int leagueId, Frames frames, CancellationToken token)
    {
        // a fetch beside another would be dropped
        while (leagues.GetLeagueProgression(leagueId) == null && leagues.ProgressionFetchInProgress) await frames.Next(token);
        if (leagues.GetLeagueProgression(leagueId) == null) await leagues.RefreshSpecificLeagueProgressions(leagues.GetUserLeagueIdByLeagueId(leagueId));
        token.ThrowIfCancellationRequested();
        return leagues.GetLeagueProgression(leagueId);
    }

    static int ClubLevelRequirement(LeagueConfig league) => league.InitialUnlockRequirement?.ObjectiveTarget ?? league.Id;
}
