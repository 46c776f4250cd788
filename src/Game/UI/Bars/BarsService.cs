using Avalonia.Controls;
using R3;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>
/// How the top bar and the tab bar look at this moment. Their layouts follow the game state, already while it changes; everything else is written by
/// the screens that need it, and stays when somebody asks for the state that the game is in. A popup that takes over a bar borrows the values that it changes.
/// </summary>
public sealed class BarsService : IDisposable
{
    readonly IDisposable _subscription;

    public BarsService(IGameStateService states) => _subscription = states.CurrentStateRp.DistinctUntilChanged().Subscribe(state =>
    {
        TopBarState.Value = GameStateToTopBarsState(state);
        TabBarState.Value = GameStateToTabBarsState(state);
    });

    public Borrowable<BarsState> TopBarState { get; } = new(BarsState.None);

    public Borrowable<bool> TopBarVisibility { get; } = new(true);

    /// <summary>Whether the top bar's buttons can be pressed.</summary>
    public Borrowable<bool> TopBarInteractivity { get; } = new(true);

    /// <summary>Whether the top bar shows the versus event.</summary>
    public Borrowable<bool> TopBarEventVisibility { get; } = new(false);

    public Borrowable<TopBarWalletContentState> TopBarWalletContentState { get; } = new(default(TopBarWalletContentState));

    /// <summary>The top bar's place among the layers of the views.</summary>
    public Borrowable<int> TopBarCanvasSortingOrder { get; } = new(ViewTable.GetLayerIndex(EViewLayer.TopBar));

    public Borrowable<BarsState> TabBarState { get; } = new(BarsState.None);

    public Borrowable<bool> TabBarVisibility { get; } = new(true);

    /// <summary>Whether the tabs can be pressed.</summary>
    public Borrowable<bool> TabBarInteractivity { get; } = new(true);

    /// <summary>Where a revealed trait flies.</summary>
    public Control? TopBarTraitsButtonGO { get; set; }

    public static BarsState GameStateToTopBarsState(EGameState state) => state switch
    {
        EGameState.MainMenu or EGameState.QuickMatch => BarsState.Home,
        EGameState.ClubProgression => BarsState.ClubProgression,
        EGameState.DailyDrills => BarsState.DailyDrills,
        EGameState.Explore => BarsState.Explore,
        EGameState.Shop => BarsState.Shop,
        EGameState.Squad => BarsState.Squad,
        EGameState.Division => BarsState.Division,
        EGameState.PreMatch => BarsState.PreMatch,
        EGameState.HalfTime => BarsState.HalfTimeSubstitution,
        EGameState.PostMatch => BarsState.PostMatch,
        EGameState.Collection => BarsState.None,
        _ => IsWithoutBars(state) ? BarsState.None : BarsState.General,
    };

    public static BarsState GameStateToTabBarsState(EGameState state) => state switch
    {
        EGameState.MainMenu => BarsState.Home,
        EGameState.QuickMatch => BarsState.Leagues,
        EGameState.Explore => BarsState.Explore,
        EGameState.Shop => BarsState.Shop,
        EGameState.Squad => BarsState.Squad,
        EGameState.Division => BarsState.Division,
        EGameState.Collection => BarsState.Collection,
        EGameState.ClubProgression or EGameState.DailyDrills or EGameState.PreMatch or EGameState.HalfTime or EGameState.PostMatch => BarsState.None,
        _ => IsWithoutBars(state) ? BarsState.None : BarsState.General,
    };

    public void Dispose() => _subscription.Dispose();

    static bool IsWithoutBars(EGameState state) => state
        is EGameState.Login or EGameState.SignUp or EGameState.Welcome or EGameState.UserInfo or EGameState.ForceUpdate or EGameState.ServerMaintenance
        or EGameState.TalentScout or EGameState.VersusEvent or EGameState.FriendsReferralReward or EGameState.Settings
        or EGameState.FirstHalf or EGameState.SecondHalf;
}
