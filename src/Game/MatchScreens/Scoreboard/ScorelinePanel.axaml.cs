/*
 * Shows both sides of a match and animates the number that a goal changes. Init has to come first,
 * since UpdateScore finds out who scored by comparing the new score with the one kept here. The
 * kept numbers change at once and the texts only at the clip's cue, so CurrentHomeScore can run
 * ahead of Score for a moment.
 */
using Avalonia.Controls;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>Both clubs and the score between them.</summary>
public partial class ScorelinePanel : UserControl
{
    const double GoalLength = 0.7;

    /// <summary>The number changes when it is largest.</summary>
    const double Change = 0.15;

    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    readonly ClipTrack _homeGoal = new(), _awayGoal = new();
    int _currentAwayScore;

    public ScorelinePanel() => InitializeComponent();

    public int CurrentHomeScore { get; private set; }

    /// <summary>As it can be read at this moment.</summary>
    public string Score => $"{HomeScore.Text}:{AwayScore.Text}";

    public void Init((ScorelineSide Home, ScorelineSide Away) sides)
    {
        var (home, away) = sides;
        (CurrentHomeScore, HomePlayerName.Text, HomeClubName.Text, HomeClubCrest.Source, HomeProfilePicture.Source) = home;
        (_currentAwayScore, AwayPlayerName.Text, AwayClubName.Text, AwayClubCrest.Source, AwayProfilePicture.Source) = away;
        UpdateScoreTexts();
    }

    public void UpdateScore(int homeScore, int awayScore)
    {
        // A home change comes first: if both numbers differ, only the home box moves, though both
        // texts are renewed. From 1:0 to 1:1 the away box plays, and an unchanged score plays
        // nothing.
        if (homeScore != CurrentHomeScore) PlayGoal(_homeGoal, HomeScoreBox, HomeFlash);
        else if (awayScore != _currentAwayScore) PlayGoal(_awayGoal, AwayScoreBox, AwayFlash);
        (CurrentHomeScore, _currentAwayScore) = (homeScore, awayScore);
    }

    void PlayGoal(ClipTrack track, Control number, Control flash)
    {
        _sounds.Post("AUE_MATCH_ANIMATEDSEQUENCE_SCOREDRAW");
        // The cue reads the kept numbers when it fires, by which time UpdateScore has stored the
        // new ones.
        track.Play(this, token => _frames.PlayClip(GoalLength, time =>
        {
            var height = time.Arrive(0, Change) - time.Arrive(Change + 0.15, GoalLength);
            number.Pose(scale: 1 + 0.6 * height);
            flash.Opacity = 0.6 * height;
        }, token, (Change, UpdateScoreTexts)));
    }

    void UpdateScoreTexts() => (HomeScore.Text, AwayScore.Text) = (CurrentHomeScore.ToString(), _currentAwayScore.ToString());
}
