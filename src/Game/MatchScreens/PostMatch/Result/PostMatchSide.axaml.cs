using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>One club after the match. With the class <c>opponent</c> it is the other one.</summary>
public partial class PostMatchSide : Panel
{
    /// <summary>The two stand on one slanted line.</summary>
    const double Step = 24;

    public PostMatchSide() => InitializeComponent();

    public void Initialize(ClubCrestUIData club, ProfileUIData owner, int score)
    {
        Crest.Initialize(club);
        Owner.Initialize(owner);
        Score.Text = score.ToString();
        CrestName.Text = club.ClubName ?? Terms.Get("MatchFeedMenu/MatchNoClub");
    }

    /// <param name="goals">At 1 the number has landed.</param>
    /// <param name="standing">From -1 for the loser to 1 for the winner.</param>
    public void Show(double x, double goals, double standing)
    {
        this.Pose(x, Classes.Contains("opponent") ? -Step : Step, scale: 1 + standing * (standing > 0 ? 0.04 : 0.08));
        Goals.Pose(scale: 1 + 1.5 * (1 - goals * goals), opacity: goals);
        Shade.Opacity = Math.Clamp(-standing, 0, 0.7);
    }
}
