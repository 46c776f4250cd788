using Avalonia.Interactivity;
using Velmora.Game.Leagues;

namespace Velmora.Game.Seasons;

/// <summary>What both summaries of a season share: the prestige that it has won, and the way out.</summary>
public abstract class EndOfSeasonPanelBase : SeasonPanel, IDisposable
{
    [Inject] readonly Bus _bus = null!;

    TaskCompletionSource _leave = new();
    CancellationTokenSource? _showing;

    [field: Inject] protected LeagueService Leagues { get; private set; } = null!;
    [field: Inject] protected QuickMatchService Season { get; private set; } = null!;

    /// <summary>The league's points when the player came to the season's screen, or back to it from the league's rewards.</summary>
    protected int StartingPoints { get; private set; }

    /// <summary>For the reward that was next then; none in a league without rewards.</summary>
    protected int? RequiredPoints => Leagues.CurrentLeague?.LeagueRewards.ElementAtOrDefault(Leagues.GetNextLeagueRewardPrestigeRankIndex(StartingPoints))?.PointRequired;

    /// <summary>This season has reached it. At the end of the track the last one stays the next, and is reached no more.</summary>
    protected bool HasReachedReward => StartingPoints < RequiredPoints && Leagues.GetCurrentLeaguePoints() >= RequiredPoints;

    /// <summary>
    /// False when the player has left the season. True when the screen has made way for the league's rewards: it comes back with another call,
    /// so that only one of them ends the season.
    /// </summary>
    public async Task<bool> Init(SeasonData seasonSummary, int currentSessionLeagueStartingPoint)
    {
        _showing?.Cancel();
        var token = (_showing = new()).Token;
        (_leave, StartingPoints) = (new(), currentSessionLeagueStartingPoint);
        Season.ResetNewLeagueReward();
        try
        {
            if (await Present(seasonSummary, token)) return true;
            await _leave.Task.WaitAsync(token);
            Leagues.RewardsExitEndOfSeason = false;
            return false;
        }
        catch (OperationCanceledException) when (token.IsCancellationRequested)
        {
            return true;
        }
    }

    /// <summary>Called whenever the season's screen closes.</summary>
    public void Dispose() => _showing?.Cancel();

    protected bool IsLeaving => _leave.Task.IsCompleted;

    /// <summary>True when it has opened the league's rewards.</summary>
    protected abstract Task<bool> Present(SeasonData season, CancellationToken token);

    protected void OnLeaveSeasonClicked(object? sender, RoutedEventArgs press)
    {
        _leave.TrySetResult();
        Animator.Skip();
    }

    protected void PromptTutorial() => _bus.Publish(new SeasonEndFtuePromptEvent());

    protected void SendLeaguePrestigeReachedAnalyticEvent() => _bus.Publish(new LeaguePrestigeReachedAnalyticEvent(
        Leagues.CurrentLeague!.Name,
        Leagues.GetCurrentTierConfigForLeague(Leagues.SelectedLeagueId, isUnlocked: true)?.TierNumber ?? -1,
        Leagues.GetNextLeagueRewardPrestigeRankIndex(StartingPoints) + 1,
        Leagues.GetNextLeagueRewardAsStringForAnalytics(StartingPoints)));
}
