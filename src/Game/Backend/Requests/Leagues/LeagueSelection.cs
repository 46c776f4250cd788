/*
 * Holds the field lists that league requests splice between the braces of their GraphQL documents.
 * The lists are constants built from one another: League takes in Summary and FreeKick, and Tier
 * takes in Stats and Tactic. A field added to one of them therefore reaches each request that
 * embeds it, directly or through another list.
 */
namespace Velmora.Game.Backend;

/// <summary>What the requests for a league's progress select.</summary>
static class LeagueSelection
{
    public const string Stats = "attack defense possession pressing";

    public const string League = $$"""
        userId leagueId squadId regionName completed tierStatuses { tierId tierNumber status }
        leagueMatches { id userId leagueOpponentTeamId playerSquadId playerScore opponentScore playerIsHome createdOn completed leagueTierId userLeagueId }
        endedSeason { tierId seasonSummary { {{Summary}} } freeKick { {{FreeKick}} } }
        """;

    /// <summary>
    /// Callers put this inside currentTier and add bestSeasonPoints themselves where they want it.
    /// </summary>
    public const string Tier = $$"""
        tierId tierNumber playedMatches currentPoints seasonMatches shootingDrill { targetPoints rewardBundleId } seasonStatBoost { {{Stats}} }
        opponentTactics {
          matchNumber impactDuration requiredClubLevelForPaidTactics
          chosenOpponentTactic { {{Tactic}} } chosenPlayerTactic { {{Tactic}} } availableTacticsForPlayer { {{Tactic}} price { price currency } }
        }
        """;

    public const string Summary = "wins losses draws currentPoints coins supporters eventTokens";

    /// <summary>
    /// An inline fragment applies only when the value is of the type it names, so a reward kind
    /// without a fragment here would come back without its value. RewardSelection.Redeemed covers
    /// fewer kinds.
    /// </summary>
    public const string FreeKick = $$"""
        id bundleId rewardKind redeemedRewardValue {
          ... on RewardAmount { value } ... on LeagueId { value } ... on LeagueTierId { value } ... on PackCards { name cards { {{Selection.Card}} } }
          ... on LeaguePointsRewardValue { leagueId amount } ... on LeagueStatBoostsRewardValue { statBoostId }
        }
        """;

    public const string Upgrade = "upgradeTierRequirements { requirementStatus requirementType }";

    /// <summary>
    /// Chosen and available tactics share these fields; Tier adds a price to the available ones
    /// alone.
    /// </summary>
    const string Tactic = $$"""name nameLocaKey teamStatModifier { {{Stats}} }""";
}
