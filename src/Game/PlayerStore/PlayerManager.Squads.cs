using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.PlayerStore;

/// <summary>The player's squads. Without an id an operation means the active squad.</summary>
public sealed partial class PlayerManager
{
    static readonly TimeSpan TimeBetweenConditions = TimeSpan.FromMinutes(10);

    readonly SemaphoreSlim _squadSave = new(1);

    public IReadOnlyList<UserSquad> Squads => _data.Squads;

    /// <summary>How often the server has taken a squad.</summary>
    public int SquadSaves { get; private set; }

    /// <summary>The squad for play outside the leagues.</summary>
    public string DivisionSquadId => _data.DivisionSquadId;

    /// <summary>Written by the screens that lead to the squad.</summary>
    public ESquadEntryPoint LastSquadEntryPoint { get => _data.LastSquadEntryPoint; set => _data.LastSquadEntryPoint = value; }

    /// <summary>Set while the squad screen is the way to a division match.</summary>
    public DivisionDataContainer? DivisionDataContainer { get => _data.DivisionDataContainer; set => _data.DivisionDataContainer = value; }

    public IReadOnlyList<DiscoveredTrait> DiscoveredTraits => _data.DiscoveredTraits;

    /// <summary>The player's squads have these traits, some of them perhaps for the first time.</summary>
    public void DiscoverTraits(IEnumerable<Trait> traits) => _data.DiscoveredTraits.AddRange(
        traits.ExceptBy(DiscoveredTraits.Select(known => known.Id), trait => trait.Id).Select(trait => new DiscoveredTrait { Id = trait.Id, DiscoveredOn = _time.GetServerTime() }).ToList());

    /// <summary>Every tactical trait that there is, under its id.</summary>
    public IReadOnlyDictionary<int, TacticalTrait> TacticalTraitsCache => _data.TacticalTraits;

    public void SetActiveSquad(string squadId) => _data.ActiveSquadId = squadId;

    /// <summary>An unknown id gives the first squad.</summary>
    public UserSquad? GetPlayerSquad(string? squadId = null) =>
        _data.Squads.Find(squad => squad.Id == (squadId ?? _data.ActiveSquadId)) ?? _data.Squads.FirstOrDefault();

    public UserSquadById? GetOpponentSquad() => _data.OpponentSquad;

    public void CreateOpponentSquad(UserSquadById squad, List<UserFootballer> footballers)
    {
        PlayerData.AttachFootballers(squad, footballers);
        _data.OpponentSquad = squad;
        Detached.Run(() => _headshotLoader.RetrieveBytes(footballers));
    }

    /// <summary>A copy to try things out: the stored squad shares nothing with it but the cards.</summary>
    public UserSquad CopySquad(UserSquad squad)
    {
        var copy = BackendJson.Read<UserSquad>(BackendJson.Write(squad))!;
        PlayerData.AttachFootballers(copy, _data.Footballers);
        return copy;
    }

    /// <summary>Keeps all squads as they are, so that a match may change them.</summary>
    public void SavePlayerSquadCopy() => _data.SquadsBeforeMatch = BackendJson.Write(_data.Squads);

    public void RestorePlayerSquadFromCopy()
    {
        if (_data.SquadsBeforeMatch is { } kept) _data.SetSquads(BackendJson.Read<List<UserSquad>>(kept)!);
    }

    public void AddCardSquad(SquadRosterEntry entry, string? squadId = null) => GetPlayerSquad(squadId)?.Roster.Add(entry);

    public void DropCardSquad(string footballerId, string? squadId = null)
    {
        if (GetPlayerSquad(squadId)?.Roster is { } roster && roster.Find(entry => entry.FootballerId == footballerId) is { } entry) roster.Remove(entry);
    }

    /// <summary>Puts an edited squad in the place of the stored one.</summary>
    public void UpdateSquad(UserSquad squad) => _data.TryReplaceSquad(squad, isSaved: false);

    /// <summary>The roster as the server takes it: each card in the lane of its area.</summary>
    public static IReadOnlyList<SquadRosterEntry> GetSquadRosterEntries(UserSquad squad)
    {
        foreach (var entry in squad.Roster)
            if (Enum.TryParse<EPitchAreaType>(entry.PitchArea, out var area))
                entry.PositionalLane = DataUtil.ToPitchLaneFromArea(area).ToString();
        return [.. squad.Roster.Select(entry => entry.Copy())];
    }

    /// <summary>
    /// Saves a squad; saves never overtake each other. When one fails, the player is told and gets the squad back that the server holds.
    /// </summary>
    public async Task<bool> UpdateSquadServer(bool refreshFootballers, string? squadId = null)
    {
        var data = _data;
        if (GetPlayerSquad(squadId)?.Id is not { } id) return false;
        bool isSaved;
        await _squadSave.WaitAsync();
        try
        {
            if (data != _data) return false;
            isSaved = await SaveSquad(data, GetPlayerSquad(id)!);
            if (!isSaved && data == _data) await ReturnToSavedSquad(id);
        }
        finally
        {
            _squadSave.Release();
        }
        if (refreshFootballers && data == _data) await RefreshFootballerInSquad(id);
        return isSaved;
    }

    /// <summary>Ends when the saves that were begun have ended, and a failed one has been taken back.</summary>
    public async Task WaitForSquadSaves(CancellationToken token)
    {
        await _squadSave.WaitAsync(token);
        _squadSave.Release();
    }

    /// <summary>Asks how fresh the active squad is, what that costs it, and what a refill costs. All three change with its cards and with time.</summary>
    public async Task RefreshTeamStamina()
    {
        var data = _data;
        var fresh = (await _queryManager.Send(new GetSquadByIdQuery(data.ActiveSquadId))).Data;
        if (fresh == null || data != _data || data.Squads.Find(squad => squad.Id == fresh.Id) is not { } stored) return;
        if (HasElevenOf(fresh, stored)) TakeTeamStamina(stored, fresh);
    }

    /// <summary>Asks for one squad anew, and for its cards too if wanted.</summary>
    public async Task RefreshPlayerSquad(string? squadId = null, bool refreshFootballers = false)
    {
        var data = _data;
        var id = squadId ?? data.ActiveSquadId;
        var squad = await AskBetweenSaves(new GetSquadByIdQuery(id));
        if (squad?.Id != id || !data.TryReplaceSquad(squad)) return;
        if (refreshFootballers) await RefreshFootballerInSquad(id);
        if (data == _data) _bus.Publish(new PlayerSquadUpdatedEvent());
    }

    /// <summary>
    /// The active squad with the server's team values: asked for once after a sign-in, when it is flagged, and whenever forced.
    /// Screens may be changing it meanwhile, so it stays the same object, and values of another roster aren't taken.
    /// </summary>
    public async Task<UserSquad?> FetchAndCachePlayerSquad(bool force = false)
    {
        var data = _data;
        if (GetPlayerSquad() is not { } asked || !force && data.HasFetchedActiveSquad && !asked.NeedToBeRefreshed) return GetPlayerSquad();
        (data.HasFetchedActiveSquad, asked.NeedToBeRefreshed) = (true, false);
        var fresh = (await _queryManager.Send(new GetSquadByIdQuery(asked.Id))).Data;
        if (data != _data || GetPlayerSquad(asked.Id) is not { } stored) return GetPlayerSquad();
        if (fresh != null && LineUp(fresh).SetEquals(LineUp(stored))) TakeTeamValues(stored, fresh);
        else stored.NeedToBeRefreshed = true;
        return GetPlayerSquad();

        static HashSet<(string?, string)> LineUp(UserSquad squad) =>
            [.. squad.Roster.Where(entry => entry.PitchArea != nameof(EPitchAreaType.SUB)).Select(entry => (entry.FootballerId, entry.PitchArea))];
    }

    /// <summary>Asks for all squads anew, those of the leagues as well.</summary>
    public async Task RefreshAllSquadsAsync()
    {
        var data = _data;
        if (await AskBetweenSaves(new GetSquadQuery(includeLeagueSquads: true)) is { } squads) data.SetSquads(squads);
    }

    /// <summary>Asks which squad plays outside the leagues.</summary>
    public async Task RefreshDivisionSquadAsync()
    {
        var data = _data;
        if ((await _queryManager.Send(new GetSquadQuery(includeLeagueSquads: false))).Data is not { Count: > 0 } squads) return;
        var known = data.Squads.Find(stored => squads.Exists(squad => squad.Id == stored.Id));
        if (known == null) data.SetSquads(squads);
        data.DivisionSquadId = (known ?? squads[0]).Id;
    }

    /// <summary>The division's squad is the one that no league uses. When that doesn't tell it, the server does.</summary>
    public Task SetDivisionSquad(IEnumerable<string> leagueSquadIds)
    {
        if (_data.Squads.Select(squad => squad.Id).Except(leagueSquadIds).ToList() is not [var only]) return RefreshDivisionSquadAsync();
        _data.DivisionSquadId = only;
        return Task.CompletedTask;
    }

    /// <summary>Refills cards of a squad, or all of them when none is named. True when the server has done it; the cards then show it at once.</summary>
    public async Task<bool> RefillStaminaServer(UserSquad squad, string currency, IReadOnlyCollection<string>? footballerIds = null)
    {
        var data = _data;
        var answer = await _queryManager.Send(new RefillStaminaQuery(squad.Id, currency, footballerIds ?? []));
        if (answer.Data is not { IsSuccess: true })
        {
            TinyLog.Error("Refill Stamina error : " + answer.Errors.FirstOrDefault()?.Text);
            return false;
        }
        var refilled = footballerIds ?? [.. squad.Roster.Select(entry => entry.FootballerId).OfType<string>()];
        foreach (var footballer in data.Footballers.Where(footballer => refilled.Contains(footballer.FootballerId))) Rest(footballer);
        if (data == _data) Detached.Run(() => RefreshSquadStamina(squad.Id));
        return true;
    }

    /// <summary>Cards rest and heal as time passes. None while all are fit.</summary>
    public DateTime? NextConditionChange =>
        _data.Footballers.Exists(footballer => footballer.Stamina < 100 || footballer.Statuses?.Injury != null) ? _data.ConditionKnownAt + TimeBetweenConditions : null;

    /// <summary>Asks how the cards are by now, and the elevens that were tired. Who plays where stays.</summary>
    public async Task RefreshCondition()
    {
        var data = _data;
        data.ConditionKnownAt = _time.GetServerTime();
        var squads = data.Squads.FindAll(squad => squad.TeamStamina < 100 || squad.Roster.Exists(entry => entry.FootballerData?.Statuses?.Injury != null));
        if ((await _queryManager.Send(new GetFootballerReserveQuery())).Data is { } footballers) data.RenewFootballers(footballers);
        foreach (var squad in squads) await RefreshSquadStamina(squad.Id);
    }

    public SquadTeamStats GetSquadTeamStats(UserSquad? squad = null) => (squad ?? GetPlayerSquad()) is not { } shown ? new() : new()
    {
        TeamOvr = shown.TeamOvr,
        TeamAtk = shown.TeamAtk,
        TeamPre = shown.TeamPre,
        TeamPos = shown.TeamPos,
        TeamDef = shown.TeamDef,
        TeamStamina = shown.TeamStamina,
    };

    /// <summary>Takes over what the server makes of a roster. Its stamina stays.</summary>
    public void UpdateSquadTeamStats(SquadTeamStats stats, UserSquad? squad = null)
    {
        if ((squad ?? GetPlayerSquad()) is not { } changed) return;
        changed.TeamOvr = stats.TeamOvr;
        changed.TeamAtk = stats.TeamAtk;
        changed.TeamPre = stats.TeamPre;
        changed.TeamPos = stats.TeamPos;
        changed.TeamDef = stats.TeamDef;
    }

    public int GetPlayerTotalActiveTraitsCount() => GetPlayerSquad()?.Traits.ActiveTraits.Count ?? 0;

    /// <summary>Whoever shows one of the squads with such a card asks for it anew first.</summary>
    public void FlagPlayerSquadsToRefresh(params IReadOnlyCollection<string> footballerIds)
    {
        foreach (var squad in _data.Squads)
            squad.NeedToBeRefreshed |= squad.Roster.Exists(entry => entry.FootballerId != null && footballerIds.Contains(entry.FootballerId));
    }

    public void FlagAllPlayerSquadsToRefresh() => _data.Squads.ForEach(squad => squad.NeedToBeRefreshed = true);

    /// <summary>An answer that a save has overtaken would take back what the player has changed: the server is asked once more.</summary>
    async Task<T?> AskBetweenSaves<T>(BackendQuery<T> query) where T : class
    {
        while (true)
        {
            var saves = SquadSaves;
            var answer = (await _queryManager.Send(query)).Data;
            if (answer == null || _squadSave.CurrentCount > 0 && saves == SquadSaves) return answer;
            await WaitForSquadSaves(CancellationToken.None);
        }
    }

    async Task<bool> SaveSquad(PlayerData data, UserSquad squad)
    {
        var roster = GetSquadRosterEntries(squad);
        if (roster.Select(entry => entry.FootballerId).OfType<string>().CountBy(id => id).Any(card => card.Value > 1))
        {
            TinyLog.Error("UpdateSquadServer :: Squad contains duplicate players");
            return false;
        }
        var sent = BackendJson.Write(squad);
        var answer = await _queryManager.Send(new UpdateUserSquadQuery(squad.Id, squad.Name, roster));
        if (answer.Data != null) (data.SavedSquads[squad.Id], SquadSaves) = (sent, SquadSaves + 1);
        else TinyLog.Error("Squad save error : " + (answer.Errors.FirstOrDefault()?.Text ?? answer.Failure));
        return answer.Data != null;
    }

    /// <summary>First what the server was known to hold, since it may be gone; then its own word, since only the answer may have been lost.</summary>
    async Task ReturnToSavedSquad(string squadId)
    {
        _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
        _data.TryReplaceSquad(BackendJson.Read<UserSquad>(_data.SavedSquads[squadId])!);
        if ((await _queryManager.Send(new GetSquadByIdQuery(squadId))).Data is { } squad) _data.TryReplaceSquad(squad);
        _bus.Publish(new PlayerSquadUpdatedEvent());
    }

    /// <summary>A refill moves nobody: changes of half time, which the server's squad doesn't have, stay.</summary>
    public async Task RefreshSquadStamina(string squadId)
    {
        var data = _data;
        if ((await _queryManager.Send(new GetSquadByIdQuery(squadId))).Data is { } fresh && data.Squads.Find(squad => squad.Id == squadId) is { } stored)
        {
            // it measures the eleven that it knows
            if (!HasElevenOf(fresh, stored)) (fresh.TeamStamina, fresh.TeamStaminaEffects) = (stored.TeamStamina, stored.TeamStaminaEffects);
            (fresh.Roster, fresh.Traits) = (stored.Roster, stored.Traits);
            data.TryReplaceSquad(fresh, isSaved: false);
        }
        if (data == _data) await RefreshFootballerInSquad(squadId);
        if (data == _data) _bus.Publish(new RefillStaminaEvent());
    }

    static bool HasElevenOf(UserSquad fresh, UserSquad stored) =>
        fresh.Roster.Select(entry => entry.FootballerId).ToHashSet().IsSupersetOf(stored.Roster.Select(entry => entry.FootballerId));

    void TakeTeamValues(UserSquad stored, UserSquad fresh)
    {
        UpdateSquadTeamStats(GetSquadTeamStats(fresh), stored);
        stored.Traits = fresh.Traits;
        TakeTeamStamina(stored, fresh);
    }

    void TakeTeamStamina(UserSquad stored, UserSquad fresh)
    {
        (stored.TeamStamina, stored.TeamStaminaEffects, stored.StaminaRefillPrices) = (fresh.TeamStamina, fresh.TeamStaminaEffects, fresh.StaminaRefillPrices);
        _bus.Publish(new PlayerSquadUpdatedEvent());
    }
}
