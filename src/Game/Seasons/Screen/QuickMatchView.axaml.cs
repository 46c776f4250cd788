using Velmora.Game.Framework;

namespace Velmora.Game.Seasons;

/// <summary>The screen on which a season is played. Each visit has a new one.</summary>
public partial class QuickMatchView : VelmoraBaseView
{
    public QuickMatchView() => InitializeComponent();

    /// <summary>The ball that rolls into the season has passed.</summary>
    public void OnVideoTransitionEnded() => Focus();
}
