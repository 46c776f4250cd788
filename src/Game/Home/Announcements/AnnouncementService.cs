using Newtonsoft.Json;
using R3;
using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.GameStates;
using Velmora.Game.Shop;

namespace Velmora.Game.Home;

/// <summary>
/// What the operators announce while the game runs: notices of maintenance, and messages. The server is asked anew every half minute;
/// the states of the game ask for what concerns their screens.
/// </summary>
public sealed class AnnouncementService : IDisposable
{
    const double SecondsBetweenFetches = 30;

    /// <summary>A notice of maintenance goes before any message.</summary>
    static readonly string[] Keys = ["Maintenance", "Messaging"];

    readonly RemoteConfigService _remoteConfig;
    readonly ClientGameStateService _clientState;
    readonly AuthenticationManager _authentication;
    readonly IGameStateService _states;
    readonly IViewService _views;
    readonly ShopService _shop;
    readonly VersionGate _gate;
    readonly DeepLinkService _links;
    readonly DateTimeUtil _time;
    readonly Frames _frames;
    readonly Version _version;
    readonly Bag _subscriptions = new();
    readonly CancellationTokenSource _end = new();
    readonly Dictionary<string, DateTime> _seen = [];

    string[] _texts = [];
    List<PopupData> _popups = [];
    bool _hasReadSeen;
    bool _isPopupShown;

    /// <summary>What the player has been shown since he came to his screen: nothing is told twice there.</summary>
    readonly HashSet<string> _justRead = [];

    public AnnouncementService(
        RemoteConfigService remoteConfig, ClientGameStateService clientState, AuthenticationManager authentication, IGameStateService states,
        IViewService views, ShopService shop, VersionGate gate, DeepLinkService links, DateTimeUtil time, Frames frames, VersionInfo version, Bus bus)
    {
        _remoteConfig = remoteConfig;
        _clientState = clientState;
        _authentication = authentication;
        _states = states;
        _views = views;
        _shop = shop;
        _gate = gate;
        _links = links;
        _time = time;
        _frames = frames;
        _version = Version.Parse(version.Version);
        bus.Subscribe<LoginEvent>(_ =>
        {
            _seen.Clear();
            _hasReadSeen = false;
        }).AddTo(_subscriptions);
        // what was read on the way home counts as read there
        _subscriptions.Add(states.CurrentStateRp.Where(state => state is not (EGameState.MainMenu or EGameState.Welcome or EGameState.ServerMaintenance)).Subscribe(_ => _justRead.Clear()));
    }

    /// <summary>The server has told what it announces, or has had its time to do so.</summary>
    public bool IsInitialRemoteConfigFetched { get; private set; }

    public void Initialize() => Detached.Run(KeepUpToDate);

    /// <summary>
    /// Shows what is announced for a screen, one after the other, and ends when the player has closed it. A maintenance that he may not close
    /// takes the game away to <see cref="EGameState.ServerMaintenance"/>: the answer then comes at once.
    /// </summary>
    /// <param name="left">The player has left the screen: nothing new begins.</param>
    public async Task<PopupResult> ShowPopupIfNeeded(string context, bool maintenanceOnly, CancellationToken left = default)
    {
        if (_isPopupShown) return default;
        _isPopupShown = true;
        try
        {
            await ReadSeen();
            return await ShowPopups(context, maintenanceOnly, left);
        }
        finally
        {
            _isPopupShown = false;
        }
    }

    /// <summary>Shows what is announced for a screen before that opens. True when an announcement leads the player elsewhere.</summary>
    public async Task<bool> LeadElsewhere(string context, CancellationToken left = default)
    {
        var here = _states.CurrentStateRp.CurrentValue;
        var isCovered = _views.IsOpen(EViewKey.InGameLoading);
        var showing = ShowPopupIfNeeded(context, maintenanceOnly: false, left);
        // the loading view would lie over it
        var isUncovered = isCovered && !showing.IsCompleted;
        if (isUncovered) await _views.HideViewAsync(EViewKey.InGameLoading);
        var result = await showing;
        if (result.IsChangingGameState && result.NewGameState != here) return true;
        // the screen may still have to be fetched
        if (isUncovered && _states.CurrentStateRp.CurrentValue == here) await _views.ShowViewAsync(EViewKey.InGameLoading);
        return false;
    }

    public bool IsGlobalMaintenanceInProgress(string alternativeContext) => Choose(alternativeContext, maintenanceOnly: true) != null;

    public bool IsPopupDataActive(string uniqueId) => _popups.Exists(popup => popup.UniqueID == uniqueId && IsActive(popup));

    /// <summary>The announcement as the server tells it now.</summary>
    public PopupData? GetPopupData(string uniqueId) => _popups.Find(popup => popup.UniqueID == uniqueId);

    /// <summary>Remembers on every machine of the player that he has seen it.</summary>
    public void SavePopupId(string uniqueId)
    {
        var now = _frames.Clock.GetLocalNow().DateTime;
        _seen[uniqueId] = now;
        if (_authentication.IsLoggedIn) Detached.Run(() => _clientState.UpdateClientGameState(state => state.SetAnnouncementSeen(uniqueId, now)));
    }

    /// <summary>For developers: every announcement counts as unseen.</summary>
    public void ClearViewedPopups()
    {
        _seen.Clear();
        _justRead.Clear();
        Detached.Run(() => _clientState.UpdateClientGameState(state => state.Announcements = []));
    }

    /// <summary>The maintenance is over: the player goes on, unless he needs a newer version for that.</summary>
    public async Task LeaveMaintenance()
    {
        await _gate.Check();
        await _states.SetStateAsync(
            _gate.MustUpdate ? EGameState.ForceUpdate : _gate.IsPassed && _authentication.IsLoggedIn ? EGameState.MainMenu : EGameState.Welcome);
    }

    public void Dispose()
    {
        _subscriptions.Dispose();
        _end.Cancel();
    }

    async Task KeepUpToDate()
    {
        while (true)
        {
            await Fetch();
            await _frames.DelayUnscaled(SecondsBetweenFetches, _end.Token);
        }
    }

    async Task Fetch()
    {
        try
        {
            var texts = await Task.WhenAll(Keys.Select(_remoteConfig.FetchAsync));
            if (texts.SequenceEqual(_texts)) return;
            _texts = texts;
            _popups = [.. texts.Zip(Keys, Read).SelectMany(popups => popups)];
        }
        finally
        {
            IsInitialRemoteConfigFetched = true;
        }
    }

    static List<PopupData> Read(string text, string key)
    {
        try
        {
            if (BackendJson.Read<PopupDataRemoteConfig>(text) is { PopupData: { } popups }) return [.. popups.OfType<PopupData>()];
            TinyLog.Error("The server announces nothing under {0}", key);
        }
        catch (JsonException failure)
        {
            TinyLog.Error("What the server announces under {0} can't be read: {1}", key, failure.Message);
        }
        return [];
    }

    /// <summary>What can't be read counts as unseen, and is read again the next time.</summary>
    async Task ReadSeen()
    {
        if (_hasReadSeen || !_authentication.IsLoggedIn || await _clientState.GetClientGameState() is not { } state) return;
        foreach (var (id, time) in state.Announcements ?? []) _seen.TryAdd(id, time);
        _hasReadSeen = true;
    }

    async Task<PopupResult> ShowPopups(string context, bool maintenanceOnly, CancellationToken left)
    {
        var result = default(PopupResult);
        while (!left.IsCancellationRequested && Choose(context, maintenanceOnly) is { } popup)
        {
            if (await Show(popup, left) is not { } view) return result;
            if (popup.IsBlocking) return GoTo(EGameState.ServerMaintenance, EPopupType.Maintenance);
            result = new(popup.IsMaintenancePopup ? EPopupType.Maintenance : EPopupType.Message);
            if (view.FollowedLink is { } link) return Follow(link, result.PopupType);
        }
        return result;
    }

    /// <summary>Ends when the player has closed it, or at once when he may not. A link waits until the next one is there, too.</summary>
    async Task<InAppNotificationView?> Show(PopupData popup, CancellationToken left)
    {
        _justRead.Add(popup.UniqueID);
        _links.IgnoreDeepLinkCount++;
        try
        {
            var view = await _views.ShowViewAsync(EViewKey.MaintenanceFeatureMessagingPopup, popup) as InAppNotificationView;
            if (!popup.IsBlocking) await _views.UntilClosed(view, left);
            return view;
        }
        finally
        {
            _links.IgnoreDeepLinkCount--;
        }
    }

    /// <summary>Doesn't wait for the change: it may begin only when the present state has heard the result.</summary>
    PopupResult GoTo(EGameState state, EPopupType reason)
    {
        Detached.Run(() => _states.SetStateAsync(state));
        return new(reason, true, state);
    }

    PopupResult Follow(string link, EPopupType reason)
    {
        _links.ProcessDeepLink(link, forceProcess: true);
        return new(reason, _states.CurrentStateRp.CurrentValue == _links.Target, _links.Target);
    }

    PopupData? Choose(string context, bool maintenanceOnly)
    {
        var fitting = _popups.Where(popup => popup.Concerns(context) && IsActive(popup) && (popup.IsBlocking || !_justRead.Contains(popup.UniqueID))).ToList();
        return fitting.Find(popup => popup.IsMaintenancePopup) ?? (maintenanceOnly ? null : fitting.FirstOrDefault());
    }

    bool IsActive(PopupData popup) =>
        popup.IsCurrent(_time.GetServerTime(), _version)
        && (popup.IsBlocking || !(popup.OncePerDay ? HasBeenSeenToday(popup) : popup.AppearOnce && HasBeenSeen(popup)))
        && (string.IsNullOrEmpty(popup.CardPackMachineName) || IsOfferActive(popup.CardPackMachineName));

    bool IsOfferActive(string cardPackMachineName) => _shop.SpecialOffersPackShop.Any(offer => offer.PackContent.MachineName == cardPackMachineName);

    bool HasBeenSeen(PopupData popup) => _seen.ContainsKey(popup.UniqueID);

    /// <summary>The player's own day counts.</summary>
    bool HasBeenSeenToday(PopupData popup) =>
        _seen.TryGetValue(popup.UniqueID, out var time) && time.Date == _frames.Clock.GetLocalNow().Date;
}
