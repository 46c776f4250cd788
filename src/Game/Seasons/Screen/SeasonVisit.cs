using Velmora.Game.Backend;
using Velmora.Game.Leagues;

namespace Velmora.Game.Seasons;

/// <summary>
/// The part of a season that is played between opening its screen and leaving it. It keeps its own copy of the season:
/// while the last match is still shown, the league's progression already belongs to the next.
/// </summary>
sealed class SeasonVisit(LeagueProgression progression)
{
    readonly string[] _matchIds = [.. progression.SeasonMatches];
    readonly LeagueMatches[] _fixtures = [.. progression.LeagueMatches];

    public LeagueProgression Progression => progression;
    public ShootingDrill? Drill { get; } = progression.ShootingDrill;
    public OpponentTactics[] Tactics { get; } = [.. progression.OpponentTactics];

    /// <summary>In the whole season. A match counts from its introduction on.</summary>
    public int PlayedMatches { get; private set; } = progression.PlayedMatches;

    /// <summary>Among the matches that were left when the visit began.</summary>
    public int MatchIndex { get; set; }

    public int MatchCount => _matchIds.Length;
    public bool IsLastMatch => MatchIndex >= MatchCount - 1;
    public string? MatchId => _matchIds.ElementAtOrDefault(MatchIndex);
    public string? OpponentId => Array.Find(_fixtures, fixture => fixture.Id == MatchId)?.LeagueOpponentTeamId;
    public IEnumerable<string> OpponentIds => _fixtures.Select(fixture => fixture.LeagueOpponentTeamId);

    /// <summary>In the progression too: when no refresh comes through, the next visit must not begin with this match again.</summary>
    public void CountMatch()
    {
        progression.PlayedMatches = ++PlayedMatches;
        progression.SeasonMatches.Remove(MatchId!);
    }
}
