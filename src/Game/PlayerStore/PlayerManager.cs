using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Daily;
using Velmora.Game.Framework;
using Velmora.Game.Social;
using Velmora.Game.UI;

namespace Velmora.Game.PlayerStore;

/// <summary>
/// Everything that the server says about the player who is signed in, loaded at the sign-in and then kept fresh piece by piece.
/// A request that fails leaves the old data. Screens ask here each time and keep no copies; a sign-out forgets all.
/// </summary>
public sealed partial class PlayerManager
{
    readonly QueryManager _queryManager;
    readonly CacheService _cacheService;
    readonly HeadshotLoader _headshotLoader;
    readonly DateTimeUtil _time;
    readonly PreferenceStore _preferences;
    readonly ToastNotificationService _toasts;
    readonly ClubProgressionService _clubProgression;
    readonly SocialService _social;
    readonly ClientGameStateService _clientState;
    readonly Frames _frames;
    readonly Bus _bus;

    PlayerData _data = new();
    CancellationTokenSource _signOut = new();

    public PlayerManager(
        QueryManager queryManager, ClientGameStateService clientState, CacheService cacheService, HeadshotLoader headshotLoader,
        DateTimeUtil time, PreferenceStore preferences, ToastNotificationService toasts, ClubProgressionService clubProgression, SocialService social,
        Frames frames, Bus bus)
    {
        _queryManager = queryManager;
        _clientState = clientState;
        _cacheService = cacheService;
        _headshotLoader = headshotLoader;
        _time = time;
        _preferences = preferences;
        _toasts = toasts;
        _clubProgression = clubProgression;
        _social = social;
        _frames = frames;
        _bus = bus;
        bus.Subscribe<LogOutEvent>(_ => Forget());
        bus.Subscribe<FootballersReceivedEvent>((_, _) => RefreshPlayerReserve());
    }

    /// <summary>The player's data is loaded.</summary>
    public bool IsInitialized
    {
        get;
        private set
        {
            field = value;
            _queryManager.StateAfterFailure = value ? EGameState.MainMenu : EGameState.Welcome;
        }
    }

    /// <summary>The tiers of the divisions, by rising points.</summary>
    public IReadOnlyList<DivisionTier> Tiers => _data.Tiers;

    /// <summary>The player can send his opponent small messages during a match.</summary>
    public bool IsPlayerInteractionsEnabled => _data.HasMatchInteractions;

    /// <summary>A match has given XP, and home hasn't shown it yet.</summary>
    public bool JustGainedXp { get => _data.Visit.JustGainedXp; set => _data.Visit.JustGainedXp = value; }

    /// <summary>Since his last change of tier the player has looked at the divisions.</summary>
    public bool HasSeenDivisionsView { get => _data.Visit.HasSeenDivisions; set => _data.Visit.HasSeenDivisions = value; }

    /// <summary>The player has reached a tier whose reward still waits.</summary>
    public bool HasUnclaimedDivisionRewards(Func<DivisionTier, bool> isClaimed) =>
        Tiers.Any(tier => tier.PointsRequired <= _data.GlobalRanking?.CurrentPoints && !isClaimed(tier));

    public bool ShouldShowRedDotNotificationDivisionsRewards(Func<DivisionTier, bool> isClaimed) => !HasSeenDivisionsView && HasUnclaimedDivisionRewards(isClaimed);

    public UserDetails? GetUserDetails() => _data.Details;

    public void SetUsername(string username)
    {
        if (_data.Details != null) _data.Details.Username = username;
    }

    public UserClub? GetUserClub() => _data.Club;

    public UserGlobalRanking? GetUserGlobalRanking() => _data.GlobalRanking;

    public async Task FetchDivisions()
    {
        var data = _data;
        if ((await _queryManager.Send(new GetDivisionsQuery())).Data is { } tiers) data.Tiers = tiers;
    }

    public async Task UpdateGlobalRanking()
    {
        var data = _data;
        if ((await _queryManager.Send(new GetUserGlobalRankingQuery())).Data is not { } ranking) return;
        if (data.GlobalRanking != null && data.GlobalRanking.TierId != ranking.TierId) HasSeenDivisionsView = false;
        data.GlobalRanking = ranking;
    }

    void Forget()
    {
        IsInitialized = false;
        _data = new();
        _signOut.Cancel();
        _signOut = new();
    }
}
