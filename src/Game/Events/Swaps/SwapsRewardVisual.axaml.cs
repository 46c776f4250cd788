using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>What a swap gives: a named card, or a pack that tells its odds when it is pressed.</summary>
public partial class SwapsRewardVisual : UserControl
{
    [Inject] readonly RewardsService _rewards = null!;

    string? _packName;

    public SwapsRewardVisual()
    {
        InitializeComponent();
        Pack.Click += (_, click) =>
        {
            // it may lie on a tile, which is a button too
            click.Handled = true;
            Detached.Run(OnCardPackClicked);
        };
    }

    /// <param name="card">Of a named card. Without it a plain pack stands in its place.</param>
    public void Init(ScheduledSwap swap, CardData? card)
    {
        var reward = swap.Rewards.FirstOrDefault();
        _packName = reward?.RewardKind == RewardKinds.CardPack ? reward.RewardValue.Name : null;
        Waiting.IsVisible = false;
        Pack.IsVisible = card == null && reward?.RewardKind is RewardKinds.CardPack or RewardKinds.CardPlayerEdition;
        Pack.IsHitTestVisible = Pack.Focusable = _packName != null;
        PackImage.Source = Pack.IsVisible ? RewardUtils.GetRewardSprite(_packName ?? RewardKinds.CardPack, isHD: true) : null;
        Holder.ReleaseCard();
        if (card != null) Holder.CreateCard(card);
    }

    Task OnCardPackClicked() => _packName is not { } name ? Task.CompletedTask
        : Pack.WhileBusy(() => _rewards.OpenCardPackPreview(name, closeCallback: null, this.LifetimeToken(), showTimer: false, rewardPack: true));
}
