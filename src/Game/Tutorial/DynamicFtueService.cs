using Autofac;
using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Seasons;

namespace Velmora.Game.Tutorial;

/// <summary>Runs the script's triggers, several at once if it so happens, and holds what the game tells them of the player's way.</summary>
public sealed class DynamicFtueService(
    FtueAsset script, FtueMarkers markers, ILifetimeScope scope, IViewService views, ClientGameStateService clientState, PlayerManager player,
    CardUpgradeService upgrades, LeagueService leagues, Frames frames, Bus bus) : ITickableService, IDisposable
{
    const double FirstRetry = 1, LongestRetry = 30;

    readonly HashSet<SerializableGuid> _ftueComponentsCompleted = [];
    readonly Bag _subscriptions = new();

    /// <summary>From a sign-in to the next, or to the sign-out.</summary>
    CancellationTokenSource _session = new();

    int? _selectedLeagueId;
    bool _isInitialize, _isRetrying, _isMatchWaiting;

    /// <summary>A step runs: home greets the player with nothing else.</summary>
    public bool IsActive => Array.Exists(script.Triggers, trigger => trigger.IsStarted);

    /// <summary>Steps may begin. They can't after a sign-out, nor until it is known how far the player has come.</summary>
    public bool IsReady { get; private set; }

    /// <summary>In the default one the guide says nothing during a season.</summary>
    public EFtueVariant CurrentVariant { get; set; }

    public int LastCompletedSeason { get; set; }

    /// <summary>The season of the tutorial that is being played.</summary>
    public int CurrentSeason { get; private set; }

    /// <summary>The player is being asked for his consent.</summary>
    public bool WaitingForGdpr { get; private set; }

    /// <summary>The term of the line that the guide is to say next.</summary>
    public string? CurrentDynamicBrisaDialog { get; private set; }

    public ViewFtue.DialogAnchorType CurrentDynamicBrisaAnchor { get; private set; }

    /// <summary>With him the tutorial introduces the album.</summary>
    public UserFootballer? CollectionSetUserFootballer { get; private set; }

    /// <summary>In the squad of the league that was chosen last at home, or else in the active one.</summary>
    public bool CanAnyCardBeUpgraded => upgrades.CanAnyCardBeUpgraded(
        _selectedLeagueId is { } id && leagues.GetLeagueProgression(id) is { SquadId.Length: > 0 } league ? league.SquadId : null);

    /// <summary>Between two of the tutorial's seasons: one that the guide hasn't announced wouldn't count.</summary>
    public bool HoldsSeasonBack => !player.GetFtueCompletionStatus() && LastCompletedSeason > 0 && CurrentSeason <= LastCompletedSeason;

    public bool CanTriggerCardUpgradeFtue => player.GetUserDetails() is { FtueCardSkillsTutorialCompletedAt: null } && !IsActive && CanAnyCardBeUpgraded;

    public void Initialize()
    {
        bus.Subscribe<BlockInputEvent>(HandleBlockInput).AddTo(_subscriptions);
        bus.Subscribe<HomeLeagueSelectedEvent>(selected => _selectedLeagueId = selected.Element.LeagueConfig.Id).AddTo(_subscriptions);
        bus.Subscribe<UserDetailsReceivedEvent>(_ => OnSignIn()).AddTo(_subscriptions);
        bus.Subscribe<LoginTriggerEvent>(OnLoginTrigger).AddTo(_subscriptions);
        bus.Subscribe<LogOutEvent>(logOut => { if (logOut.IsReplaced) ForgetPlayer(); }).AddTo(_subscriptions);
        bus.Subscribe<GameStateChangeEvent>(OnGameStateChange).AddTo(_subscriptions);
        bus.Subscribe<FtueTargetLostEvent>(_ => AbandonSteps()).AddTo(_subscriptions);
        bus.Subscribe<FtueLeagueMatchStartedPromptEvent>(_ => _isMatchWaiting = true).AddTo(_subscriptions);
        bus.Subscribe<FtueLeagueMatchStoryEndedEvent>(_ => _isMatchWaiting = false).AddTo(_subscriptions);
        foreach (var trigger in script.Triggers) scope.Inject(trigger).Initialize(scope);
        ArmTriggers();
        _isInitialize = IsReady = true;
    }

    public void Tick()
    {
        if (!_isInitialize) return;
        foreach (var trigger in script.Triggers) trigger.Tick();
        // a story that was refused or broken off is over too
        if (_isMatchWaiting && !script.Triggers.Any(trigger => trigger is FtueLeagueMatchStartedTrigger { IsStarted: true })) bus.Publish(new FtueLeagueMatchStoryEndedEvent());
    }

    /// <summary>Learns from the server how far the player has come. Without an answer it ends too, and goes on asking.</summary>
    public async Task FetchLastSeasonFinished()
    {
        var session = _session.Token;
        if (!await TryFetchProgress(session) && !_isRetrying) Detached.Run(() => RetryFetch(session));
    }

    /// <summary>The present season counts at once, and the server is told until it has heard: else the player would have to play it again.</summary>
    public async Task FinishSeason()
    {
        var (session, season) = (_session.Token, Math.Max(1, CurrentSeason));
        LastCompletedSeason = Math.Max(LastCompletedSeason, season);
        while (!await clientState.UpdateClientGameState(state => state.FtueLastCompletedSeason = Math.Max(state.FtueLastCompletedSeason, season)))
            await frames.DelayUnscaled(LongestRetry, session);
    }

    public void SetCurrentSeason(int season) => CurrentSeason = season;

    public void FetchingGdprConsent(bool isFetching) => WaitingForGdpr = isFetching;

    public void SetCurrentDynamicBrisaDialog(string? term, ViewFtue.DialogAnchorType anchor = default) => (CurrentDynamicBrisaDialog, CurrentDynamicBrisaAnchor) = (term, anchor);

    /// <summary>A card that the player doesn't own changes nothing.</summary>
    public void SetCollectionSetUserFootballer(CardData? card) => CollectionSetUserFootballer = card == null
        ? null
        : player.UserFootballers.FirstOrDefault(owned => (owned.CardData.CardName, owned.CardData.Edition) == (card.CardName, card.Edition)) ?? CollectionSetUserFootballer;

    public void AddComponentCompleted(SerializableGuid guid) => _ftueComponentsCompleted.Add(guid);

    public bool IsComponentCompleted(SerializableGuid guid) =>
        _ftueComponentsCompleted.Contains(guid) || markers.IsPresent(guid) && Array.Exists(script.Triggers, trigger => trigger.Component.Guid == guid);

    /// <summary>Hand, dialog and blocker go with the overlay. Other steps that needed it are broken off in turn.</summary>
    public void OnStepBrokenOff() => Detached.Run(() => views.DestroyViewAsync(EViewKey.Ftue, isInstant: true));

    public void Dispose()
    {
        _subscriptions.Dispose();
        _session.Cancel();
    }

    void HandleBlockInput(BlockInputEvent block)
    {
        if (views.Ftue() is { } overlay) overlay.BlockInput(block.Value);
        else TinyLog.Warning("Cannot find view ftue open");
    }

    /// <summary>A step may itself have the player's data loaded again: it goes on.</summary>
    void OnSignIn()
    {
        CurrentVariant = player.Experiments.FtueV2Enabled ? EFtueVariant.A : EFtueVariant.Default;
        IsReady = false;
        ArmTriggers();
        Detached.Run(FetchLastSeasonFinished);
    }

    /// <summary>This tells of a sign-out before the sign-in screen can prompt a step.</summary>
    void OnLoginTrigger(LoginTriggerEvent message)
    {
        if (message.LoginTrigger == LoginTrigger.SettingLogout) ForgetPlayer();
    }

    void ForgetPlayer()
    {
        _session.Cancel();
        (_session, IsReady, _isRetrying) = (new(), false, false);
        markers.StopMirroring();
        AbandonSteps();
        _ftueComponentsCompleted.Clear();
        (LastCompletedSeason, CurrentSeason, CollectionSetUserFootballer, _selectedLeagueId) = (0, 0, null, null);
    }

    /// <summary>A failure takes the player away from whatever a step waits for. The screen where he lands prompts anew.</summary>
    void OnGameStateChange(GameStateChangeEvent change)
    {
        if (!change.AfterError && change.State != EGameState.Welcome) return;
        AbandonSteps();
        ArmTriggers();
    }

    public void AbandonSteps()
    {
        foreach (var trigger in script.Triggers) trigger.Abandon();
    }

    void ArmTriggers()
    {
        foreach (var trigger in script.Triggers.Where(trigger => !trigger.IsStarted)) trigger.Arm();
    }

    async Task<bool> TryFetchProgress(CancellationToken session)
    {
        var state = await clientState.GetClientGameState();
        if (session.IsCancellationRequested) return true;
        if (state == null) return false;
        (LastCompletedSeason, CurrentSeason) = (Math.Max(LastCompletedSeason, state.FtueLastCompletedSeason), state.FtueCurrentMatch);
        markers.Restore(state);
        return IsReady = true;
    }

    async Task RetryFetch(CancellationToken session)
    {
        _isRetrying = true;
        var pause = FirstRetry / 2;
        do await frames.DelayUnscaled(pause = Math.Min(pause * 2, LongestRetry), session);
        while (!await TryFetchProgress(session));
        _isRetrying = false;
    }
}
