namespace Velmora.Game.Backend;

/// <summary>What the requests for swaps select.</summary>
static class SwapsSelection
{
    public const string Requirement = """
        id name targetType cardsRequired localizationKey
        conditions { requirementType value { ... on NumericValue { number } ... on StringValue { value } } }
        """;

    public const string Attempt = $$"""
        id userId swapId startTime endTime rewardBundleId completedOn status
        unmetRequirements { {{Requirement}} } placedCards { {{Selection.Card}} }
        """;
}

/// <summary>The swaps that are offered now. It is asked in the background, whatever the player is doing.</summary>
public sealed class GetScheduleSwapsQuery() : BackendQuery<ScheduledSwaps>("init.scheduledSwaps", $$"""
    query Init { init { scheduledSwaps { startTime endTime swaps {
      id name repeatsPerCycle numberOfCards swapLocalizationKey swapLocalizationTitleKey difficulty background
      requirements { {{SwapsSelection.Requirement}} }
      rewards { rewardKind rewardValue {
        ... on RewardAmount { value } ... on PackName { name } ... on LeagueId { value } ... on LeagueTierId { value }
        ... on LeaguePointsRewardValue { leagueId amount } ... on LeagueStatBoostsRewardValue { leagueId statBoostId }
        ... on CardPlayerEditionRewardValue { playerId edition } ... on CardTypeId { id }
      } }
    } } } }
    """)
{
    public override bool IsQuiet => true;
}

/// <summary>The player's attempts in this schedule, the completed ones too.</summary>
public sealed class GetActiveSwapsQuery(bool isQuiet) : BackendQuery<List<ActiveSwaps>>(
    "swaps.getActiveSwaps", $$"""query Swaps { swaps { getActiveSwaps { {{SwapsSelection.Attempt}} } } }""")
{
    public override bool IsQuiet => isQuiet;
}

/// <summary>The first card begins an attempt.</summary>
public sealed class AddCardToSwapQuery(int swapId, string userCardId) : BackendMutation<ActiveSwaps>(
    "swaps.addCardToSwap",
    $$"""mutation Swaps ($input:AddCardToSwapInput!) { swaps { addCardToSwap(input: $input) { {{SwapsSelection.Attempt}} } } }""",
    new { input = new { swapId, userCardId } });

public sealed class RemoveCardFromSwapQuery(string userSwapId, string userCardId) : BackendMutation<bool?>(
    "swaps.removeCardFromSwap",
    "mutation Swaps ($input:RemoveCardFromSwapInput!) { swaps { removeCardFromSwap(input: $input) } }",
    new { input = new { userSwapId, userCardId } });

/// <summary>The cards leave, and the reward waits in a bundle.</summary>
public sealed class CompleteActiveSwapQuery(string userSwapId) : BackendMutation<ActiveSwaps>(
    "swaps.completeSwap",
    $$"""mutation Swaps ($input:CompleteSwapInput!) { swaps { completeSwap(input: $input) { {{SwapsSelection.Attempt}} } } }""",
    new { input = new { userSwapId } })
{
    /// <summary>Without an answer the attempts are asked for: they tell whether it went through.</summary>
    public override bool IsQuiet => true;
}
