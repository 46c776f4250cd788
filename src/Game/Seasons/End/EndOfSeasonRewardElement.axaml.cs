using Avalonia;
using Avalonia.Controls;
using Avalonia.Interactivity;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.Leagues;
using Velmora.Game.MatchScreens;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>All that a season has won of one kind.</summary>
public partial class EndOfSeasonRewardElement : Border
{
    [Inject] readonly RewardsService _rewards = null!;

    public EndOfSeasonRewardElement() => InitializeComponent();

    /// <param name="icon">Takes the place of the reward's own.</param>
    public void Init(SeasonRewardConfig reward, IImage? icon)
    {
        Picture.Source = icon ?? (reward.RewardKind == ELeagueRewardType.EVENT_TOKENS ? _rewards.GetSpriteForCategory(RewardKinds.EventTokens)?.Image : reward.RewardIcon);
        Amount.Text = $"+{DataUtil.ToAmountText(reward.Value)}";
        Kind.Text = _rewards.GetLocalizedRewardKind($"{reward.RewardKind}");
    }

    /// <summary>From the middle of its container.</summary>
    public void SetY(double y) => Margin = new(0, y, 0, -y);
}
