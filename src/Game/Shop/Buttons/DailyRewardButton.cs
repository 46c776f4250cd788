/*
 * Fills the free-reward row for the daily gems.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>The day's free gems.</summary>
public sealed class DailyRewardButton : FreeRewardButton
{
    public void SetData(int amount, Action touchCallback, bool isClaimed, bool doIntro)
    {
        Init(0, _ => touchCallback(), doIntro);
        Picture.Source = RewardUtils.GetCurrencySprite(CurrencyType.GEMS);
        Title.SetTerm("HomeMenu/FreeGems_Title");
        Details.SetTerm("MarketMenu/FreeGems_Desc", ("0", amount));
        Verb.SetTerm("Common/Claim");
        // A claimed reward leaves the state as it is; StartTimer is what darkens the row and
        // counts down to the next one.
        if (!isClaimed) ShowAvailable();
    }
}
