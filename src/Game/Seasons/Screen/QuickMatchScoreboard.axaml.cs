/*
 * Shows the score, the minute and both clubs of a match, and animates the introduction and each
 * goal through the reel it is given. Introduce resets the board to 0-0 and hides the time, which
 * ShowMinute or ShowFullTime brings back. SetGoalCard looks the scorer up in the squad of the side
 * that scored, and swaps the card partway through the animation.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Seasons;

/// <summary>Both clubs of a season's match, the score, and the card of each side's latest scorer.</summary>
public partial class QuickMatchScoreboard : UserControl
{
    const double IntroLength = 2.8, GoalLength = 1.9;

    /// <summary>When the last scorer has gone and the new one comes.</summary>
    const double Turn = 0.25;

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly QuickMatchService _season = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    public QuickMatchScoreboard() => InitializeComponent();

    /// <summary>Both clubs come in, and the score takes the place of the word between them.</summary>
    public Task Introduce(SeasonReel reel)
    {
        UpdateScore(default);
        Time.IsVisible = false;
        _sounds.Post("AUE_QUICKMATCH_INTRO");
        return reel.Play(IntroLength, time =>
        {
            Own.PoseEntrance(time, start: 0);
            Opponent.PoseEntrance(time, start: 0.35);
            Plate.Pose(scale: time.Land(0.5, 0.9));
            // The word shrinks from three times its size to its own between 0.9 and 1.2. The
            // second share is subtracted to fade it out again over the last 0.3, from 2.5 to 2.8.
            Versus.Pose(scale: 3 - 2 * time.Arrive(0.9, 1.2), opacity: time.Share(0.9, 1.1) - time.Share(IntroLength - 0.3, IntroLength));
        }, (1.1, () => _sounds.Post("AUE_QUICKMATCH_INTRO_END")));
    }

    public void UpdateScore(Goals score) => (OwnScore.Text, OpponentScore.Text) = ($"{score.Own}", $"{score.Opponent}");

    public void ShowMinute(int minute) => (Time.IsVisible, TimeText.Text) = (true, $"{minute}'");

    public void ShowFullTime()
    {
        (Time.IsVisible, TimeText.Text) = (true, Terms.Get("MatchFeedMenu/SecondHalfEnd"));
        Own.Comment.IsVisible = Opponent.Comment.IsVisible = false;
    }

    /// <summary>Ends when the goal has been shown. False, and at once, when its scorer isn't known.</summary>
    public async Task<bool> SetGoalCard(EventData goal, string? comment, SeasonReel reel)
    {
        // Returns before anything on the board has changed, so the caller can show the goal in
        // another way.
        if (FindScorer(goal) is not { } card) return false;
        var (side, other, digits) = goal.IsHome ? (Own, Opponent, OwnScoreBox) : (Opponent, Own, OpponentScoreBox);
        // Read before the animation starts, because ShowScorer replaces the card at Turn while the
        // animation still needs to know whether there was an old one.
        var hadScorer = side.Scorer.Card != null;
        other.Comment.IsVisible = false;
        _sounds.Post(hadScorer ? "AUE_QUICKMATCH_SCORERCARD_TURN" : "AUE_QUICKMATCH_CRESTDISAPPEAR");
        await reel.Play(GoalLength, time =>
        {
            side.PoseGoal(time, Turn, hadScorer);
            digits.Pose(scale: 1 + 0.6 * time.Swing(0, 0.45));
        }, (Turn, ShowScorer));
        return true;

        void ShowScorer()
        {
            // Must come before the card is shown, which would otherwise happen with an empty
            // template.
            UseEditionWithoutTemplate(card);
            side.ShowScorer(card, comment);
            _sounds.Post("AUE_QUICKMATCH_SCORERCARD_IN");
            if (goal.IsHome) Particles.Celebrate(_sounds, card, new(side.Bounds.Center.X, Bounds.Height / 2));
        }
    }

    /// <summary>
    /// A home goal is the player's own. An empty id, a squad that isn't there or a footballer
    /// missing from it gives null.
    /// </summary>
    CardData? FindScorer(EventData goal) => string.IsNullOrEmpty(goal.Footballer1Id) ? null
        : goal.IsHome ? _player.GetFootballerSquad().Find(own => own.FootballerId == goal.Footballer1Id)?.CardData
        : _season.OpponentSquad?.Roster.Find(place => place.FootballerId == goal.Footballer1Id)?.FootballerData?.CardData;

    /// <summary>
    /// Written into the card itself, so the same card passes the first check next time and is
    /// logged once.
    /// </summary>
    static void UseEditionWithoutTemplate(CardData card)
    {
        if (!string.IsNullOrEmpty(card.Template)) return;
        EngineLog.Log($"Template is null or empty for player {card.CardName}, setting its template as its edition value {card.Edition}");
        card.Template = card.Edition;
    }
}
