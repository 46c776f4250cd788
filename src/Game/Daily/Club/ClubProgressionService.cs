using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;

namespace Velmora.Game.Daily;

/// <summary>The club's supporters or its level have come anew from the server.</summary>
public readonly record struct NewClubSupportersEvent;

/// <summary>The club has reached a new level.</summary>
public readonly record struct ClubRankedUpAnalyticEvent(int NewRank);

/// <summary>The player has looked at his club's levels, and their screen has closed.</summary>
public readonly record struct OnCloseClubProgressionEvent(bool IsFromCloseButton);

/// <summary>
/// The level of the player's club: supporters lead from one level to the next, and most levels bring a reward. The server counts; here it is kept and compared.
/// </summary>
public sealed class ClubProgressionService
{
    readonly QueryManager _queries;
    readonly Bus _bus;

    /// <summary>What the player last knew of.</summary>
    UserClubProgression? _lastProgression;

    public ClubProgressionService(QueryManager queries, Bus bus)
    {
        _queries = queries;
        _bus = bus;
        bus.Subscribe<OnCloseClubProgressionEvent>(OnCloseClubProgression);
        bus.Subscribe<LogOutEvent>(_ => Forget());
    }

    /// <summary>The entry of a progression stands at its id.</summary>
    public IReadOnlyList<ClubLevel> ClubLevels { get; private set; } = [];

    public UserClubProgression? UserClubProgression { get; private set; }

    /// <summary>What the club is on its way to, unless it is at the top.</summary>
    public ClubLevel? NextLevel => UserClubProgression is { } now && !IsAtTopLevel ? ClubLevels[now.Id + 1] : null;

    /// <summary>The player has looked at his club since the last level.</summary>
    public bool HasSeenClubProgressionView { get; set; }

    /// <summary>The level that the screen shows when it next opens; -1 for the player's own.</summary>
    public int ScrollToLevel { get; set; } = -1;

    /// <summary>The last entry is a bonus: the level before it is the highest that a club has to reach.</summary>
    bool IsAtTopLevel => UserClubProgression?.Level >= ClubLevels.Count - 1;

    /// <summary>A new player's data has been loaded.</summary>
    public void Initialize(IReadOnlyList<ClubLevel> levels, UserClubProgression progression)
    {
        ClubLevels = levels;
        HasSeenClubProgressionView = false;
        _lastProgression = progression;
        SetProgression(progression);
    }

    public async Task FetchUserClubProgression()
    {
        var levels = ClubLevels;
        var answer = await _queries.Send(new GetUserClubProgressionQuery());
        // the answer may have come for a player who has left
        if (answer.Data is { } progression && levels == ClubLevels) SetProgression(progression);
    }

    /// <summary>The club has risen since the player last looked.</summary>
    public bool HasLevelUp() => !IsAtTopLevel && UserClubProgression?.Id > _lastProgression?.Id;

    /// <summary>How much of the way to the next level is done, from 0 to 1.</summary>
    public float GetCompletedCsRatioToLevelUp()
    {
        if (NextLevel is not { } next) return 1;
        var reached = ClubLevels[UserClubProgression!.Id].TotalNeededSupporters;
        return (UserClubProgression.SupportersCount - reached) / (float)(next.TotalNeededSupporters - reached);
    }

    public bool HasUnclaimedRewards(RewardsService rewards) =>
        ClubLevels.Any(level => level.TotalNeededSupporters <= UserClubProgression?.SupportersCount && !rewards.IsRewardClaimed(level));

    public bool ShouldShowNotificationClubProgression(RewardsService rewards) => !HasSeenClubProgressionView && HasUnclaimedRewards(rewards);

    public bool HasReached(int? level) => UserClubProgression?.Level >= level;

    /// <summary>Leads the player to this level, where its reward waits or will wait.</summary>
    public void OpenAt(int level)
    {
        ScrollToLevel = level;
        _bus.Publish(new GameStateChangeEvent(EGameState.ClubProgression));
    }

    void OnCloseClubProgression(OnCloseClubProgressionEvent closing)
    {
        _lastProgression = UserClubProgression;
        if (closing.IsFromCloseButton) _bus.Publish(new GameStateChangeEvent(EGameState.MainMenu));
    }

    void SetProgression(UserClubProgression progression)
    {
        if (progression.Id > UserClubProgression?.Id) HasSeenClubProgressionView = false;
        UserClubProgression = progression;
        _bus.Publish(new NewClubSupportersEvent());
    }

    void Forget()
    {
        ClubLevels = [];
        UserClubProgression = _lastProgression = null;
    }
}
