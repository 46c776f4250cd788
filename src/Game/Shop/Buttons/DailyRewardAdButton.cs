/*
 * Fills the free-reward row for a rewarded video, which brings gems or a named reward pack.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>A video for a reward.</summary>
public sealed class DailyRewardAdButton : FreeRewardButton
{
    /// <param name="rewardPackName">Shown unless the server says that the video brings gems.</param>
    public void SetData(string rewardPackName, AvailableRewardedVideo video, Action touchCallback, bool doIntro)
    {
        // Gem rewards of 5 and 10 give 15; a sum of 0 falls back to the picture and title of the
        // pack.
        var gems = video.Rewards.Where(reward => reward.RewardKind == nameof(CurrencyType.GEMS)).Sum(reward => reward.RewardValue.Value);
        var isWaiting = video.PendingUserRewardBundleIds is [_, ..];
        Init(1, _ => touchCallback(), doIntro);
        Picture.Source = gems > 0 ? Paying.PileOf(CurrencyType.GEMS, gems) : RewardUtils.GetRewardSprite(rewardPackName, isHD: true);
        Title.Text = gems > 0 ? Terms.Get("MarketMenu/FreeVideoGems", ("0", gems)) : PackTexts.Title(rewardPackName);
        Details.SetTerm("MarketMenu/FreeVideo_Left", ("0", Math.Max(0, video.RemainingDailyRewards)));
        Verb.SetTerm(isWaiting ? "Common/Claim" : "Common/Watch");
        // A reward still waiting can be claimed even with 0 videos left. Otherwise the state isn't
        // touched here; StartTimer shows the row as taken.
        if (isWaiting || video.RemainingDailyRewards > 0) ShowAvailable();
    }
}
