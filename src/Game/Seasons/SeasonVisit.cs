using Velmora.Game.Backend;
using Velmora.Game.Leagues;

namespace Velmora.Game.Seasons;

/// <summary>
/// The part of a season that is played between opening its screen and leaving it. It keeps its own copy of the season:
/// while the last match is still shown, the league's progression already belongs to the next.
/// </summary>
public sealed class SeasonVisit(LeagueProgression progression, bool hasFreeKicks = true, bool hasTactics = true)
{
    readonly int _first = progression.PlayedMatches;
    readonly string[] _matchIds = [.. progression.SeasonMatches];
    readonly LeagueMatches[] _fixtures = [.. progression.LeagueMatches];
    readonly OpponentTactics[] _tactics = hasTactics ? [.. progression.OpponentTactics] : [];

    public LeagueProgression Progression => progression;

    /// <summary>The tutorial's last that was completed when the visit began.</summary>
    public int TutorialSeason { get; init; }

    /// <summary>The free kick's goal.</summary>
    public ShootingDrill? Drill { get; } = hasFreeKicks ? progression.ShootingDrill : null;

    public bool IsFreeKickOpen { get; set; } = progression.ShootingDrill?.IsOpen == true;

    /// <summary>What a free kick of this season has lifted.</summary>
    public SeasonStatBoost? Boost { get; set; } = progression.SeasonStatBoost;

    /// <summary>In the whole season. A match counts from its introduction on.</summary>
    public int PlayedMatches { get; private set; } = progression.PlayedMatches;

    /// <summary>Among the matches that were left when the visit began.</summary>
    public int MatchIndex { get; set; }

    public int MatchCount => _matchIds.Length;
    public bool IsLastMatch => MatchIndex >= MatchCount - 1;
    public string? MatchId => _matchIds.ElementAtOrDefault(MatchIndex);
    public string? OpponentId => Array.Find(_fixtures, fixture => fixture.Id == MatchId)?.LeagueOpponentTeamId;
    public IEnumerable<string> OpponentIds => _fixtures.Select(fixture => fixture.LeagueOpponentTeamId);

    public ChosenTactic? PlayerTactic => Running?.ChosenPlayerTactic;
    public ChosenTactic? OpponentTactic => Running?.ChosenOpponentTactic;

    /// <summary>The player answers them before the next match: those that he hasn't yet.</summary>
    public IEnumerable<OpponentTactics> ComingTactics => _tactics.Where(window => window.MatchNumber == PlayedMatches && window.ChosenPlayerTactic == null);

    /// <summary>A visit may begin in the middle of a tactic's matches.</summary>
    OpponentTactics? Running => Array.FindLast(_tactics, window => window.MatchNumber <= _first + MatchIndex && _first + MatchIndex < window.MatchNumber + window.ImpactDuration);

    /// <summary>In the progression too: when no refresh comes through, the next visit must not begin with this match again.</summary>
    public void CountMatch()
    {
        progression.PlayedMatches = ++PlayedMatches;
        progression.SeasonMatches.Remove(MatchId!);
    }

    public bool IsFreeKickDue(int points) => IsFreeKickOpen && points >= Drill?.TargetPoints;
}
