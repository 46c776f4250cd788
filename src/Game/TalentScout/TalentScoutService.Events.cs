using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.TalentScout;

/// <summary>The special event. When one begins or ends the deal is fetched anew, but never under the open screen.</summary>
public sealed partial class TalentScoutService
{
    const double SecondsBetweenQueries = 300;

    /// <summary>Seconds by which the server's clock may be behind what the game takes it for.</summary>
    const double Grace = 1;

    CancellationTokenSource? _talentScoutEventCheckCancellationTokenSource;
    bool _isScreenOpen;

    /// <summary>An event has become active, or has ceased to be.</summary>
    public event Action<TalentScoutEventInfo?>? OnEnventStatusChanged;

    public TalentScoutEventInfo? CurrentTalentScoutEvent { get; private set; }

    public void StartEventStatusCheck()
    {
        _isScreenOpen = false;
        Watch(CheckEventStatus);
    }

    public void StopEventStatusCheck()
    {
        _isScreenOpen = true;
        _talentScoutEventCheckCancellationTokenSource?.Cancel();
    }

    void Watch(Func<CancellationToken, Task> check)
    {
        _talentScoutEventCheckCancellationTokenSource?.Cancel();
        if (_isScreenOpen) return;
        var token = (_talentScoutEventCheckCancellationTokenSource = CancellationTokenSource.CreateLinkedTokenSource(_signOut.Token)).Token;
        Detached.Run(() => check(token));
    }

    void UpdateEventStatus(TalentScoutRecommendations answer)
    {
        var wasActive = CurrentTalentScoutEvent?.IsActive == true;
        CurrentTalentScoutEvent = TalentScoutEventInfo.Current(answer.Events, Now);
        if (wasActive != (CurrentTalentScoutEvent?.IsActive == true)) OnEnventStatusChanged?.Invoke(CurrentTalentScoutEvent);
        Watch(CheckEventStatus);
    }

    async Task CheckEventStatus(CancellationToken token)
    {
        if (CurrentTalentScoutEvent is not { } current) return;
        if (current.EndDateTime is not { } end || end < Now)
        {
            CurrentTalentScoutEvent = current with { IsActive = false };
            return;
        }
        await _frames.Delay(((current.IsActive ? end : current.StartDateTime) - Now).TotalSeconds + Grace, token);
        await UpdateRecommendationsForEvent(token);
    }

    async Task UpdateRecommendationsForEvent(CancellationToken token)
    {
        if (!IsInitialized) await InitializeAsync();
        else if (_lastRecommendationsQueryRequest + SecondsBetweenQueries - _frames.RealTime is not (> 0 and var tooSoon)) await LoadDeal(token);
        else
        {
            UpdateEventStatus(_lastRecommendationsQueryResponse);
            TinyLog.Warning("TalentScoutService::UpdateRecommendationsForEvent : Requesting recommendations too soon. Ignoring request.");
            // the old answer knows nothing of what has just begun
            Watch(async later =>
            {
                await _frames.DelayUnscaled(tooSoon, later);
                await LoadDeal(later);
            });
        }
    }
}
