using Avalonia.Controls;
using Velmora.Game.Rewards;

namespace Velmora.Game.Leagues;

/// <summary>The next reward of the selected league's prestige track: its picture, or the ground and crest of the league that it opens.</summary>
public partial class LeagueNextRewardPanel : UserControl
{
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly RewardsService _rewards = null!;

    public LeagueNextRewardPanel() => InitializeComponent();

    /// <param name="points">Below 0: the player's present ones.</param>
    public async Task Init(int points)
    {
        var step = _leagues.CurrentLeague?.LeagueRewards.ElementAtOrDefault(_leagues.GetNextLeagueRewardPrestigeRankIndex(points));
        var preview = step == null ? null : _rewards.GetRewardPreview(step.Rewards);
        var opened = preview?.RewardInfo is { RewardKind: RewardKinds.LeagueUnlock } key ? _leagues.Config.FindLeagueConfig(key.RewardValue.Value) : null;
        RewardIcon.Source = preview?.Sprite?.Image;
        RewardIcon.IsVisible = opened == null;
        StadiumImage.IsVisible = TierIcon.IsVisible = opened != null;
        if (opened != null) await Task.WhenAll(TierIcon.InitAsync(LeagueTierIcon.NoTier, opened.CountryCode), StadiumImage.Show(opened.StadiumURL));
    }
}
