using Avalonia.Controls;

namespace Velmora.Game.Social;

/// <summary>How long an event still lasts, and then that it is over.</summary>
public partial class LeaderboardEventTimer : UserControl
{
    public LeaderboardEventTimer() => InitializeComponent();

    /// <summary>Without an end it isn't seen.</summary>
    public void Init(DateTime? end)
    {
        IsVisible = end != null;
        Timer.Init(end, () => Timer.IsVisible = false);
    }
}
