using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>How a match's XP was shared out. The cards have it already.</summary>
public sealed class GetPostMatchXpProgressionQuery(string matchId, bool isLeague) : BackendQuery<MatchXpDistributions>(
    "matches.matchXpDistributions",
    """
    query Matches($matchId:String!, $isLeague:Boolean) { matches { matchXpDistributions (matchId : $matchId, isLeague : $isLeague) {
      matchId totalTeamBaseXpEarnings
      matchHighlights { highlightName amount }
      cards { cardId level xp maxXp dailyMaxXp xpRequirements { level minXp maxXp } earnings { baseXp starPlayer } }
    } } }
    """,
    new { matchId, isLeague });

public sealed class MatchXpDistributions
{
    public string MatchId { get; set; } = "";

    /// <summary>Without the bonuses.</summary>
    [JsonProperty("totalTeamBaseXpEarnings")]
    public int TotalTeamXpEarnings { get; set; }

    [JsonProperty("matchHighlights")]
    public List<BonusXp> BonusXpList { get; set; } = [];

    /// <summary>In the order in which they get their XP.</summary>
    [JsonProperty("cards")]
    public List<CardXpDistribution> CardList { get; set; } = [];
}

public sealed record BonusXp([property: JsonProperty("highlightName")] string BonusName, int Amount);

public sealed class CardXpDistribution
{
    public string CardId { get; set; } = "";
    public int Level { get; set; }
    public int Xp { get; set; }
    public int MaxXp { get; set; }
    public int DailyMaxXp { get; set; }

    /// <summary>One for each level, the first level first.</summary>
    [JsonProperty("xpRequirements")]
    public List<XpRequirements> XpRequirementsList { get; set; } = [];

    public XpEarnings Earnings { get; set; } = new(0, false);

    /// <summary>A level that the list lacks has no room for XP.</summary>
    public XpRequirements RequirementsAt(int level) => XpRequirementsList.ElementAtOrDefault(level - 1) ?? new(level, 0, 0);
}

public sealed record XpRequirements(int Level, int MinXp, int MaxXp);

public sealed record XpEarnings(int BaseXp, bool StarPlayer);
