using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.PlayerStore;

/// <summary>The cards that the player owns.</summary>
public sealed partial class PlayerManager
{
    readonly SemaphoreSlim _reserveRefresh = new(1);

    int _footballerRefreshes;

    /// <summary>All owned cards, in the server's order.</summary>
    public IReadOnlyList<UserFootballer> UserFootballers => _data.Footballers;

    /// <summary>New cards are on their way: who needs them waits until this is over.</summary>
    public bool IsRefreshPlayerReserveInProgress => _reserveRefresh.CurrentCount == 0;

    public bool IsRefreshFootballerInSquadInProgress => _footballerRefreshes > 0;

    public UserFootballer? GetFootballerById(string footballerId) => _data.Footballers.Find(footballer => footballer.FootballerId == footballerId);

    public UserFootballer? GetFootballerByCardId(string cardId) => _data.Footballers.Find(footballer => footballer.CardData.UserCardId == cardId);

    public SquadRosterEntry? GetSquadRosterEntryFromFootballerId(string footballerId, string? squadId = null) =>
        GetPlayerSquad(squadId)?.Roster.Find(entry => entry.FootballerId == footballerId);

    public bool IsFootballerInSquad(string footballerId, string? squadId = null) =>
        _data.Squads.Exists(squad => squad.Id == (squadId ?? _data.ActiveSquadId) && Holds(squad, footballerId));

    public bool IsFootballerInAnySquad(string footballerId) => _data.Squads.Exists(squad => Holds(squad, footballerId));

    /// <summary>The owned cards but those that are left out.</summary>
    public List<UserFootballer> GetFootballerReserve(
        bool excludeInjured = false, bool excludeActiveSquad = false, bool excludePlacedInSet = false, bool excludeAnySquad = false) =>
    [
        .. _data.Footballers.Where(footballer =>
            !(excludeInjured && IsInjured(footballer))
            && !(excludeActiveSquad && IsFootballerInSquad(footballer.FootballerId))
            && !(excludeAnySquad && IsFootballerInAnySquad(footballer.FootballerId))
            && !(excludePlacedInSet && footballer.CardData.CollectionSetId != null)),
    ];

    /// <summary>The cards of a squad from front to back, the best of each lane first.</summary>
    public List<UserFootballer> GetFootballerSquad(bool excludeInjured = false, string? squadId = null)
    {
        var byName = StringComparer.Create(Terms.Culture, ignoreCase: false);
        return
        [
            .. _data.Footballers
                .Where(footballer => IsFootballerInSquad(footballer.FootballerId, squadId) && !(excludeInjured && IsInjured(footballer)))
                .OrderBy(footballer => GetLane(footballer.CardData.Player))
                .ThenByDescending(footballer => footballer.CardData.OverallRating)
                .ThenBy(footballer => footballer.CardData.Player.LastName, byName)
                .ThenBy(footballer => footballer.CardData.Player.FirstName, byName),
        ];
    }

    /// <summary>Injured, also when it happened in a match just now.</summary>
    public bool IsInjured(UserFootballer footballer) =>
        footballer.HasInjury(_time.GetServerTime()) || _data.InjuredInMatch.Contains(footballer.FootballerId);

    /// <summary>A match has injured the card; the server's own word comes with the next refresh.</summary>
    public void AddNewInjuredPlayer(UserFootballer footballer) => _data.InjuredInMatch.Add(footballer.FootballerId);

    public bool SquadContainsInjuredPlayer(string? squadId = null) =>
        Experiments.InjuryEnabled && GetPlayerSquad(squadId)?.Roster.Exists(entry => entry.FootballerData?.HasInjury(_time.GetServerTime()) == true) == true;

    public bool SquadContainsLowStaminaPlayer() => GetPlayerSquad()?.Roster.Exists(entry => entry.FootballerData?.IsLowStaminaThreshold == true) == true;

    /// <summary>Asks for all owned cards anew. Each caller gets his own answer, one after the other.</summary>
    public async Task RefreshPlayerReserve()
    {
        await _reserveRefresh.WaitAsync();
        try
        {
            var data = _data;
            if ((await _queryManager.Send(new GetFootballerReserveQuery())).Data is { } footballers)
            {
                data.SetFootballers(footballers);
                Detached.Run(() => _headshotLoader.RetrieveBytes(footballers));
            }
            else Detached.Run(() => AskAgain(data));
        }
        finally
        {
            _reserveRefresh.Release();
        }
        _bus.Publish(new PlayerReserveUpdatedEvent());
    }

    /// <summary>Asks for the cards of a squad anew.</summary>
    public async Task RefreshFootballerInSquad(string? squadId = null)
    {
        var data = _data;
        _footballerRefreshes++;
        try
        {
            if ((await _queryManager.Send(new GetFootballersQuery(squadId ?? data.ActiveSquadId))).Data is { } footballers) data.RenewFootballers(footballers);
        }
        finally
        {
            _footballerRefreshes--;
        }
    }

    /// <summary>
    /// Asks for one card anew. The owned card then tells it, and so does the copy at hand, which may be older than the last refresh of all cards.
    /// False when no answer came.
    /// </summary>
    public async Task<bool> RefreshFootballer(UserFootballer atHand)
    {
        var data = _data;
        if ((await _queryManager.Send(new GetFootballerQuery(atHand.FootballerId))).Data is not { } newer) return false;
        data.Footballers.Find(footballer => footballer.FootballerId == atHand.FootballerId)?.Renew(newer);
        atHand.Renew(newer);
        return true;
    }

    /// <summary>Heals a footballer for a currency or booster, which rests him too. True when the server has done it; the card then shows it at once.</summary>
    public async Task<bool> HealInjuryServer(string currency, string footballerId)
    {
        var data = _data;
        var answer = await _queryManager.Send(new HealInjuryQuery(currency, footballerId));
        if (answer.Data is not { IsSuccess: true })
        {
            TinyLog.Error("Heal Injury error : " + answer.Errors.FirstOrDefault()?.Text);
            return false;
        }
        data.InjuredInMatch.Remove(footballerId);
        if (data.Footballers.Find(footballer => footballer.FootballerId == footballerId) is { } healed)
        {
            healed.Statuses?.Injury = null;
            Rest(healed);
        }
        return true;
    }

    static void Rest(UserFootballer footballer) => (footballer.Stamina, footballer.StaminaUiColor) = (100, StaminaThreshold.High.GetEnumDescription());

    static bool Holds(UserSquad squad, string footballerId) => squad.Roster.Exists(entry => entry.FootballerId == footballerId);

    static EPitchLaneType GetLane(Player player) => Enum.TryParse<EPitchLaneType>(DataUtil.ToPositionAcronym(player.Position), out var lane) ? lane : EPitchLaneType.FWD;
}
