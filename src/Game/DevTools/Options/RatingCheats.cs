/*
 * Offers one action, which runs the rating service's own rate and review.
 */
using System.ComponentModel;
using Velmora.Game.App;

namespace Velmora.Game.DevTools;

public sealed class RatingCheats(StoreRatingService rating)
{
    [Category("Rating")]
    public Task ShowRatePopup() => rating.RateAndReview();
}
