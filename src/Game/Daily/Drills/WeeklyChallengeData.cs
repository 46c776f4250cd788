/*
 * Turns the server's week into records that the screens can read without knowing its order or its
 * gaps. Of sorts the milestones by target, and Goal, FinalReward and Title all rest on the last
 * one being the farthest.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Daily;

/// <summary>The week as the screens show it.</summary>
/// <param name="Milestones">The nearest first.</param>
public sealed record WeeklyChallengeData(DateTime? Expiry, int WeeklyGoalPoints, IReadOnlyList<WeeklyChallengeMilestoneData> Milestones, WeeklyChallengeType Type)
{
    /// <summary>The points of the last milestone.</summary>
    public int Goal => Milestones is [.., var last] ? last.Target : 0;

    /// <summary>
    /// Only the first reward of the last milestone counts; null when there is no milestone or the
    /// last has no reward.
    /// </summary>
    public DailyDrillsTaskRewardData? FinalReward => Milestones is [.., { Rewards: [var first, ..] }] ? first : null;

    /// <summary>A special week is called after its pack.</summary>
    public string Title => Type == WeeklyChallengeType.SpecialWeeklyChallenges && FinalReward?.PackName is { } pack && RewardUtils.PacksEditionConfig.TryGetLocalizedPackTitle(pack, out var title)
        ? title.Replace("<br>", " ").Replace("</br>", " ")
        : Terms.Get("DailyDrillsMenu/Weekly_Title");

    /// <summary>
    /// Without a pack name the key ends in the space after the type.
    /// </summary>
    public string AnalyticKey => $"{Type} {FinalReward?.PackName}";

    /// <summary>
    /// The week's points are the highest progress of any milestone: 30, 30 and 10 give 30. The
    /// appended 0 keeps Max from throwing on an empty list.
    /// </summary>
    public static WeeklyChallengeData Of(UserWeeklyGoals week) => new(
        week.ExpiryTime,
        week.Milestones.Select(milestone => milestone.Progress).Append(0).Max(),
        [.. week.Milestones.OrderBy(milestone => milestone.Target).Select(WeeklyChallengeMilestoneData.Of)],
        week.RewardTrackType);
}

public sealed record WeeklyChallengeMilestoneData(
    string Id, string Name, DDStatusEnum Status, int Progress, int Target, string? RewardBundleId, IReadOnlyList<DailyDrillsTaskRewardData> Rewards)
{
    public static WeeklyChallengeMilestoneData Of(WeeklyChallengeMilestone sent) =>
        new(sent.Id, sent.Name, sent.Status, sent.Progress, sent.Target, sent.RewardBundleId, DailyDrillsTaskRewardData.Of(sent));
}
