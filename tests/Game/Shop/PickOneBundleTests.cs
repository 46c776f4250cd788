/*
 * Checks two shop rules by cases: how a versus bar splits between two counts, and when an offer
 * can be bought. The cases put the share between 0.4 and 0.6, so 30 against 70 gives 0.4, not 0.3.
 */
namespace Velmora.Tests;

public class PickOneBundleTests
{
    static readonly DateTime Start = new(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    [Theory]
    [InlineData(0, 0, 0.5)]
    [InlineData(1, 0, 0.6)]
    [InlineData(30, 70, 0.4)]
    [InlineData(55, 45, 0.55)]
    public void The_bar_leans_to_the_leader_within_bounds(int left, int right, double share) => Assert.Equal(share, VersusStanding.GetShare(left, right), 3);

    /// <summary>
    /// At hour 10 the offer can no longer be bought, yet is not expired. The 5.25 hours left at
    /// 4.75 are told as 5.2.
    /// </summary>
    [Theory]
    [InlineData(-1, 10.0, false, false, 11f)]
    [InlineData(0, 10.0, true, false, 10f)]
    [InlineData(4.75, 10.0, true, false, 5.2f)]
    [InlineData(10, 10.0, false, false, 0f)]
    [InlineData(12, 10.0, false, true, 0f)]
    [InlineData(1, null, false, true, 0f)]
    public void An_offer_can_be_bought_from_its_start_until_just_before_its_end(double hour, double? end, bool canBuy, bool isExpired, float hoursLeft)
    {
        // A null end makes the whole lifted sum null, which gives an offer without an end time.
        var match = new PickOneBundleEventData { StartTime = Start, EndTime = Start + end * TimeSpan.FromHours(1), Teams = [new(), new()] };
        var now = Start.AddHours(hour);

        Assert.Equal((canBuy, isExpired, hoursLeft), (match.CanPurchaseOffer(now), match.IsExpired(now), match.GetHoursLeft(now)));
    }
}
