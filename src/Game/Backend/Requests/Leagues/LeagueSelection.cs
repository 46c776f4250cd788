namespace Velmora.Game.Backend;

/// <summary>What the requests for a league's progress select.</summary>
static class LeagueSelection
{
    public const string Stats = "attack defense possession pressing";

    public const string League = """
        userId leagueId squadId regionName completed tierStatuses { tierId tierNumber status }
        leagueMatches { id userId leagueOpponentTeamId playerSquadId playerScore opponentScore playerIsHome createdOn completed leagueTierId userLeagueId }
        """;

    public const string Tier = $$"""
        tierId tierNumber playedMatches currentPoints seasonMatches shootingDrill { targetPoints rewardBundleId }
        opponentTactics {
          matchNumber impactDuration requiredClubLevelForPaidTactics
          chosenOpponentTactic { {{Tactic}} } chosenPlayerTactic { {{Tactic}} } availableTacticsForPlayer { {{Tactic}} price { price currency } }
        }
        """;

    public const string Boost = $$"""seasonStatBoost { {{Stats}} }""";

    public const string Upgrade = "upgradeTierRequirements { requirementStatus requirementType }";

    const string Tactic = $$"""name nameLocaKey teamStatModifier { {{Stats}} }""";
}
