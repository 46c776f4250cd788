/*
 * Checks the records of the daily drills and weekly goals: when two answers describe the same
 * period, how a week is read from the server, and where its milestones stand on the bar. The
 * period rules compare an earlier record with a later one by end and number of entries.
 */
namespace Velmora.Tests;

public class DrillRecordTests
{
    /// <summary>
    /// An end that appears later (null, then 1) keeps the day the same but makes a new week. A
    /// changed or vanished end, or 4 entries in place of 5, makes a new period for both.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 5, true, true)]
    [InlineData(null, null, 5, true, true)]
    [InlineData(null, 1, 5, true, false)]
    [InlineData(1, null, 5, false, false)]
    [InlineData(1, 2, 5, false, false)]
    [InlineData(1, 1, 4, false, false)]
    [InlineData(null, 1, 4, false, false)]
    public void A_day_may_get_an_end_and_a_week_may_not(int? endBefore, int? endNow, int countNow, bool isSameDay, bool isSameWeek)
    {
        Assert.Equal(isSameDay, DrillPeriods.IsSameDay(Day(endBefore, 5), Day(endNow, countNow)));
        Assert.Equal(isSameWeek, DrillPeriods.IsSameWeek(Week(endBefore, 5), Week(endNow, countNow)));
        // With nothing known before, there is no same period, whatever comes now.
        Assert.False(DrillPeriods.IsSameDay(null, Day(endNow, countNow)) || DrillPeriods.IsSameWeek(null, Week(endNow, countNow)));

        static DateTime? End(int? day) => day is { } number ? DateTime.UnixEpoch.AddDays(number) : null;
        static UserDailyDrills Day(int? end, int count) => new() { ExpiryTime = End(end), Tasks = [.. Enumerable.Repeat(new DDTask(), count)] };
        static UserWeeklyGoals Week(int? end, int count) => new() { ExpiryTime = End(end), Milestones = [.. Enumerable.Repeat(new WeeklyChallengeMilestone(), count)] };
    }

    [Fact]
    public void A_week_is_read_whatever_its_order_and_its_values()
    {
        // The task with the higher target comes first on purpose, and the values come as number,
        // padded text, fraction and unknown kind.
        var tracks = BackendJson.Read<DailyDrillsBaseResponse>("""
            { "userDailyDrills": null, "userWeeklyGoals": { "rewardTrackType": "SpecialWeeklyChallenges", "tasks": [
              { "id": "last", "status": "ACTIVE", "progress": 35, "target": 100, "rewards": [{ "rewardKind": "CARD_PACK", "rewardValue": { "name": "weekly_five" } }] },
              { "id": "first", "status": "COMPLETED", "progress": 40, "target": 25, "rewards": [
                { "rewardKind": "COINS", "rewardValue": { "value": 250 } }, { "rewardKind": "GEMS", "rewardValue": { "value": " +7 " } },
                { "rewardKind": "GEMS", "rewardValue": { "value": "1.5" } }, { "rewardKind": "SOMETHING_NEW", "rewardValue": { "value": 1 } }] }] } }
            """)!;
        var week = WeeklyChallengeData.Of(tracks.UserWeeklyGoals!);

        // 40 is the larger progress of the two tasks and 100 the larger target; the key joins the
        // track type with the name of the card pack.
        Assert.Equal((null, 40, 100, "SpecialWeeklyChallenges weekly_five"), (week.Expiry, week.WeeklyGoalPoints, week.Goal, week.AnalyticKey));
        // Index 0 is the task with target 25, so the milestones are sorted by target. " +7 " is
        // read as 7, "1.5" becomes 0, and the unknown kind of reward is left out.
        Assert.Equal([(DDRewardKind.COINS, 250), (DDRewardKind.GEMS, 7), (DDRewardKind.GEMS, 0)], week.Milestones[0].Rewards.Select(reward => (reward.RewardKind, reward.RewardValue)));
    }

    /// <summary>
    /// Places count from the middle of the bar: 25 of 100 on a width of 600 is 150 - 300 = -150.
    /// The left offset is added, and a target beyond the goal stops at the right end, 300.
    /// </summary>
    [Theory]
    [InlineData(0, 25, -150)]
    [InlineData(0, 100, 300)]
    [InlineData(20, 50, 20)]
    [InlineData(0, 130, 300)]
    public void A_milestone_stands_at_its_share_of_the_bar(double left, int target, double place) =>
        Assert.Equal(place, WeeklyChallengeProgressionUI.PlaceOf(left, width: 600, target, goal: 100));
}
