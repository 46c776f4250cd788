using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Squad;

/// <summary>Keeps the store, the server and the top bar in step with the pitch.</summary>
public partial class SquadBuildingView
{
    const double WAIT_TIME_PER_NEW_TRAITS = 4, WAIT_TIME_AFTER_NO_TRAITS = 3, WAIT_TIME_AFTER_WITH_TRAITS = 1;

    /// <summary>Whatever makes the answers on their way worthless counts it up.</summary>
    int _currentFetchSquadPreviewId = -1;

    int _runningSaves, _failedSaves;
    bool _hasUnsavedDrop;
    CancellationTokenSource? _changeEffect;

    /// <summary>A save is under way, or a drop waits for its own.</summary>
    public bool IsSavingChanges => _runningSaves > 0;

    /// <summary>Something over the pitch tells its own stats in the top bar.</summary>
    protected virtual bool IsTopBarTaken => IsDrawerPanelShown;

    SquadPreviewController Previews => _squad.GetSquadPreviewController();

    /// <summary>Saves, and then shows the cards as the server has them. After a failure that is the server's whole squad.</summary>
    protected virtual async Task UpdatePlayerInSquadData()
    {
        var closed = CloseCancellationToken;
        var isSaved = await SaveChanges();
        closed.ThrowIfCancellationRequested();
        if (isSaved)
        {
            Pitch.RefillCards();
            ShowConditions();
            return;
        }
        _failedSaves++;
        StopChangeEffect();
        await BuildContent();
    }

    /// <summary>A card of the collection takes a place on the pitch at once. It leaves again when the server doesn't take it.</summary>
    protected async Task SwapWithCollection(string leavingId, string comingId)
    {
        var closed = CloseCancellationToken;
        if (Pitch.Formation.FindSlot(leavingId) is not { } slot) return;
        StopChangeEffect();
        // a move that still waits for its save goes along
        Pitch.TakeOverStoredSquad();
        _currentFetchSquadPreviewId++;
        var isSaved = false;
        await Saving(async () =>
        {
            var swap = _squad.SquadCollectionSwap(leavingId, comingId, Pitch.Formation.GetPureIndexValue(slot), refreshSquad: true);
            await Pitch.LineUp();
            ShowSquad();
            isSaved = await swap;
            if (!isSaved) _failedSaves++;
        });
        closed.ThrowIfCancellationRequested();
        _squad.ClearSquadPreviewCache();
        await (isSaved ? ShowSwap(closed) : BuildContent());
    }

    /// <summary>The top bar shows what the change has made of the team, and the traits that came with it are shown off.</summary>
    protected virtual async Task FetchSquadPreview(UserSquad squad, bool isHover)
    {
        Animator.Set("TraitsHint", false);
        var before = GetCurrentStats();
        if (await UpdateUserSquadPreview(squad) is not { } result || _inspectorOpen) return;
        // the change counts from the squad before it, not from what the last effect or the stamina left in the bar
        _bus.Publish(before);
        _bus.Publish(new UpdateTopBarStats(result.PreviewSquadTeamStats!, result.TraitChanges.ActiveTraits.Count, IsChange: true));
        ShowTraitChanges(result.TraitChanges, isHover);
    }

    /// <summary>The server's stats and traits have been written into the squad.</summary>
    protected virtual void OnTeamValuesChanged() { }

    protected void RefreshTopBarStats() => Detached.Run(async () =>
    {
        // the opponent's squad came with its values, and the bar tells them elsewhere
        if (Pitch.UserSquad is not { } squad || !_state.IsHomeSquad) return;
        var number = _currentFetchSquadPreviewId + 1;
        var result = await UpdateUserSquadPreview(squad);
        await WaitForTopBar(CloseCancellationToken);
        if (number != _currentFetchSquadPreviewId || _inspectorOpen) return;
        ShowStaminaStatsEffect();
        // cards that came in through the inspector bring traits as well, and who looked at the next one at once hasn't seen them yet
        if (result?.TraitChanges is { } changes && !_state.IsPreGame && (changes.AddedTraits.Count + changes.RemovedTraits.Count > 0 || FindDiscovered(changes).Count > 0))
            ShowTraitChanges(changes, isHover: false);
    });

    protected UpdateTopBarStats GetCurrentStats() => new(_player.GetSquadTeamStats(Pitch.UserSquad), Pitch.UserSquad?.Traits.ActiveTraits.Count ?? 0);

    /// <summary>False when the server didn't take the squad.</summary>
    async Task<bool> SaveChanges()
    {
        if (_hasUnsavedDrop) Pitch.TakeOverStoredSquad();
        _hasUnsavedDrop = false;
        if (!IsFullSquad) return true;
        var isSaved = false;
        // when the screen closes, another squad may be the active one already
        await Saving(async () => isSaved = await _player.UpdateSquadServer(refreshFootballers: true, Pitch.UserSquad?.Id));
        _squad.ClearSquadPreviewCache();
        return isSaved;
    }

    async Task ShowSwap(CancellationToken closed)
    {
        await FetchSquadPreview(Pitch.UserSquad!, isHover: false);
        if (_player.Experiments.StaminaEnabled) await _player.RefreshTeamStamina();
        closed.ThrowIfCancellationRequested();
        Pitch.RefillCards();
        ShowSquad();
    }

    async Task Saving(Func<Task> work)
    {
        _runningSaves++;
        try
        {
            await work();
        }
        finally
        {
            _runningSaves--;
        }
    }

    Task WaitForSave() => IsSavingChanges ? _frames.Until(() => !IsSavingChanges, CloseCancellationToken) : Task.CompletedTask;

    /// <summary>Writes the server's values into the squad. None when they didn't come, or a newer question was asked meanwhile.</summary>
    async Task<PreviewSquadResult?> UpdateUserSquadPreview(UserSquad squad)
    {
        var number = ++_currentFetchSquadPreviewId;
        var result = await Previews.FetchSquadPreview(squad, _player.DiscoveredTraits);
        if (number != _currentFetchSquadPreviewId || result.PreviewSquadTeamStats is not { } stats || Pitch.UserSquad is not { } shown) return null;
        _player.UpdateSquadTeamStats(stats, shown);
        shown.Traits.ActiveTraits = result.TraitChanges.ActiveTraits;
        OnTeamValuesChanged();
        if (shown.TeamStamina == stats.TeamStamina) return result;
        shown.TeamStamina = stats.TeamStamina;
        _bus.Publish(new PlayerSquadUpdatedEvent());
        return result;
    }

    /// <summary>The active traits that still wait for their reveal.</summary>
    List<Trait> FindDiscovered(UpdateSquadTraitsEvent changes) =>
        changes.ActiveTraits.FindAll(trait => Previews.NewDiscoveredTraitsForShow.Exists(other => other.Id == trait.Id));

    /// <summary>A trait that was only tried keeps its reveal until it is really there.</summary>
    void ShowTraitChanges(UpdateSquadTraitsEvent changes, bool isHover)
    {
        var discovered = FindDiscovered(changes);
        StartChangeEffect(discovered.Count);
        TraitsHint.Setup(changes);
        Animator.Set("TraitsHint", true);
        if (isHover) return;
        TraitReveal.StartSequence(discovered, changes.ActiveTraits);
        Previews.NewDiscoveredTraitsForShow.RemoveAll(trait => discovered.Exists(other => other.Id == trait.Id));
        // half time's squad is never saved, so the server doesn't count its traits
        if (IsFullSquad) _player.DiscoverTraits(changes.ActiveTraits);
    }

    /// <summary>The top bar shows the team as it is, and beside it what tired legs take away.</summary>
    protected void ShowStaminaStatsEffect()
    {
        _bus.Publish(GetCurrentStats());
        var current = GetCurrentStats();
        var (stats, tired) = (current.Stats, Pitch.UserSquad?.TeamStaminaEffects ?? new());
        stats.TeamOvr += tired.Ovr;
        stats.TeamAtk += tired.Atk;
        stats.TeamPre += tired.Pre;
        stats.TeamPos += tired.Pos;
        stats.TeamDef += tired.Def;
        _bus.Publish(current with { IsChange = true, IsMainValueSwap = false });
    }

    Task WaitForTopBar(CancellationToken token) => IsTopBarTaken ? _frames.UntilPatiently(() => !IsTopBarTaken, token) : Task.CompletedTask;

    void StartChangeEffect(int newTraits)
    {
        StopChangeEffect();
        var token = (_changeEffect = new()).Token;
        Detached.Run(() => ShowChangesEffectCompleted(newTraits, token));
    }

    /// <summary>Leaves the change in the top bar for a while, and then the team as it is.</summary>
    async Task ShowChangesEffectCompleted(int newTraits, CancellationToken token)
    {
        await _frames.Delay(newTraits * WAIT_TIME_PER_NEW_TRAITS + (newTraits > 0 ? WAIT_TIME_AFTER_WITH_TRAITS : WAIT_TIME_AFTER_NO_TRAITS), token);
        Animator.Set("TraitsHint", false);
        await WaitForTopBar(token);
        if (IsStaminaOverlayOpen || _inspectorOpen) return;
        ShowStaminaStatsEffect();
    }

    void StopChangeEffect()
    {
        _changeEffect?.Cancel();
        Animator.Set("TraitsHint", false);
    }
}
