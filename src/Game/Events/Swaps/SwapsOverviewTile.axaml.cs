/*
 * Shows one swap of the schedule as a button with its tags, picture and reward. Init sets the
 * texts at once and starts loading the picture and the reward separately, so neither holds up the
 * other. Refresh can be called again later to show whether the swap has been completed.
 */
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

public sealed record SwapsTag(string Text, IBrush Ground);

/// <summary>One swap among those that are offered. When no attempt is left it is done, and can't be pressed.</summary>
public partial class SwapsOverviewTile : UserControl
{
    [Inject] readonly SwapsService _swaps = null!;
    [Inject] readonly SwapsConfig _config = null!;

    public SwapsOverviewTile() => InitializeComponent();

    public ScheduledSwap Swap { get; private set; } = null!;

    public void Init(ScheduledSwap swap, Func<ScheduledSwap, Task> onSwapClicked)
    {
        // Set first, because Refresh and ShowReward read it.
        Swap = swap;
        Title.SetTerm(swap.TitleTerm);
        CardCount.SetTerm("Swaps/CardCount", ("AMOUNT_VALUE", swap.NumberOfCards));
        Tags.ItemsSource = _config.TagsOf(swap).Select(tag => new SwapsTag(Terms.Get(tag.LocTerm), new SolidColorBrush(tag.Color))).ToList();
        Tile.Click += (_, _) =>
        {
            // Runs detached, so the analytic below is sent without waiting for the swap to open.
            Detached.Run(() => Tile.WhileBusy(() => onSwapClicked(swap)));
            _swaps.SendSwapTileClickedAnalytic(swap);
        };
        Refresh();
        Detached.Run(async () => Picture.Source = await _swaps.GetSwapBackgroundImageAsync(swap));
        Detached.Run(ShowReward);
    }

    public void Refresh()
    {
        Done.IsVisible = _swaps.IsSwapCompleted(Swap);
        Tile.IsEnabled = Facts.IsVisible = !Done.IsVisible;
    }

    async Task ShowReward()
    {
        if (Swap.Rewards.Count == 0) TinyLog.Warning("No rewards available for this swap.");
        else Description.SetTerm(Swap.DescriptionTerm, ("AMOUNT_VALUE", Swap.NumberOfCards));
        var card = await _swaps.GetRewardCard(Swap);
        // The tile may have been destroyed while the reward card was loading.
        if (this.IsAlive()) Reward.Init(Swap, card);
    }
}
