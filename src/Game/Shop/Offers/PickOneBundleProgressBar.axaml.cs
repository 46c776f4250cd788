/*
 * Draws the score of a two-team event as one bar in two parts, with the team names.
 */
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.Backend;
using Velmora.Game.Events;

namespace Velmora.Game.Shop;

/// <summary>Which of the two teams is ahead.</summary>
public partial class PickOneBundleProgressBar : UserControl
{
    public PickOneBundleProgressBar() => InitializeComponent();

    public void Init(PickOneBundleTeamData left, PickOneBundleTeamData right, PickOneBundleConfig config)
    {
        Show(left, LeftName, Left);
        Show(right, RightName, Right);
        // The left part's width as a fraction of the whole: 0.6 gives columns of 0.6* and 0.4*.
        var share = VersusStanding.GetShare(left.CurrentScore, right.CurrentScore);
        (Bar.ColumnDefinitions[0].Width, Bar.ColumnDefinitions[1].Width) = (new(share, GridUnitType.Star), new(1 - share, GridUnitType.Star));

        void Show(PickOneBundleTeamData team, TextBlock name, Border part)
        {
            var look = config.FindVisualConfig(team.AssetId);
            name.Text = PickOneBundleUtils.GetTeamName(team, look);
            // A team without a look keeps the background that its part already has.
            if (look != null) part.Background = new SolidColorBrush(look.MainColor);
        }
    }
}
