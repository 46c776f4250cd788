using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>Which versus event is the player's just now, his side and his points in it, and its track.</summary>
public sealed class VersusEventService : IDisposable
{
    /// <summary>An event that is never offered.</summary>
    const string WithdrawnEvent = "b1c25fb4-495c-4777-bc9c-9c597267782a";

    readonly QueryManager _queries;
    readonly ClientGameStateService _clientState;
    readonly ContentCatalogue _catalogue;
    readonly DateTimeUtil _time;
    readonly ToastNotificationService _toasts;
    readonly Bus _bus;
    readonly Bag _subscriptions = new();

    VersusEventData? _activeEvent;

    /// <summary>Asked for again when all are over. The one that ends first stands first.</summary>
    List<VersusEventData>? _openEvents;

    /// <summary>New tokens may have reached a step of the track, or no answer has come.</summary>
    bool _isOutdated;

    public VersusEventService(QueryManager queries, ClientGameStateService clientState, ContentCatalogue catalogue, DateTimeUtil time, ToastNotificationService toasts, Bus bus)
    {
        (_queries, _clientState, _catalogue, _time, _toasts, _bus) = (queries, clientState, catalogue, time, toasts, bus);
        bus.Subscribe<RewardClaimedAnalyticEvent>(OnRewardClaimed).AddTo(_subscriptions);
        bus.Subscribe<RewardsPaidEvent>(paid => _isOutdated |= TokensIn(paid.Rewards) > 0).AddTo(_subscriptions);
        bus.Subscribe<LogOutEvent>(_ => Forget()).AddTo(_subscriptions);
    }

    /// <summary>None before the first refresh.</summary>
    public VersusEventConfig? Config { get; private set; }

    public UserRewardTrack? ActiveRewardTracks { get; private set; }

    /// <summary>The side that the player has joined, or asked for last.</summary>
    public TeamSide TeamSide { get; private set; }

    public int? PlayerLastSeenScore { get; private set; }

    public bool HasActiveEvent => _activeEvent != null;

    /// <summary>Also in an event that is over, until its prize is claimed.</summary>
    public bool IsTeamSelected => _activeEvent is { State: not VersusEventState.Default };

    public bool HasUnclaimedRewards => ActiveRewardTracks?.Tasks.Exists(task => task.Status == VersusTrack.Completed) == true;

    public VersusEventData? GetActiveEvent() => _activeEvent;

    public VersusEventData? GetPossibleEndedEvent() => _activeEvent?.State == VersusEventState.Ended ? _activeEvent : null;

    /// <summary>When the running event ends, or without one the next begins.</summary>
    public DateTime? NextEnd => _isOutdated ? Renewal.Overdue
        : _activeEvent == null ? _openEvents?.Where(open => open.EventId != WithdrawnEvent && open.EndTime > _time.GetServerTime()).Min(open => (DateTime?)open.StartTime)
        : _activeEvent.State == VersusEventState.Ended ? null : _activeEvent.EndTime;

    public VersusEventType GetActiveEventType() => _activeEvent?.Type ?? VersusEventType.None;

    public VersusEventConfig.ConfigPerEventType? GetActiveEventConfig() => _activeEvent == null ? null : Config?.GetConfigForEventType(_activeEvent.Type);

    /// <summary>Only while the event runs.</summary>
    public TeamSide GetActiveEventSelectedSide() => _activeEvent?.State == VersusEventState.Active ? _activeEvent.PlayerSide : TeamSide.None;

    /// <summary>-1 without a track.</summary>
    public int GetLevelForPointsContribution(int points) => ActiveRewardTracks is { } track ? VersusTrack.GetLevel(track.Tasks, points) : -1;

    /// <summary>What he has won since the last call; the first one tells 0.</summary>
    public int PlayerSeeHomePageForPointGained()
    {
        if (_activeEvent?.PlayerInfo?.PlayerPointsContributed is not { } points) return 0;
        var gained = points - (PlayerLastSeenScore ?? points);
        PlayerLastSeenScore = points;
        return gained;
    }

    public async Task GetLatest()
    {
        if (await LoadConfig() is not { } config) return;
        _isOutdated = false;
        var session = _queries.Session;
        var latest = await FindAgain() ?? await Find();
        if (session != _queries.Session) return;
        _isOutdated |= latest == null && _openEvents == null;
        if (latest?.EventId != _activeEvent?.EventId) (ActiveRewardTracks, PlayerLastSeenScore) = (null, null);
        _activeEvent = null;
        if (latest == null || !config.TryGetEventTypeForEventName(latest.EventName, out var type)) return;
        (_activeEvent, latest.Type, TeamSide) = (latest, type, latest.PlayerSide);
        await FetchRewardTrack();
    }

    /// <summary>False when he hasn't joined; he is told so. An earlier choice that the server has holds over this one.</summary>
    public async Task<bool> ChooseTeam(string teamId, TeamSide side)
    {
        TeamSide = side;
        var joining = _activeEvent;
        if (joining == null || (await _queries.Send(new UpdateVersusEventDueloXTeamsChosenQuery(teamId))).Data is not { } answer)
        {
            if (await HasJoinedAlready()) return true;
            TinyLog.Error("[DUELO] Versus Event team chosen failed");
            _toasts.ShowNotification(new(ToastNotificationType.Error, "DueloX/DueloErrorChooseSideFailed", Delay: 4));
            return false;
        }
        var points = await AutoClaimJoinReward(answer.JoinEventRewardBundleId);
        (_activeEvent, joining.State, joining.PlayerInfo) = (joining, VersusEventState.Active, new() { TeamId = teamId });
        foreach (var team in joining.VersusEventTeams)
            team.CurrentPoints = answer.Event?.VersusEventTeams?.Find(told => told.TeamId == team.TeamId)?.CurrentPoints ?? team.CurrentPoints;
        Contribute(joining, points);
        await FetchRewardTrack();
        return true;
    }

    /// <summary>The prize of the end is claimed: the event is done with.</summary>
    public void ClaimReward() => (_activeEvent, ActiveRewardTracks, PlayerLastSeenScore) = (null, null, null);

    /// <summary>The event's story is told once more.</summary>
    public Task ResetStoryCheat() => _clientState.UpdateClientGameState(state => state.DueloIdIntroPlayed = "");

    public void Dispose() => _subscriptions.Dispose();

    void Forget()
    {
        ClaimReward();
        (TeamSide, _openEvents) = (TeamSide.None, null);
    }

    async Task<VersusEventConfig?> LoadConfig()
    {
        if (_catalogue.Exists(nameof(VersusEventConfig))) return Config ??= await _catalogue.LoadAsync<VersusEventConfig>(nameof(VersusEventConfig));
        TinyLog.Error("VersusEventService - Unable to load VersusEventConfig");
        return null;
    }

    /// <summary>The present event as it stands now, if it still runs and the player has joined it.</summary>
    async Task<VersusEventData?> FindAgain()
    {
        if (_activeEvent is not { } known || !(known.EndTime > _time.GetServerTime())) return null;
        var joined = (await _queries.Send(new GetVersusEventDueloXPlayerActiveEventQuery(known.EventId))).Data?.PlayerEvent;
        return joined?.Event.EventId == known.EventId ? Take(joined.Event, VersusEventState.Active, joined.Player) : null;
    }

    /// <summary>Only the answer to his choice was lost, or he has chosen on another machine.</summary>
    async Task<bool> HasJoinedAlready()
    {
        var session = _queries.Session;
        if (await FindAgain() is not { } joined || session != _queries.Session) return false;
        (joined.Type, _activeEvent, TeamSide) = (GetActiveEventType(), joined, joined.PlayerSide);
        await FetchRewardTrack();
        return true;
    }

    /// <summary>A prize that waits comes first, however old it is; then the event in which he plays; then one that he can join.</summary>
    async Task<VersusEventData?> Find()
    {
        // without this list only a side that is known holds: a player who has one would be sent to choose it
        if ((await _queries.Send(new GetVersusEventDueloXPlayerEventsQuery())).Data?.FindAll(joined => !joined.Player.RewardsClaimed) is not { } own) return IsTeamSelected ? _activeEvent : null;
        if (own.Find(joined => joined.Event.EndTime <= _time.GetServerTime()) is { } ended) return Take(ended.Event, VersusEventState.Ended, ended.Player);
        if (own.Find(joined => joined.Event.IsRunning(_time.GetServerTime())) is { } running) return Take(running.Event, VersusEventState.Active, running.Player);
        if (_openEvents?.Exists(open => open.EndTime > _time.GetServerTime()) != true) _openEvents = (await _queries.Send(new GetVersusEventDueloXEventsQuery())).Data?.OrderBy(open => open.EndTime).ToList();
        return _openEvents?.Find(open => open.EventId != WithdrawnEvent && open.IsRunning(_time.GetServerTime())) is { } next ? Take(next, VersusEventState.Default, null) : null;
    }

    static VersusEventData Take(VersusEventData versus, VersusEventState state, VersusEventPlayer? player)
    {
        (versus.State, versus.PlayerInfo) = (state, player);
        return versus;
    }

    async Task FetchRewardTrack()
    {
        if (GetActiveEventConfig() is not { IsRewardTrackEnabled: true } edition) return;
        var tracks = (await _queries.Send(new GetUserRewardTracksQuery(RewardTrackType.DUELO_EVENT))).Data?.UserRewardTracks;
        if (GetActiveEventConfig() != edition) return;
        // the track of an event that is over may bear the name of a later one's
        ActiveRewardTracks = tracks == null || GetPossibleEndedEvent() != null ? null
            : tracks.Find(track => track.Name == edition.RewardTrackName && track.Status != "LOCKED") ?? ActiveRewardTracks;
        for (var i = (ActiveRewardTracks?.Tasks.Count ?? 0) - 1; i >= 0; i--)
        {
            if (ActiveRewardTracks!.Tasks[i].Rewards.Count > 0) continue;
            TinyLog.Error("[DUELO] Reward track item [{0}] doesn't have any rewards, removing it. -please fix-", i);
            ActiveRewardTracks.Tasks.RemoveAt(i);
        }
    }

    /// <summary>Without a popup. What fails here waits for him at home.</summary>
    async Task<int> AutoClaimJoinReward(string? bundleId) => string.IsNullOrEmpty(bundleId) ? 0 : TokensIn((await _queries.Send(new ClaimRewardQuery(bundleId))).Data ?? []);

    void OnRewardClaimed(RewardClaimedAnalyticEvent claim)
    {
        _isOutdated |= TokensIn(claim.Rewards) > 0;
        if (_activeEvent is { PlayerInfo: not null } versus && ActiveRewardTracks != null) Contribute(versus, TokensIn(claim.Rewards));
    }

    /// <summary>The player's tokens are his side's as well.</summary>
    void Contribute(VersusEventData versus, int tokens)
    {
        var (player, before) = (versus.PlayerInfo!, versus.PlayerInfo!.PlayerPointsContributed);
        player.PlayerPointsContributed += tokens;
        foreach (var team in versus.VersusEventTeams.Where(team => team.TeamId == player.TeamId)) team.CurrentPoints += tokens;
        PublishDueloLevelUpAnalyticEvent(before, player.PlayerPointsContributed);
    }

    static int TokensIn(IReadOnlyList<Bundle> rewards) => rewards.FirstOrDefault(reward => reward.Kind == RewardKinds.EventTokens)?.Value.Value ?? 0;

    void PublishDueloLevelUpAnalyticEvent(int oldPoints, int newPoints)
    {
        var level = GetLevelForPointsContribution(newPoints);
        if (GetActiveEventConfig() is not { } edition || level <= GetLevelForPointsContribution(oldPoints)) return;
        _bus.Publish(new DueloLevelUpAnalyticEvent(edition.AnalyticsSourceName, level));
    }
}
