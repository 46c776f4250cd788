using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>The new score with the crest of the club that scored. It crosses the stage from that club's side, and is gone before the next duel.</summary>
public partial class GoalScoreBehaviour : UserControl
{
    const double Arrival = 0.25, Departure = 1.15, Length = 1.35;

    [Inject] readonly Frames _frames = null!;

    readonly ClipTrack _track = new();

    public GoalScoreBehaviour() => InitializeComponent();

    public void Play(IImage? crest, bool isOwn, int homeScore, int awayScore)
    {
        (ClubLogo.Source, HomeScore.Text, AwayScore.Text) = (crest, homeScore.ToString(), awayScore.ToString());
        Board.Classes.Set("own", isOwn);
        IsVisible = true;
        _track.Play(this, token => _frames.PlayClip(Length, Show, token, (Length, () => IsVisible = false)));

        void Show(double time)
        {
            Board.Pose((isOwn ? 1600 : -1600) * (time.Arrive(0, Arrival) - 1 + Math.Pow(time.Share(Departure, Length), 2)), angle: -4);
            Score.Pose(scale: 1 + 0.2 * time.Swing(Arrival - 0.1, Arrival + 0.25));
        }
    }
}
