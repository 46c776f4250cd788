using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;

namespace Velmora.Game.Leagues;

/// <summary>Tells a reward of the season's track and the points that it takes. It covers the stage, and any press closes it.</summary>
public partial class LeagueTooltipRewardPanel : UserControl
{
    public LeagueTooltipRewardPanel()
    {
        InitializeComponent();
        Beside.Click += (_, _) => Close();
    }

    /// <param name="rewardIcon">Without one the reward is the key to the tier.</param>
    public async Task Open(int points, IImage? rewardIcon, int tierNumber, string? countryCode)
    {
        Points.SetTerm("Leagues/Menu/Reward_Points", ("PARAM_VALUE", points));
        Description.SetTerm(rewardIcon == null ? "Leagues/Descriptions/Tier_Key" : "Leagues/Menu/Reward_Desc", ("PARAM_VALUE", tierNumber));
        RewardIcon.Source = rewardIcon;
        TierIcon.IsVisible = rewardIcon == null;
        if (rewardIcon == null) await TierIcon.InitAsync(tierNumber, countryCode, showKey: true);
        IsVisible = true;
    }

    public void Close() => IsVisible = false;
}
