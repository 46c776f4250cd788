using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Squad;

/// <summary>The rules of the active squad, between the screens that change it and the store that holds it.</summary>
public sealed partial class SquadService : IDisposable
{
    public const int SquadSize = 11;
    public const int HALF_TIME_NBR_SUBS_ALLOWED = 5;

    readonly PlayerManager _player;
    readonly SquadStateController _state;
    readonly SquadPreviewController _previews;
    readonly IGameStateService _states;
    readonly LeagueService _leagues;
    readonly ContentCatalogue _catalogue;
    readonly Bus _bus;
    readonly IDisposable _subscription;
    readonly HashSet<string> _takenOff = [];
    Task<SquadPitchAreaTypeConfig>? _areas;
    List<SubPair> _subList = [];
    int _swapPreviews;

    public SquadService(
        PlayerManager player, SquadStateController state, QueryManager queries, IGameStateService states, LeagueService leagues, ContentCatalogue catalogue, Bus bus)
    {
        _player = player;
        _state = state;
        _previews = new(queries, states);
        _states = states;
        _leagues = leagues;
        _catalogue = catalogue;
        _bus = bus;
        _subscription = bus.Subscribe<LogOutEvent>(_ => _previews.Forget());
    }

    public bool IsTraitDrawerOpen { get; set; }

    public Task<SquadPitchAreaTypeConfig> GetPitchAreas() => _areas ??= _catalogue.LoadAsync<SquadPitchAreaTypeConfig>(nameof(SquadPitchAreaTypeConfig));

    public SquadPreviewController GetSquadPreviewController() => _previews;

    public void ClearSquadPreviewCache() => _previews.ClearCache();

    /// <param name="max">-1 for all.</param>
    public List<SquadRosterEntry> GetSquadRosterEntry(int max = -1) => [.. (_player.GetPlayerSquad()?.Roster ?? []).Take(max < 0 ? int.MaxValue : max)];

    /// <summary>Takes everybody off the pitch who is one too many.</summary>
    public void ValidateSquadIntegrity()
    {
        if (_player.GetPlayerSquad()?.Roster is not { Count: > SquadSize } roster) return;
        roster.RemoveRange(SquadSize, roster.Count - SquadSize);
        if (_state.AllowSaveChangeToSquad) Detached.Run(() => _player.UpdateSquadServer(refreshFootballers: true));
    }

    /// <summary>A visit of the squad screen begins: nobody has been substituted.</summary>
    public void EnterSquad()
    {
        _subList = [];
        _takenOff.Clear();
        _state.SquadSubFull = false;
    }

    /// <summary>A slot keeps one pair, from the card that first left it to the latest; it is none when that card comes back.</summary>
    public void AddSub(SubPair sub)
    {
        _takenOff.Add(sub.FootballerIdA);
        var index = _subList.FindIndex(made => made.SlotIndex == sub.SlotIndex);
        if (index < 0) _subList.Add(sub);
        else if (_subList[index].FootballerIdA == sub.FootballerIdB) _subList.RemoveAt(index);
        else _subList[index] = _subList[index] with { FootballerIdB = sub.FootballerIdB };
        _bus.Publish(new SquadSubbingCompletedEvent(_subList));
        if (_state.IsHalfGame && _subList.Count >= HALF_TIME_NBR_SUBS_ALLOWED) _state.SquadSubFull = true;
    }

    /// <summary>Cards were moved at half time: each substitution stays with the card that came in, in whichever slot it is now.</summary>
    public void MoveSubs(Func<string, int?> findSlot)
    {
        for (var index = 0; index < _subList.Count; index++)
            if (findSlot(_subList[index].FootballerIdB) is { } slot)
                _subList[index] = _subList[index] with { SlotIndex = slot };
    }

    public IReadOnlyList<SubPair> GetSubs() => _subList;

    /// <summary>Who left and who came, pair after pair.</summary>
    public List<string> GetSubsFlatListId() => [.. _subList.SelectMany(sub => new[] { sub.FootballerIdA, sub.FootballerIdB })];

    /// <summary>
    /// A card of the collection takes the place of one on the pitch. False when it didn't: the player has then been told, if the server was the reason.
    /// </summary>
    /// <param name="isSubstitution">False for a change during play, which is none of half time's although that context still stands.</param>
    public async Task<bool> SquadCollectionSwap(string squadDropFootballerId, string collectionAddFootballerId, int slotIndex, bool refreshSquad, bool isSubstitution = true)
    {
        if (_player.GetSquadRosterEntryFromFootballerId(squadDropFootballerId) is not { } leaving)
        {
            TinyLog.Error("An error occured, Pitch card not found ID " + squadDropFootballerId);
            return false;
        }
        var coming = leaving.Copy();
        coming.FootballerId = collectionAddFootballerId;
        coming.FootballerData = _player.GetFootballerById(collectionAddFootballerId);
        _player.AddCardSquad(coming);
        _player.DropCardSquad(squadDropFootballerId);
        if (_state.AllowSaveChangeToSquad) return await _player.UpdateSquadServer(refreshSquad);
        // what the change makes of the team is the squad screen's to ask
        if (_state.IsHalfGame && isSubstitution) AddSub(new(squadDropFootballerId, collectionAddFootballerId, slotIndex));
        return true;
    }

    /// <summary>The top bar shows what the swap would make of the team; without the two cards, the team as it is. Only the latest call counts.</summary>
    /// <returns>What the bar now shows of a swap, or none.</returns>
    public async Task<SquadTeamStats?> PreviewStatsUpdateFromInspectorSwap(UserSquad? userSquad, UserFootballer? footballerOld, UserFootballer? footballerNew)
    {
        var number = ++_swapPreviews;
        if ((userSquad ?? _player.GetPlayerSquad()) is not { } squad) return null;
        if (footballerOld == null || footballerNew == null)
        {
            _bus.Publish(new UpdateTopBarStats(_player.GetSquadTeamStats(squad), squad.Traits.ActiveTraits.Count));
            return null;
        }
        var tried = _player.CopySquad(squad);
        if (tried.Roster.Find(entry => entry.FootballerId == footballerOld.FootballerId) is { } place)
            (place.FootballerId, place.FootballerData) = (footballerNew.FootballerId, footballerNew);
        var preview = await _previews.FetchSquadPreview(tried, _player.DiscoveredTraits);
        if (number != _swapPreviews || preview.PreviewSquadTeamStats is not { } stats) return null;
        _bus.Publish(new UpdateTopBarStats(stats, preview.TraitChanges.ActiveTraits.Count, IsChange: true));
        return stats;
    }

    /// <param name="isOut">Tells who can't come on although his record knows of no injury.</param>
    public UserFootballer? TryGetQuickSwipeNextCardData(
        EPitchAreaType selectedPitchArea, UserFootballer currentFootballer, bool isFromCollection, Predicate<UserFootballer>? isOut = null)
    {
        var pool = isFromCollection ? _player.GetFootballerSquad(excludeInjured: true) : _player.GetFootballerReserve(excludeInjured: true, excludeActiveSquad: true);
        if (isOut != null) pool.RemoveAll(isOut);
        // whom the player has taken off at half time he doesn't want back at once
        if (!isFromCollection) pool.RemoveAll(other => _takenOff.Contains(other.FootballerId));
        return QuickSwipe.Propose(pool, selectedPitchArea, currentFootballer, isFromCollection);
    }

    public SquadTeamStats GetSquadTeamStats() => _player.GetSquadTeamStats();

    /// <summary>The average of the cards; a half goes to the even number.</summary>
    public int GetSquadStamina(string? squadId = null)
    {
        if (_player.GetPlayerSquad(squadId)?.Roster is not { Count: > 0 } roster) return 0;
        if (roster.TrueForAll(entry => entry.FootballerData != null)) return (int)MathF.Round(roster.Average(entry => entry.FootballerData!.Stamina));
        TinyLog.Error("GetSquadStamina :: a card of the squad is missing");
        return 0;
    }

    public int GetSquadOverall() => _player.GetPlayerSquad()?.TeamOvr ?? 0;

    public int GetOpponentSquadOverall() => _player.GetOpponentSquad()?.TeamOvr ?? 0;

    /// <summary>How many traits are active.</summary>
    public int GetTraits() => _player.GetPlayerTotalActiveTraitsCount();

    /// <summary>What each trait adds to the team's stats, under its id.</summary>
    public Dictionary<int, SquadTeamStats> GetTacticalTraitModifiedStats(IReadOnlyList<BoostedTrait>? boostedTraits = null) => _player.TacticalTraitsCache.ToDictionary(
        trait => trait.Key, trait => GetModifiedStats(trait.Value, boostedTraits?.FirstOrDefault(boost => boost.TraitId == trait.Key)?.EffetMultiplier ?? 1));

    public static SquadTeamStats GetModifiedStats(TacticalTrait trait, int multiplier)
    {
        return new()
        {
            TeamAtk = On(EFootballerStatType.ATT),
            TeamDef = On(EFootballerStatType.DEF),
            TeamPos = On(EFootballerStatType.POS),
            TeamPre = On(EFootballerStatType.PRE),
            TeamOvr = On(EFootballerStatType.OVR),
        };

        int On(EFootballerStatType stat) => multiplier * (int)(trait.Effects.FindLast(effect => FootballerCompare.GetEquivalentStat(effect.Mechanic) == stat)?.Value ?? 0);
    }

    public ERefillLocationType GetFillLocationType() => _states.CurrentStateRp.CurrentValue switch
    {
        EGameState.SquadCollection => ERefillLocationType.CardCollection,
        EGameState.Squad => ERefillLocationType.SquadDivision,
        EGameState.FirstHalf or EGameState.HalfTime or EGameState.SecondHalf => ERefillLocationType.MidMatchDivision,
        EGameState.QuickMatch => _leagues.IsActiveLeagueInMidSeason ? ERefillLocationType.MidMatchLeague : ERefillLocationType.SquadLeague,
        _ => ERefillLocationType.Unknowed,
    };

    public bool IsSquadMidGame() => GetFillLocationType() is ERefillLocationType.MidMatchDivision or ERefillLocationType.MidMatchLeague;

    public string GetSquadEntryPointName() =>
        _player.LastSquadEntryPoint == ESquadEntryPoint.LeagueMapRegion ? LastPlayedLeagueName : _player.LastSquadEntryPoint.ToString();

    string LastPlayedLeagueName => _leagues.Config.FindLeagueConfig(_leagues.LastPlayedLeague?.LeagueId ?? -1)?.Name ?? "";

    public void Dispose() => _subscription.Dispose();
}
