/*
 * Carries the teams, goals and cards of a match after a half, together with the records for a goal
 * and for a substitution. ToString turns the state into a block of readable lines, in which goals
 * are written out and cards are only counted.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>How a match stands after a half.</summary>
public sealed class HalfTimeMatchData
{
    public string MatchId { get; set; } = "";
    public string HomeuserName { get; set; } = "";
    public string AwayUsername { get; set; } = "";
    public string HomeSquadName { get; set; } = "";
    public string AwaySquadName { get; set; } = "";
    public string HomeSquadId { get; set; } = "";
    public string AwaySquadId { get; set; } = "";

    [JsonProperty("scores")]
    public List<ScoreData> ScoreDatas { get; set; } = [];

    /// <summary>
    /// Null when the JSON has no such list; ToString then prints nothing after the colon, where an
    /// empty list prints 0.
    /// </summary>
    public List<Card>? RedCards { get; set; }
    public List<Card>? YellowCards { get; set; }

    /// <summary>
    /// The empty first entry starts the block on a new line. The spread adds one line for each
    /// goal, so two goals give "ScoreDatas : 2" and then lines that begin with [0] and [1].
    /// ScoreDatas must not be null here.
    /// </summary>
    public override string ToString() => string.Join('\n',
    [
        "",
        "---HalfTimeMatchData---",
        $"MatchId : {MatchId}",
        $"HomeUserName : {HomeuserName}",
        $"AwayUserName : {AwayUsername}",
        $"HomeSquadName : {HomeSquadName}",
        $"AwaySquadName : {AwaySquadName}",
        $"HomeSquadId : {HomeSquadId}",
        $"AwaySquadId : {AwaySquadId}",
        $"ScoreDatas : {ScoreDatas.Count}",
        .. ScoreDatas.Select((score, index) => $"[{index}] : {score}"),
        $"RedCards : {RedCards?.Count}",
        $"YellowCards : {YellowCards?.Count}",
        "------",
    ]);
}

/// <summary>One goal, with the score that it made.</summary>
public sealed record ScoreData(string FootballerId, List<string>? AssistIds, string HomeScore, string AwayScore, bool HomeTeam, string Time);

/// <summary>A change at half time, as a request carries it.</summary>
public sealed record SubstitutionData(string OutFootballerId, string InFootballerId);
