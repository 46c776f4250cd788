/*
 * Runs the plain end of a season: the summary appears, the prestige track fills, and a newly
 * reached reward opens the league's rewards. The base's Init calls Present and then, on false,
 * waits for the leave button; on true it returns at once and leaves the ending of the season to a
 * later call.
 */
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Seasons;

/// <summary>The plain summary of a season. When its prestige reaches a reward, it leads there by itself.</summary>
public partial class EndOfSeasonPanel : EndOfSeasonPanelBase
{
    const double DelayAfterTrackIncrementationDone = 1;

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    public EndOfSeasonPanel()
    {
        InitializeComponent();
        Reputation.Button.Click += (_, _) => OpenLeagueRewardsView();
    }

    protected override async Task<bool> Present(SeasonData season, CancellationToken token)
    {
        _sounds.Post("AUE_UI_LEAGUES_ENDOFSEASON");
        Summary.Init(season);
        Prestige.IsVisible = RequiredPoints != null;
        Detached.Run(() => Appear(Summary, Prestige, Leave));
        // Without a required number of points the track isn't touched, and the season ends as one
        // without a reward.
        if (RequiredPoints is not { } required || !await IncrementRewardTrack(required, token))
        {
            PromptTutorial();
            return false;
        }
        // Sent before the check for leaving, so a reward counts even when the player goes during
        // the track.
        SendLeaguePrestigeReachedAnalyticEvent();
        if (IsLeaving) return false;
        OpenLeagueRewardsView();
        return true;
    }

    /// <summary>True when this season has reached the reward, and the player hasn't been to see it yet.</summary>
    async Task<bool> IncrementRewardTrack(int required, CancellationToken token)
    {
        var points = Leagues.GetCurrentLeaguePoints();
        Track.Init(StartingPoints, required);
        Detached.Run(() => Reputation.Init(
            StartingPoints, Leagues.GetCurrentActiveLeagueRewardRequiredPoint(), Leagues.GetCurrentActiveLeagueRewardMinThreshold(StartingPoints),
            _player.GetFtueCompletionStatus(), Leagues.CurrentLeague!.CountryCode, points - StartingPoints));
        Reputation.StartIncrement(points);
        await Track.FillTo(points, token);
        var end = _frames.GameTime + DelayAfterTrackIncrementationDone;
        // Leaving cuts the pause short.
        await _frames.Until(() => IsLeaving || _frames.GameTime >= end, token);
        // From 90 points to 110 with a reward at 100 this is true, unless the flag says that the
        // player has come back from the rewards.
        return HasReachedReward && !Leagues.RewardsExitEndOfSeason;
    }

    void OpenLeagueRewardsView() => Detached.Run(() => Reputation.OpenLeagueRewardsView(fromSeason: true));
}
