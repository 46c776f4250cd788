using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Collection;

/// <summary>
/// The album and how far the player has filled it. The server decides; the copy here follows each change that the server has taken,
/// and then counts as dirty until the server's own numbers have come.
/// </summary>
public sealed partial class CollectionService
{
    public const string COLLECTION_LOC_TERM_PREFIX = "CollectionBoard_Season25/";

    readonly QueryManager _queries;
    readonly PlayerManager _player;
    readonly ContentCatalogue _catalogue;
    readonly ToastNotificationService _toasts;
    readonly Bus _bus;

    List<Map> _boards = [];
    Dictionary<int, Set> _sets = [];
    Dictionary<int, UserProgressionSet> _discoveredSets = [];
    Task _configFetch = Task.CompletedTask, _progressFetch = Task.CompletedTask;
    bool _hasConfig, _isDirty = true, _isProgressComing;
    int _signOuts;

    public CollectionService(QueryManager queries, PlayerManager player, ContentCatalogue catalogue, ToastNotificationService toasts, Bus bus)
    {
        (_queries, _player, _catalogue, _toasts, _bus) = (queries, player, catalogue, toasts, bus);
        bus.Subscribe<LogOutEvent>(_ => OnLogout());
        // who is signed out in the album asks for it once more on his way out
        bus.Subscribe<LoginEvent>(_ => OnLogout());
        bus.Subscribe<PlayerReserveUpdatedEvent>(_ => LookForUnknownSets());
    }

    public CollectionConfigAsset Config { get; private set; } = new();

    public bool IsCollectionEnabled => _player.Experiments.CollectionBoardEnabled;

    /// <summary>The album is known, and the progress is the server's.</summary>
    public bool Ready => _hasConfig && !_isDirty && !_isProgressComing;

    /// <summary>For developers: the server hears of no placement.</summary>
    public bool IsDebug { get; set; }

    /// <summary>For developers: the board shows every set as discovered.</summary>
    public bool IsDiscoveredCheat { get; private set; }

    public void ToggleBoardDiscovered() => IsDiscoveredCheat = !IsDiscoveredCheat;

    public async Task Initialize() => Config = await _catalogue.LoadAsync<CollectionConfigAsset>(CollectionConfigAsset.Key);

    /// <summary>Asks for all that isn't <see cref="Ready"/>.</summary>
    public Task Fetch() => Task.WhenAll(FetchCollectionConfig(), FetchCollectionUserProgression());

    /// <summary>Once for each sign-in, and again after a failure. A second caller waits for the same answer.</summary>
    public async Task FetchCollectionConfig()
    {
        while (!_configFetch.IsCompleted) await _configFetch;
        if (!_hasConfig) await (_configFetch = AskForConfig());
    }

    /// <summary>Asks only while the progress is dirty, after an answer that is on its way.</summary>
    /// <param name="updatePlayers">The owned cards are asked for too.</param>
    public async Task FetchCollectionUserProgression(bool force = false, bool updatePlayers = false)
    {
        _isDirty |= force;
        var signOuts = _signOuts;
        while (!_progressFetch.IsCompleted) await _progressFetch;
        if (_isDirty && signOuts == _signOuts) await (_progressFetch = AskForProgress(updatePlayers));
    }

    async Task AskForConfig()
    {
        var signOuts = _signOuts;
        var answer = await _queries.Send(new GetCollectionConfigQuery());
        if (signOuts != _signOuts) return;
        if (answer.Data is not { Maps: [_, ..] maps, Sets: { } sets })
        {
            TinyLog.Error("Maps or sets are null in Collection Config response");
            return;
        }
        _boards = maps.ConvertAll(map => map with { LocaKeyName = COLLECTION_LOC_TERM_PREFIX + map.LocaKeyName });
        _sets = sets.DistinctBy(set => set.Id).ToDictionary(set => set.Id, Complete);
        _hasConfig = true;
        _bus.Publish(new CollectionFetchedEvent());
    }

    Set Complete(Set set) => set with
    {
        LocaKeyName = COLLECTION_LOC_TERM_PREFIX + set.LocaKeyName,
        LocaKeyDescription = COLLECTION_LOC_TERM_PREFIX + set.LocaKeyDescription,
        CountryCode = set.Conditions.FindLast(condition => !string.IsNullOrEmpty(condition.CountryName))?.CountryCode,
        Conditions = [],
        IsActive = _boards.SelectMany(map => map.Tiles).LastOrDefault(tile => tile.SetId == set.Id) is { Status: not ETileStatus.COMING_SOON },
    };

    async Task AskForProgress(bool updatePlayers)
    {
        // what changes while the answer is on its way makes it dirty again
        (_isDirty, _isProgressComing) = (false, true);
        var signOuts = _signOuts;
        var answer = await _queries.Send(new GetCollectionUserProgressionQuery());
        _isProgressComing = false;
        if (signOuts != _signOuts) return;
        if (answer.Data is { } sets)
        {
            _discoveredSets = sets.DistinctBy(set => set.Id).ToDictionary(set => set.Id);
            _bus.Publish(new CollectionFetchedEvent());
        }
        else
        {
            _isDirty = true;
            TinyLog.Error("Sets are null in Collection User Progression response");
        }
        if (updatePlayers && answer.IsReached) await _player.RefreshPlayerReserve();
    }

    /// <summary>Not every new card is shown from a pack. One that fits a hidden set has uncovered it, which the next visit is to show.</summary>
    void LookForUnknownSets() => _isDirty |= !_isProgressComing && _player.UserFootballers
        .SelectMany(footballer => footballer.CardData.ApplicableCollectionSetIds).Any(id => _sets.ContainsKey(id) && !_discoveredSets.ContainsKey(id));

    void OnLogout()
    {
        _signOuts++;
        (_discoveredSets, _hasConfig, _isDirty) = ([], false, true);
    }
}
