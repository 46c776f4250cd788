/*
 * Reads what one match brought in experience: a team total, named bonuses and, for each card, its
 * level, progress and earnings. Where a C# name differs from the server's key, JsonProperty links
 * the two; the other members are matched by name. Lists begin empty, so a key that the answer
 * leaves out gives nothing to walk through rather than null.
 */
using Newtonsoft.Json;

namespace Velmora.Game;

/// <summary>The experience that a match has brought to each card.</summary>
public sealed class GetPostMatchXpProgressionQuery(string matchId, bool isLeague) : BackendQuery<MatchXpDistributions>(
    "matches.matchXpDistributions",
    """
    query Matches($matchId:String!, $isLeague:Boolean) { matches { matchXpDistributions(matchId: $matchId, isLeague: $isLeague) {
      matchId totalTeamBaseXpEarnings
      matchHighlights { highlightName amount }
      cards { cardId level xp maxXp dailyMaxXp xpRequirements { level minXp maxXp } earnings { baseXp starPlayer } }
    } } }
    """,
    new { matchId, isLeague });

public sealed class MatchXpDistributions
{
    public string MatchId { get; set; } = "";

    [JsonProperty("totalTeamBaseXpEarnings")]
    public int TotalTeamXpEarnings { get; set; }

    [JsonProperty("matchHighlights")]
    public List<BonusXp> BonusXpList { get; set; } = [];

    [JsonProperty("cards")]
    public List<CardXp> CardList { get; set; } = [];
}

/// <summary>
/// On a record the attribute sits on the constructor parameter, through which Newtonsoft builds the
/// object.
/// </summary>
public sealed record BonusXp([JsonProperty("highlightName")] string BonusName, int Amount);

public sealed class CardXp
{
    public string CardId { get; set; } = "";
    public int Level { get; set; }
    public int Xp { get; set; }
    public int MaxXp { get; set; }
    public int DailyMaxXp { get; set; }

    [JsonProperty("xpRequirements")]
    public List<XpRequirements> XpRequirementsList { get; set; } = [];

    /// <summary>
    /// A card without earnings in the answer counts as 0 experience and not as star player.
    /// </summary>
    public XpEarnings Earnings { get; set; } = new(0, false);
}

public sealed record XpRequirements(int Level, int MinXp, int MaxXp);

public sealed record XpEarnings(int BaseXp, bool StarPlayer);
