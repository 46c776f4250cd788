/*
 * Opens with the match's present score, then answers each UpdatedMatchScoreEvent by playing the
 * goal board, moving the scoreline and showing the minute. The subscription ends when the view's
 * close token is cancelled.
 */
using Velmora.Game.Framework;
using Velmora.Game.Matches;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.MatchScreens;

/// <summary>The score above the match, and the minute of its last goal.</summary>
public partial class ViewScoreboard : VelmoraBaseView
{
    [Inject] readonly Bus _bus = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ShortMatchService _match = null!;

    public ViewScoreboard() => InitializeComponent();

    public void UpdateScore(int homeScore, int awayScore, string time)
    {
        var (own, opponent) = ScorelineSide.Of(_match, _player);
        // Has to be read before Scoreline.UpdateScore overwrites CurrentHomeScore, or the player's
        // goals would count as the opponent's. With 1:0 kept, 2:0 is the player's goal and 1:1 the
        // opponent's.
        var isOwn = homeScore != Scoreline.CurrentHomeScore;
        GoalBoard.Play((isOwn ? own : opponent).ClubCrest, isOwn, homeScore, awayScore);
        Scoreline.UpdateScore(homeScore, awayScore);
        TimeStampText.Text = $"{time}'";
        TimeStamp.IsVisible = true;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        Scoreline.Init(ScorelineSide.Of(_match, _player));
        TimeStamp.IsVisible = GoalBoard.IsVisible = false;
        CloseCancellationToken.Register(_bus.Subscribe<UpdatedMatchScoreEvent>(score => UpdateScore(score.HomeScore, score.AwayScore, score.Time)).Dispose);
        return base.OnOpenAsync(token);
    }
}
