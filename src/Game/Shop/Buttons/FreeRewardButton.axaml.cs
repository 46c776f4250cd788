using Avalonia.Controls;

namespace Velmora.Game.Shop;

/// <summary>The row of something that costs nothing: it can be taken, or tells when it comes again.</summary>
public partial class FreeRewardButton : ShopBaseButton
{
    public FreeRewardButton() => InitializeComponent();

    protected override Button CostVisual => Take;

    /// <summary>Shows it as taken. Without a time its key just stays dark.</summary>
    public void StartTimer(DateTime? nextStartTime)
    {
        SetDisabled();
        IsEnabled = false;
        Take.IsVisible = nextStartTime == null;
        Timer.Init(nextStartTime);
        Timer.IsVisible = !Take.IsVisible;
    }

    protected void ShowAvailable()
    {
        SetAvailable();
        (IsEnabled, Take.IsVisible, Timer.IsVisible) = (true, true, false);
    }
}
