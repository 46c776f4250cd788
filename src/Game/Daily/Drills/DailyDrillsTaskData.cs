using System.Globalization;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Daily;

/// <summary>A row of the day's list: a drill, or the reward for claiming them all.</summary>
/// <param name="Id">Empty for the row of all.</param>
public sealed record DailyDrillsTaskData(string Id, string Name, DDStatusEnum Status, int Progress, int Target, IReadOnlyList<DailyDrillsTaskRewardData> Rewards)
{
    public bool IsCompleteAllTask { get; init; }
    public string? ObjectiveId { get; init; }
    public BaseObjectiveTrigger? ObjectiveTrigger { get; init; }

    /// <summary>It gives a booster of which the player can't take more.</summary>
    public bool IsNotAvailable { get; init; }

    public string NameTerm => "DailyDrillsTasks/" + (IsCompleteAllTask ? "Obj_Drills_Completion" : ObjectiveId);

    public bool LooksClaimable => Status == DDStatusEnum.COMPLETED && (Id != "" || Progress >= Target);

    public int WeeklyPoints => Rewards.Where(reward => reward.RewardKind == DDRewardKind.WEEKLY_GOAL_POINTS).Sum(reward => reward.RewardValue);
}

public sealed record DailyDrillsTaskRewardData(DDRewardKind RewardKind, string? PackName, int RewardValue)
{
    /// <summary>The kind, or the key of the pack: what pictures are found by.</summary>
    public string Category => RewardKind == DDRewardKind.CARD_PACK && PackName != null ? PackName : $"{RewardKind}";

    /// <summary>Without the kinds that this game doesn't know.</summary>
    public static List<DailyDrillsTaskRewardData> Of(DDGoal goal) =>
    [
        .. from reward in goal.Rewards ?? []
           where Enum.IsDefined(typeof(DDRewardKind), reward.RewardKind)
           let amount = int.TryParse(reward.RewardValue?.Value, CultureInfo.InvariantCulture, out var number) ? number : 0
           select new DailyDrillsTaskRewardData(Enum.Parse<DDRewardKind>(reward.RewardKind), reward.RewardValue?.Name, amount),
    ];
}
