using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;
using static Velmora.Game.Backend.LeaderboardEventType;

namespace Velmora.Game.Social;

/// <summary>The partner event: which one the player is shown, his partner, and how he takes leave of a finished one.</summary>
public sealed partial class LeaderboardService
{
    public const int NoPoints = -1;

    /// <summary>In the place of the last joined event's id.</summary>
    const string NoEvent = " ";

    public LeaderboardActiveEvent? ActiveEvent { get; private set; }

    /// <summary>False while the event is being chosen. Of choices that overlap, the first to end sets it.</summary>
    public bool EventReady { get; private set; }

    /// <summary>The player has looked at this event, so its tile needs no dot.</summary>
    public bool IsLeaderboardEventOpened => ActiveEvent?.Event?.Id is { } shown && shown == OpenedEventId;

    public string? OpenedEventId { private get; set; }

    public int LastPointsInHomeScreen { get; set; } = NoPoints;

    public LeaderboardEventStatus LastStatusInHomeScreen { get; set; } = LeaderboardEventStatus.None;

    /// <summary>The end reward that the player has just got.</summary>
    public string? ClaimedBundleId { private get; set; }

    /// <summary>The event is over and owes the player nothing. No screen leads to the reward of a closed one.</summary>
    public bool CanResetActiveEvent =>
        ActiveEvent is { Status: LeaderboardEventStatus.COMPLETED, Leaderboard: { RewardsProcessed: true, RewardBundleId: var due } } && (string.IsNullOrEmpty(due) || due == ClaimedBundleId);

    /// <summary>Its time is up. The server may not have told its last word yet.</summary>
    public bool IsActiveEventOver => ActiveEvent is { Status: LeaderboardEventStatus.COMPLETED } || ActiveEvent?.Event?.EndTime <= _time.GetServerTime();

    /// <summary>When the event ends. Then its prize is asked for until it is there, as is an event that never came.</summary>
    public DateTime? NextEventEnd => ActiveEvent switch
    {
        null => EventReady && _player.Experiments.LeaderboardEventEnabled ? Renewal.Overdue : null,
        { Status: not LeaderboardEventStatus.COMPLETED } running => running.Event?.EndTime,
        var over => over.Leaderboard is { RewardsProcessed: false } ? Renewal.Overdue : null,
    };

    public int HoursLeft => ActiveEvent?.Event?.RemainingHours(_time.GetServerTime()) ?? -1;

    /// <summary>For the others the toast has told of the points already.</summary>
    public static bool ShouldPlayFeedbackInHomeScreen(LeaderboardEventType activity) => activity is not (PLACE_CARD_IN_COLLECTION or REDEEM_CARD_PACK or UPGRADE_CARD);

    /// <summary>An event whose reward waits goes before all others, also while a newer one runs.</summary>
    public async Task FetchActiveLeaderboardEvent(Task? pendingRewards = null)
    {
        if (!_player.Experiments.LeaderboardEventEnabled)
        {
            (ActiveEvent, EventReady) = (null, true);
            return;
        }
        EventReady = false;
        var (session, lost) = (_queries.Session, _queries.LostAnswers);
        if (pendingRewards != null) await pendingRewards;
        var rewarded = _rewards.GetUnclaimedLeaderboardEventRewards().FirstOrDefault();
        var chosen = rewarded == null ? null : await Ask(new FetchSpecificLeaderboardEventQuery(rewarded.SourceId));
        if (rewarded != null && chosen == null)
        {
            TinyLog.Error("LeaderboardService:FetchSpecificLeaderboardEvent: Invalid response");
            EventReady = true;
            return;
        }
        if (chosen == null || IsDone(chosen)) chosen = await FetchCorrectActiveEvent();
        if (session != _queries.Session) return;
        // the choice may have missed a better one, or the player has closed this one meanwhile
        if (lost == _queries.LostAnswers && !IsDone(chosen)) ActiveEvent = chosen;
        if (ActiveEvent is { Status: not LeaderboardEventStatus.ACTIVE, Event.Id: var joined }) Detached.Run(() => UpdateLastLeaderboardEventId(joined));
        EventReady = true;
    }

    /// <summary>Fetches the event, and tells who shows it.</summary>
    public async Task RefreshWidget()
    {
        await FetchActiveLeaderboardEvent();
        _bus.Publish(new UpdateWidget());
    }

    /// <summary>The name of the player with this code. None when it is nobody's, empty when the server doesn't tell.</summary>
    public async Task<string?> SearchForPlayerInvite(string inviteCode, string eventId)
    {
        var answer = await _queries.Send(new FetchPlayerFromInviteCodeQuery(inviteCode, eventId));
        if (answer is { IsReached: true, Errors: [] }) return answer.Data;
        TinyLog.Error("LeaderboardService:SearchForPlayerInvite: Invalid response");
        return "";
    }

    /// <summary>The caller fetches the event afterwards.</summary>
    public async Task<bool> AcceptPartnership(string inviteCode, string eventId)
    {
        var isAccepted = await Ask(new AcceptPartnershipQuery(inviteCode, eventId)) != null;
        if (isAccepted) _bus.Publish(new LeaderboardEventPartneredConfirmedAnalyticEvent(HoursLeft));
        else TinyLog.Error("LeaderboardService:AcceptPartnership: Invalid response");
        return isAccepted;
    }

    /// <summary>Closes the finished event for good on this machine, and goes on to the next.</summary>
    public async Task ResetActiveEvent()
    {
        if (ActiveEvent is not { Event: { } closed, Leaderboard: { } board }) return;
        LastPointsInHomeScreen = NoPoints;
        _preferences.Set(closed.Id, 1);
        // the assistant may suggest a partner again
        _preferences.Set($"{closed.ActivityType}", 0);
        _bus.Publish(new LeaderboardEventClaimedAnalyticEvent(closed.Name, board.UserPosition?.User?.Rank ?? 0, !string.IsNullOrEmpty(board.RewardBundleId), board.UserPosition?.Partner != null));
        // a home that opens meanwhile must wait for the next event
        (ActiveEvent, EventReady) = (null, false);
        await UpdateLastLeaderboardEventId(NoEvent);
        await FetchActiveLeaderboardEvent();
    }

    /// <summary>The one that he joined last, else the one that runs, else the one that ended last.</summary>
    async Task<LeaderboardActiveEvent?> FetchCorrectActiveEvent()
    {
        var joined = (await _clientState.GetClientGameState())?.LastEventIdJoined ?? NoEvent;
        if (await FetchSpecificLeaderboardEvent(joined) is { } own) return own;
        return await Ask(new FetchActiveLeaderboardEventQuery()) is { } running && !IsClosed(running.Event?.Id) ? running : await FetchLastLeaderboardEvent();
    }

    async Task<LeaderboardActiveEvent?> FetchLastLeaderboardEvent()
    {
        var ended = await Ask(new FetchLastLeaderboardEventQuery(_time.GetServerTime()));
        if (ended is [_, ..]) return await FetchSpecificLeaderboardEvent(ended.Where(one => one.EndTime != null).MaxBy(one => one.EndTime)?.Id ?? "");
        TinyLog.Error(ended == null ? "LeaderboardService:FetchLastLeaderboardEvent: Invalid response" : "LeaderboardService:FetchLastLeaderboardEvent: No events found");
        return null;
    }

    /// <summary>Only one in which the player has taken part, and that he hasn't closed.</summary>
    async Task<LeaderboardActiveEvent?> FetchSpecificLeaderboardEvent(string eventId) =>
        !IsClosed(eventId) && await Ask(new FetchSpecificLeaderboardEventQuery(eventId)) is { Leaderboard: not null } found ? found : null;

    Task UpdateLastLeaderboardEventId(string eventId) => _clientState.UpdateClientGameState(state => state.LastEventIdJoined = eventId);

    /// <summary>With a reward that waits, it may have been another player of this machine who closed it.</summary>
    bool IsDone(LeaderboardActiveEvent? chosen) => IsClosed(chosen?.Event?.Id) && string.IsNullOrEmpty(chosen?.Leaderboard?.RewardBundleId);

    bool IsClosed(string? eventId) => eventId != null && _preferences.GetInt(eventId) == 1;

    async Task<T?> Ask<T>(BackendRequest<T> request) where T : class => await _queries.Send(request) is { Errors: [] } answer ? answer.Data : null;

    void Cheer(LeaderboardEventType deed)
    {
        if (ActiveEvent?.Event?.ActivityType != deed || IsActiveEventOver) return;
        // a newcomer hasn't met the event yet
        if (_player.GetFtueCompletionStatus()) _toasts.ShowNotification(new(ToastNotificationType.LeaderboardEvent, Term: "", Delay: -1, Data: deed));
        Detached.Run(RefreshWidget);
    }
}
