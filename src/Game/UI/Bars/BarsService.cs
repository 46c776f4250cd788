using Avalonia.Controls;
using R3;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>
/// How the top bar and the tab bar look at this moment. Their layouts follow the game state, already while it changes; everything else is written by
/// the screens that need it. A popup that takes over a bar remembers the values that it changes, and writes them back when it closes.
/// </summary>
public sealed class BarsService : IDisposable
{
    readonly IDisposable _subscription;

    public BarsService(IGameStateService states) => _subscription = states.CurrentStateRp.Subscribe(state =>
    {
        TopBarState.Value = GameStateToTopBarsState(state);
        TabBarState.Value = GameStateToTabBarsState(state);
    });

    public ReactiveProperty<BarsState> TopBarState { get; } = Tell(BarsState.None);

    public ReactiveProperty<bool> TopBarVisibility { get; } = Tell(true);

    /// <summary>Whether the top bar's buttons can be pressed.</summary>
    public ReactiveProperty<bool> TopBarInteractivity { get; } = Tell(true);

    /// <summary>Whether the top bar shows the versus event.</summary>
    public ReactiveProperty<bool> TopBarEventVisibility { get; } = Tell(false);

    public ReactiveProperty<TopBarWalletContentState> TopBarWalletContentState { get; } = Tell(default(TopBarWalletContentState));

    /// <summary>The top bar's place among the layers of the views.</summary>
    public ReactiveProperty<int> TopBarCanvasSortingOrder { get; } = Tell(ViewTable.GetLayerIndex(EViewLayer.TopBar));

    public ReactiveProperty<BarsState> TabBarState { get; } = Tell(BarsState.None);

    public ReactiveProperty<bool> TabBarVisibility { get; } = Tell(true);

    /// <summary>Whether the tabs can be pressed.</summary>
    public ReactiveProperty<bool> TabBarInteractivity { get; } = Tell(true);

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
        is EGameState.Login or EGameState.SignUp or EGameState.Welcome or EGameState.UserInfo
        or EGameState.TalentScout or EGameState.VersusEvent or EGameState.FriendsReferralReward or EGameState.Settings
        or EGameState.FirstHalf or EGameState.SecondHalf;

    /// <summary>A value that tells each write, also of what it holds already.</summary>
    static ReactiveProperty<T> Tell<T>(T value) => new(value, null);
}
