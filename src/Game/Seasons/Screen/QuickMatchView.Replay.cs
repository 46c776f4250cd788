/*
 * Shows one match of a season, first the introduction of the two clubs and then the goals.
 * Introduce has to run before Replay, since it clears _skipMatch, lights the scoreboard and
 * enables the area that takes presses. Replay then walks through the match's events, rolls the
 * clock to each goal and pads a short match to a minimum length. A press lands in OnTapToSkip,
 * which ends the running clips through the reel and sets flags for the steps after them, because a
 * skip doesn't touch a clip that begins later.
 */
using Avalonia;
using Velmora.Game.Backend;
using Velmora.Game.DevTools;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Seasons;

/// <summary>The two clubs, the match, goal by goal, and what a press does to it. The waits are in seconds, and don't follow the speed button.</summary>
public partial class QuickMatchView
{
    const double DelayAfterPreMatch = 3, FadeLength = 0.12;
    const double ShowScoreDuration = 0.25, DelayBetweenGoals = 0.25, DelayBeforeResult = 0.5, MinimumMatchDuration = 1.5;
    const double BallChance = 0.6, BallLength = 1.3, BallToGoalLength = 0.3;

    [Inject] readonly HeadshotLoader _headshots = null!;

    /// <summary>From a press until the next introduction: goals only count.</summary>
    bool _skipMatch;

    /// <summary>A press since the result began.</summary>
    bool _skipResult;

    /// <summary>
    /// Only grows, so a wait can tell a new press from an old one. The two flags can't do that, as
    /// they stay set after the first press.
    /// </summary>
    int _taps;
    bool _footballStartLeft = Random.Shared.Next(2) == 0;

    async Task ISeasonScreen.Introduce(Task counted)
    {
        CurrentState = State.PreMatch;
        (_bars.TopBarVisibility.Value, _bars.TopBarState.Value) = (true, BarsState.Squad);
        TopBar?.ForceStaminaButtonInteractivity(false);
        var (visit, opponent) = (_flow.Visit, _season.OpponentSquad);
        if (visit.IsLastMatch) AllowLeaving(false);
        var crest = _player.LoadClubCrestByURL(opponent?.SquadClubInfo?.CrestUrl ?? "");
        Detached.Run(() => _headshots.RetrieveBytes(OpponentScorers()));
        await WaitFor(Task.WhenAll(counted, crest));
        PrepareTutorialMatch();
        ShowFreeKickTarget();

        // The fade starts from the present opacity, so a scoreboard that is already hidden doesn't
        // flash up. The new names go in while it is dark, and PlayIntroduction sets it back to 1.
        var shown = Scoreboard.Opacity;
        await _reel.Play(FadeLength, time => Scoreboard.Opacity = shown * (1 - time / FadeLength)).WaitAsync(_token);
        var overall = TeamBoosts.Apply(_player.GetSquadTeamStats(), visit.Boost, visit.PlayerTactic?.TeamStatModifier).TeamOvr;
        Scoreboard.Own.ShowClub(_player.GetUserClub()?.Name ?? _player.GetPlayerSquad()?.Name, overall, _player.ClubCrest, visit.PlayerTactic);
        Scoreboard.Opponent.ShowClub(opponent?.SquadClubInfo?.Name, opponent?.TeamOvr, await crest, visit.OpponentTactic);
        await PlayIntroduction();
        // built while the match runs, so that the season's end needn't wait for it
        if (visit.IsLastMatch) _ = Summary;
        AllowLeaving(true);
    }

    async Task ISeasonScreen.Replay()
    {
        CurrentState = State.Match;
        await WaitForTutorialStory();
        var (events, tally) = (_season.GetMatchEvents(), new MatchTally());
        var lastGoal = events.LastOrDefault(moment => moment.Type == MatchEventType.Goal);
        foreach (var (place, moment) in events.Index())
        {
            // the guide speaks before each goal: a booking in between doesn't make her say it again
            if (place == 0 || events[place - 1].Type == MatchEventType.Goal) await ShowMatchDialog(tally.Score);
            // A paused flow holds the replay between two events; a goal that is already being
            // shown runs on.
            await Until(() => !_flow.IsPaused);
            if (moment == lastGoal && !_skipMatch) TryKickBall();
            if (moment.Type == MatchEventType.Goal) await ShowGoal(moment, tally);
        }
        TopBar?.ForceStaminaButtonInteractivity(false);
        // Each event counts for 0.5 seconds here, whatever its type. With one event, counted is
        // 0.5, the clock takes 1 second to reach full time, and a skippable second follows the
        // fixed half second. With three, counted is 1.5, the clock takes 0.5 and no further wait
        // is added.
        var counted = events.Count * (DelayBetweenGoals + ShowScoreDuration);
        var end = Course.RollTo(MatchCourse.FullTime, Math.Max(DelayBeforeResult, MinimumMatchDuration - counted), _reel);
        await _frames.Delay(DelayBeforeResult, _token);
        if (counted + DelayBeforeResult <= MinimumMatchDuration) await WaitForSkippableDuration(MinimumMatchDuration - counted);
        await end.WaitAsync(_token);
        if (IsGuided) await WaitForGuide();
    }

    /// <summary>
    /// Takes those of the opponent's squad who are the first footballer of some event, whatever its
    /// type. Without an opponent the list is empty.
    /// </summary>
    List<UserFootballer> OpponentScorers() =>
    [
        .. from place in _season.OpponentSquad?.Roster ?? []
           where _season.GetMatchEvents().Any(moment => moment.Footballer1Id == place.FootballerId)
           select place.FootballerData!,
    ];

    void ShowFreeKickTarget()
    {
        if (_flow.Visit is not { Drill: { } drill, PlayedMatches: > 1 }) return;
        Track.ShowFreeKick();
        // The target may have been reached in an earlier match, so it is shown as completed at
        // once.
        if (Track.CurrentProgress >= drill.TargetPoints) Track.CompleteFreeKick();
    }

    async Task PlayIntroduction()
    {
        // The backgrounds take turns: with five of them, match index 7 gets number 2. The array
        // mustn't be empty.
        Ground.Club = _visuals.Backgrounds[_season.CurrentSeasonData!.CurrentMatchIndex % _visuals.Backgrounds.Length];
        (Scoreboard.Opacity, SkipHint.IsVisible, SkipArea.IsEnabled) = (1, true, true);
        _skipMatch = LeaguesCheats.SpeedRunLeagueMatches;
        Detached.Run(() => Course.Begin(_reel));
        var (clip, end) = (Scoreboard.Introduce(_reel), _frames.GameTime + DelayAfterPreMatch);
        // The three seconds are game time, so double speed doesn't shorten them. The skip that
        // follows takes clips still running to their last picture, and the wait for the
        // scoreboard's clip can't hold up the kick-off.
        await Until(() => _skipMatch || _frames.GameTime >= end);
        _reel.Skip();
        await clip;
        _sounds.Post(_skipMatch ? "AUE_QUICKMATCH_INTRO_SKIP" : "AUE_QUICKMATCH_EVENT_KICKOFFWHISTLE");
    }

    async Task ShowGoal(EventData goal, MatchTally tally)
    {
        if (!_skipMatch) await Course.RollTo(goal.Time, BallToGoalLength, _reel).WaitAsync(_token);
        // The tally and the score are brought up to date even in a skipped match, so that the
        // final score is right. The flag is read again afterwards because a press may have come
        // while the clock was rolling.
        tally.Add(goal);
        Scoreboard.UpdateScore(tally.Score);
        if (_skipMatch) return;
        _sounds.Post(goal.IsHome ? "AUE_QUICKMATCH_SCORE_OWN" : "AUE_QUICKMATCH_SCORE_OPPONENT");
        _haptics.PlayHaptic(goal.IsHome ? "hap_quickMatch_score_own" : "hap_quickMatch_score_opponent");
        if (goal.IsHome) Cheer();
        Detached.Run(() => Course.ShowGoal(goal.IsHome, _reel));
        // the guide's words stand in the same place
        var comment = IsGuideSpeaking ? null : _config.GetCardPerformanceTerm(tally.Scorer, tally.IsComeback, Random.Shared);
        // When no card is shown for the goal, a short fixed wait keeps the new score on view
        // before the next event.
        if (!await Scoreboard.SetGoalCard(goal, comment, _reel).WaitAsync(_token)) await _frames.Delay(ShowScoreDuration, _token);
    }

    /// <summary>The stands light up in the league's colours.</summary>
    void Cheer()
    {
        var flares = Bursts.Sparks with { Colors = _visuals.CrowdGradient, Count = 40, Size = 52, Life = 1.4, Spread = 110 };
        foreach (var across in (double[])[0.08, 0.5, 0.92]) Crowd.Play(flares, new(Bounds.Width * across, Bounds.Height * (Ground.Horizon - 0.08)));
    }

    /// <summary>Now and then the league's ball bounces across the pitch, from the left and from the right in turns.</summary>
    void TryKickBall()
    {
        if (Random.Shared.NextDouble() >= BallChance) return;
        // The upper bound of Next is exclusive, so the ball bounces one to three times.
        var (direction, bounces) = (_footballStartLeft ? 1 : -1, Random.Shared.Next(1, 4));
        _footballStartLeft = !_footballStartLeft;
        Detached.Run(() => _reel.Play(BallLength, time =>
        {
            var way = time.Share(0, BallLength);
            Ball.IsVisible = way < 1;
            // With two bounces the ball crosses from -850 to 850, touches the ground (y = 200) at
            // the start, middle and end, and peaks at y = -100 in between. More bounces make lower
            // ones.
            Ball.Pose(x: direction * 1700 * (way - 0.5), y: 200 - 600.0 / bounces * Math.Abs(Math.Sin(Math.PI * bounces * way)), angle: direction * 900 * way);
        }));
    }

    Task WaitForSkippableDuration(double seconds)
    {
        // Only a press after this moment ends the wait, so a match that was skipped earlier still
        // gets its pause.
        var (taps, end) = (_taps, _frames.GameTime + seconds);
        return Until(() => _taps != taps || _frames.GameTime >= end || LeaguesCheats.SpeedRunLeagueMatches);
    }

    void OnTapToSkip(Point place)
    {
        SkipFeedback.Tap(place);
        _sounds.Post("AUE_MATCH_SKIPEVENT_QUICKMATCH");
        Hand.Show(false);
        // The event is sent for the first press on this screen, not once for each match.
        if (++_taps == 1) _bus.Publish(new LeagueTapToSkipAnalyticEvent(_season.CurrentSeasonData!.LeagueConfig.Name, _season.CurrentSeasonData.TierConfig.TierNumber));
        _skipMatch = _skipResult = true;
        Track.SkipIfCurrentlyWaiting();
        // The flags are set before the clips are ended, so that whatever resumes next already sees
        // them. Particles are cleared separately below.
        _reel.Skip();
        foreach (var layer in (ParticleLayer[])[Particles, Crowd, Scoreboard.Particles]) layer.Clear();
    }
}
