/*
 * Shows a reward as a picture, a sticker and an amount, and opens a closer look at it on a press.
 * InitRewardPreview fills the controls and keeps the reward; Explain reads the kept one at the
 * time of the press, so both go by the latest call.
 */
using Avalonia.Automation;
using Avalonia.Controls;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Social;

/// <summary>What a rank wins, in the size that it is given. A press tells more of it.</summary>
public partial class LeaderboardEventRewardPreviewElement : Button
{
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly IViewService _views = null!;

    RewardPreview? _preview;

    public LeaderboardEventRewardPreviewElement()
    {
        InitializeComponent();
        Click += (_, _) => Detached.Run(Explain);
    }

    /// <summary>
    /// Avalonia finds a control's theme by this type. Without the override the subclass would look
    /// for a theme of its own and miss the plain button's.
    /// </summary>
    protected override Type StyleKeyOverride => typeof(Button);

    /// <summary>Without a reward it isn't seen.</summary>
    public void InitRewardPreview(RewardPreview? preview)
    {
        (_preview, IsVisible) = (preview, preview != null);
        if (preview == null) return;
        (Picture.Source, Sticker.Source) = (preview.Sprite?.Image, preview.CardPackSticker?.Image);
        (Value.IsVisible, Value.Text) = (preview.Amount != 0, $"{preview.Amount}");
        AutomationProperties.SetName(this, preview.Label);
    }

    async Task Explain()
    {
        if (_preview is not { } reward) return;
        // Packs have a preview of their own. Other rewards go in a list of one, where an amount of
        // 0, hidden on the button, is raised to 1.
        if (reward.RewardKind == DDRewardKind.CARD_PACK) await this.WhileBusy(() => _rewards.OpenCardPackPreview(reward.CardPackName ?? "", ClosePreview, this.LifetimeToken()));
        else await _views.ShowViewAsync(EViewKey.RewardsPreviewView, new RewardsPreviewView.RewardsPreviewViewInfo([new(reward.RewardKind, Math.Max(1, reward.Amount), reward.CardPackName)], ClosePreview));
    }

    void ClosePreview() => Detached.Run(() => _views.DestroyViewAsync(EViewKey.RewardsPreviewView));
}
