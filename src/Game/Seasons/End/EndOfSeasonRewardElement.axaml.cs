using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Leagues;
using Velmora.Game.Rewards;

namespace Velmora.Game.Seasons;

/// <summary>All that a season has won of one kind.</summary>
public partial class EndOfSeasonRewardElement : Border
{
    [Inject] readonly RewardsService _rewards = null!;

    public EndOfSeasonRewardElement() => InitializeComponent();

    protected override Type StyleKeyOverride => typeof(Border);

    /// <param name="icon">Takes the place of the reward's own.</param>
    public void Init(SeasonRewardConfig reward, IImage? icon)
    {
        Picture.Source = icon ?? (reward.RewardKind == ELeagueRewardType.EVENT_TOKENS ? _rewards.GetSpriteForCategory(RewardKinds.EventTokens)?.Image : reward.RewardIcon);
        Amount.Text = $"+{DataUtil.ToAmountText(reward.Value)}";
        // a pack counts its cards
        Kind.Text = reward.RewardKind == ELeagueRewardType.CARD_PACK ? Terms.Get("Leagues/Summary/Cards") : _rewards.GetLocalizedRewardKind($"{reward.RewardKind}");
    }

    /// <summary>From the middle of its container.</summary>
    public void SetY(double y) => Margin = new(0, y, 0, -y);
}
