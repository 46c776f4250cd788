using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Seasons;

/// <summary>A corner of the goal: a prize on one side, a target on the other.</summary>
public partial class FreeKickPanel : Button
{
    [Inject] readonly RewardsService _rewards = null!;

    public FreeKickPanel() => InitializeComponent();

    protected override Type StyleKeyOverride => typeof(Button);

    /// <param name="boost">None for other prizes, and for a boost that isn't known.</param>
    public void Show(string kind, int amount, string? packKey, SeasonStatBoost? boost)
    {
        var key = kind == RewardKinds.CardPack ? packKey ?? kind : kind;
        Picture.Source = RewardUtils.GetRewardSpriteForQuantity(key, isHD: true, amount);
        QuickMatchTacticsStat.Fill(Boost, boost == null ? null : new(boost.Attack, boost.Defense, boost.Possession, boost.Pressing));
        Text.IsVisible = Boost.Children.Count == 0;
        Text.Text = kind == RewardKinds.LeagueBoost ? "+" : RewardPreview.LabelOf(_rewards.GetLocalizedRewardKind(key), amount);
    }

    /// <summary>From 0, the prize, to 1, the target.</summary>
    public void Turn(double share)
    {
        (Prize.IsVisible, Mystery.IsVisible) = (share < 0.5, share >= 0.5);
        (Parent as Control)?.RenderTransform = new ScaleTransform(Math.Abs(1 - 2 * share), 1);
    }
}
