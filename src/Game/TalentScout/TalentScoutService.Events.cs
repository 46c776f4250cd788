using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.TalentScout;

/// <summary>What ends by itself: the deal, and the special event. The deal is fetched anew after both, and as an event begins; for the event's sake never under the open screen.</summary>
public sealed partial class TalentScoutService
{
    /// <summary>For the event's sake the server isn't asked more often.</summary>
    static readonly TimeSpan TimeBetweenQueries = TimeSpan.FromSeconds(300);

    bool _isScreenOpen;

    /// <summary>An event has become active, or has ceased to be.</summary>
    public event Action<TalentScoutEventInfo?>? OnEnventStatusChanged;

    public TalentScoutEventInfo? CurrentTalentScoutEvent { get; private set; }

    /// <summary>When the deal ends, or the event begins or ends. A scout who hasn't come is asked again.</summary>
    public DateTime? NextEnd => _isBusy || _session != _queries.Session || !_startUp.IsCompleted ? null : IsInitialized ? new[] { DropEndTime, NextEventChange }.Min() : Renewal.Overdue;

    DateTime? NextEventChange
    {
        get
        {
            if (_isScreenOpen || CurrentTalentScoutEvent is not { } current) return null;
            var (change, mayAsk) = (current.IsActive ? current.EndDateTime : current.StartDateTime, _fetchedAt + TimeBetweenQueries);
            return change < mayAsk ? mayAsk : change;
        }
    }

    public Task RenewDeal() => IsInitialized ? LoadDeal(_signOut.Token) : InitializeAsync();

    public void StartEventStatusCheck() => _isScreenOpen = false;

    public void StopEventStatusCheck() => _isScreenOpen = true;

    void UpdateEventStatus(TalentScoutRecommendations answer)
    {
        var wasActive = CurrentTalentScoutEvent?.IsActive == true;
        CurrentTalentScoutEvent = TalentScoutEventInfo.Current(answer.Events, Now);
        if (wasActive != (CurrentTalentScoutEvent?.IsActive == true)) OnEnventStatusChanged?.Invoke(CurrentTalentScoutEvent);
        // one without an end is over already
        if (CurrentTalentScoutEvent is { } current && !(current.EndDateTime >= Now)) CurrentTalentScoutEvent = current with { IsActive = false };
    }
}
