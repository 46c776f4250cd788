/*
 * Describes the screens that the benches visit, each with the view that proves it is there and the
 * call that opens it. Reach starts the opening and polls until the view shows uncovered; Leave
 * undoes it, either by destroying a view that lies over home or by going home. Of, League and Over
 * build the records for plain game states, for the two faces of the league state and for views
 * shown on top. A screen made by Over does not go home first, so it is to be reached from there.
 */
namespace Velmora.Tests;

/// <summary>A screen that one press opens, and what that press does.</summary>
sealed record Screen(string Name, EViewKey View, Func<Sitting, Task> Open)
{
    public static readonly Screen Home = Of("home", EViewKey.MainMenu, EGameState.MainMenu);

    /// <summary>
    /// Home is left out, because the benches come back to it between these and count it by
    /// themselves.
    /// </summary>
    public static readonly Screen[] All =
    [
        Of("squad", EViewKey.Squad, EGameState.Squad),
        Of("shop", EViewKey.Shop, EGameState.Shop),
        Of("album", EViewKey.Collection, EGameState.Collection),
        Of("cards", EViewKey.SquadCollection, EGameState.SquadCollection),
        League("leagues", EViewKey.LeagueSelection, skipsMap: false),
        League("league's squad", EViewKey.LeagueSquadBuilding, skipsMap: true),
        Of("scout", EViewKey.TalentScout, EGameState.TalentScout),
        Of("drills", EViewKey.DailyDrills, EGameState.DailyDrills),
        Of("club", EViewKey.ClubProgression, EGameState.ClubProgression),
        new("divisions", EViewKey.Division, player =>
        {
            // without a ladder the way leads over the squad
            player.Get<PlayerManager>().DivisionDataContainer = new() { DivisionDatas = [] };
            return player.Go(EGameState.Division);
        }),
        Of("other clubs", EViewKey.ExploreProfiles, EGameState.Explore),
        Of("friends", EViewKey.FriendsReferralReward, EGameState.FriendsReferralReward),
        Of("settings", EViewKey.Settings, EGameState.Settings),
        Over("card", EViewKey.CardInspector, player => new CardInspectorViewInfo(player.UserFootballers[0])),
        Over("training", EViewKey.Training, _ => new TrainingViewInfo()),
        Over("leaderboard", EViewKey.Leaderboard, _ => new LeaderboardInfo(ELeaderboardType.WEEKLY_LEAGUE_POINTS)),
        Over("profile", EViewKey.PlayerProfile, player => new PlayerProfileViewInfo(player.GetUserDetails()!.CoreId, CanEditProfile: true)),
    ];

    /// <summary>Home stays under it.</summary>
    public bool LiesOverHome { get; private init; }

    /// <summary>Ends when the screen is laid out and no cover lies over it.</summary>
    public async Task Reach(Sitting player)
    {
        // The opening is not awaited: what is shown decides when the screen has been reached. If
        // that takes more than 20 seconds, Until throws with the screen's name.
        Detached.Run(() => Open(player));
        await player.Until(() => player.Shows(View) && !player.Shows(EViewKey.InGameLoading), Name, everyMilliseconds: 1, seconds: 20);
        // Forces the layout now, so that a caller who times Reach has it included.
        player.Window.UpdateLayout();
    }

    public Task Leave(Sitting player) => LiesOverHome ? player.Get<IViewService>().DestroyViewAsync(View) : Home.Reach(player);

    static Screen Of(string name, EViewKey view, EGameState state) => new(name, view, player => player.Go(state));

    /// <summary>
    /// Both league screens enter the same state, so the flag must be set before Go. The info is
    /// cleared because PlaySeason leaves a redirect in it.
    /// </summary>
    static Screen League(string name, EViewKey view, bool skipsMap) => new(name, view, player =>
    {
        (player.Get<LeagueService>().SkipWorldMap, player.Get<LeagueService>().QuickMatchGameStateInfo) = (skipsMap, null);
        return player.Go(EGameState.QuickMatch);
    });

    /// <summary>
    /// The arguments are made at each opening and not when the list is built, so they come from the
    /// player of that moment.
    /// </summary>
    static Screen Over<T>(string name, EViewKey view, Func<PlayerManager, T> arguments) where T : class =>
        new(name, view, player => player.Get<IViewService>().ShowViewAsync(view, arguments(player.Get<PlayerManager>()))) { LiesOverHome = true };
}
