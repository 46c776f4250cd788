using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>One half of the scoreboard: a club, whose crest gives way to its latest scorer. With the class <c>opponent</c> it is the right one.</summary>
public partial class SeasonSide : UserControl
{
    const double CrestLight = 0.35;

    public SeasonSide() => InitializeComponent();

    /// <summary>Towards its own edge of the stage.</summary>
    int Outwards => Classes.Contains("opponent") ? 1 : -1;

    public void ShowClub(string? name, int? overall, IImage? crest, ChosenTactic? tactic)
    {
        (ClubName.Text, Crest.Source, Comment.IsVisible) = (name, crest, false);
        Overall.Text = overall == null ? null : $"{Terms.Get("SquadsMenu/AverageRating")} {overall}";
        Scorer.ReleaseCard();
        QuickMatchTacticsStat.Fill(Tactic, tactic?.TeamStatModifier);
    }

    public void PoseEntrance(double time, double start)
    {
        var landed = time.Land(start + 0.15, start + 0.75);
        Head.Pose(x: Outwards * 720 * (1 - time.Arrive(start, start + 0.45)));
        Crest.Pose(x: Outwards * 700 * (1 - landed), angle: Outwards * 24 * (1 - landed));
        Light.Opacity = CrestLight * time.Share(start + 0.3, start + 0.9);
    }

    public void ShowScorer(CardData card, string? comment)
    {
        Scorer.CreateCard(card).HideCollectionIcon();
        Comment.IsVisible = !string.IsNullOrEmpty(comment);
        if (Comment.IsVisible) CommentText.SetTerm(comment!);
    }

    /// <summary>What stood here goes, and from <paramref name="turn"/> on the new scorer comes down from the front.</summary>
    public void PoseGoal(double time, double turn, bool hadScorer)
    {
        var (gone, landed) = (time.Share(0, turn), time.Land(turn, turn + 0.5));
        Crest.Pose(scale: 1 - 0.5 * gone, opacity: hadScorer ? 0 : 1 - gone);
        if (time < turn) Scorer.Pose(x: Outwards * 400 * gone * gone, angle: Outwards * (3 + 12 * gone), opacity: 1 - gone);
        else Scorer.Pose(y: -120 * (1 - landed), scale: 1.6 - 0.6 * landed, angle: Outwards * (15 - 12 * landed), opacity: time.Share(turn, turn + 0.12));
        Comment.Pose(y: 40 * (1 - time.Arrive(turn + 0.3, turn + 0.6)), opacity: time.Share(turn + 0.3, turn + 0.5));
        Flash.Opacity = 0.8 * time.Swing(0, 0.5);
        Light.Opacity = CrestLight + 0.6 * time.Swing(turn, turn + 1.2);
    }
}
