using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Home;

/// <summary>A link has come while the talent scout is open.</summary>
public readonly record struct OpenWithDeeplinkEvent;

/// <summary>What home has to do with a link's value.</summary>
public enum DeepLinkAction
{
    Generic = 0,
    FriendsReferral = 1,
}

/// <summary>
/// Keeps the latest link until the player may leave his screen, then leads him to its page. A link is never logged: whoever has its value can take the gift.
/// </summary>
public sealed class DeepLinkService : IDisposable
{
    /// <summary>A link waits for their end: a pack and a video are not cut short, nor is a screen left half loaded.</summary>
    static readonly EViewKey[] Unbreakable = [EViewKey.RewardsView, EViewKey.RewardedVideo, EViewKey.InGameLoading];

    readonly AuthenticationManager _authentication;
    readonly IGameStateService _states;
    readonly IViewService _views;
    readonly DynamicFtueService _tutorial;
    readonly PlayerManager _player;
    readonly ClientGameStateService _clientState;
    readonly BarsService _bars;
    readonly Frames _frames;
    readonly Bus _bus;
    readonly CancellationTokenSource _end = new();
    readonly Bag _subscriptions = new();

    string _url = "";

    /// <summary>None once the player has been led there.</summary>
    LinkPage? _page;

    /// <summary>The server's copy is cleared without waiting, or not at all when its feature can't be reached: it is followed once in a run.</summary>
    (string Url, string Data) _lastParked;

    bool _hasEnteredPause, _isFocusAfterPause;

    public DeepLinkService(
        IncomingLinks incoming, AuthenticationManager authentication, IGameStateService states, IViewService views, DynamicFtueService tutorial,
        PlayerManager player, ClientGameStateService clientState, BarsService bars, Frames frames, Bus bus)
    {
        (_authentication, _states, _views, _tutorial, _player, _clientState) = (authentication, states, views, tutorial, player, clientState);
        (_bars, _frames, _bus) = (bars, frames, bus);
        bus.Subscribe<ApplicationPause>(pause => _hasEnteredPause |= pause.IsPaused).AddTo(_subscriptions);
        bus.Subscribe<ApplicationFocus>(OnApplicationFocus).AddTo(_subscriptions);
        incoming.Listen(link => ProcessDeepLink(link)).AddTo(_subscriptions);
    }

    /// <summary>A link waits, or its feature hasn't used it yet.</summary>
    public bool IsDeepLink { get; private set; }

    /// <summary>The link's value: a gift's id, an invitation's code.</summary>
    public string Data { get; private set; } = "";

    public DeepLinkAction DeepLinkAction { get; private set; }

    /// <summary>Where the latest link leads.</summary>
    public EGameState Target { get; private set; }

    /// <summary>Open popups that no link may interrupt.</summary>
    public int IgnoreDeepLinkCount { get; set; }

    /// <summary>The screens before home look for a link themselves, when they are done.</summary>
    bool HasArrived => State >= EGameState.MainMenu;

    EGameState State => _states.CurrentStateRp.CurrentValue;

    /// <param name="data">Holds over the value in the link.</param>
    /// <param name="forceProcess">Leads there at once, as otherwise only after a return from the background.</param>
    public void ProcessDeepLink(string url, string data = "", bool forceProcess = false)
    {
        var parts = url.Replace(DeeplinkConfig.Scheme, "").Split('/');
        (_url, Data, _page) = (url, data == "" && parts.Length > 1 ? parts[1] : data, LinkPage.Named(parts[0]));
        (IsDeepLink, Target, DeepLinkAction) = (true, _page.State, DeepLinkAction.Generic);
        EngineLog.Log($"ProcessDeepLink :: page: {_page.Name}");
        if (!forceProcess && !_isFocusAfterPause) return;
        if (State == EGameState.TalentScout && Target == State) _bus.Publish(new OpenWithDeeplinkEvent());
        _isFocusAfterPause = false;
        if (HasArrived) Detached.Run(Interrupt);
    }

    /// <summary>Goes where the waiting link leads. False when there is none, or it has to wait on.</summary>
    /// <param name="force">Also from under a popup.</param>
    public async Task<bool> CheckIfOpenWithLink(bool force)
    {
        if (!CanFollow(force) || _page is not { } page) return false;
        (_page, DeepLinkAction) = (null, page.Action);
        var change = _bus.PublishAsync(new GameStateChangeEvent(page.State));
        if (!page.IsUsedByFeature) DeeplinkUsed();
        await change;
        return true;
    }

    /// <summary>Follows the waiting link; without one that leads anywhere, goes to the state.</summary>
    public async Task GoToLinkOr(EGameState state, CancellationToken token = default)
    {
        if (!await CheckIfOpenWithLink(force: false)) await _states.SetStateAsync(state, token);
    }

    /// <summary>Parks a waiting link at the server until the tutorial is over.</summary>
    public void SaveCurrentDeeplink()
    {
        if (IsDeepLink) Park(_url, Data);
    }

    /// <summary>Takes up the link that was parked, unless a newer one is here.</summary>
    public async Task FetchParkedLink()
    {
        if (await _clientState.GetClientGameState() is not { DeeplinkUrl: { Length: > 0 } url } state) return;
        var parked = (url, Data: state.DeeplinkData ?? "");
        if (parked == _lastParked) return;
        _lastParked = parked;
        if (_page == null && url != _url) ProcessDeepLink(url, parked.Data);
    }

    public void DeeplinkUsed()
    {
        IsDeepLink = false;
        Park("", "");
    }

    public void Dispose()
    {
        _subscriptions.Dispose();
        _end.Cancel();
    }

    /// <summary>Follows a link that finds the player in the middle of something. What lies over his screen would cover the next one too.</summary>
    async Task Interrupt()
    {
        if (MustWait()) await _frames.UntilPatiently(() => !CanFollow(force: true) || !MustWait(), _end.Token);
        if (!CanFollow(force: false)) return;
        var clearing = _views.DestroySideViewsAsync();
        // screens expect the bars as home leaves them
        if (Target != State) _bars.TabBarVisibility.Value = _bars.TopBarVisibility.Value = true;
        await Task.WhenAll(clearing, CheckIfOpenWithLink(force: false));
    }

    bool MustWait() => IgnoreDeepLinkCount > 0 || Unbreakable.Any(_views.IsOpen);

    bool CanFollow(bool force) => IsDeepLink && _page != null && _authentication.IsLoggedIn && MayLeave(force);

    void Park(string url, string data) =>
        Detached.Run(() => _clientState.UpdateClientGameState(state => (state.DeeplinkUrl, state.DeeplinkData) = (url, data)));

    bool MayLeave(bool force) => _player.GetFtueCompletionStatus() && (force || IgnoreDeepLinkCount < 1) && State switch
    {
        EGameState.Squad => !_tutorial.IsActive,
        EGameState.QuickMatch => !_views.IsOpen(EViewKey.QuickMatchExperience),
        EGameState.PreMatch or EGameState.FirstHalf or EGameState.HalfTime or EGameState.MatchInteractions or EGameState.SecondHalf or EGameState.PostMatch => false,
        _ => true,
    };

    void OnApplicationFocus(ApplicationFocus focus)
    {
        if (!focus.IsFocused || !_hasEnteredPause) return;
        (_isFocusAfterPause, _hasEnteredPause) = (true, false);
        if (HasArrived) Detached.Run(Interrupt);
    }
}
