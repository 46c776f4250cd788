/*
 * Checks that BarsService derives the top bar and the tab bar from the current game state. States
 * stands in for the state service and hands over a ReactiveProperty that the test holds itself, so
 * a state changes without any real transition.
 */
using R3;

namespace Velmora.Tests;

public class BarsServiceTests
{
    /// <summary>
    /// The two bars are chosen apart: QuickMatch has Home above and Leagues below. The values 0 and
    /// 999 give General for both.
    /// </summary>
    [Theory]
    [InlineData((EGameState)0, BarsState.General, BarsState.General)]
    [InlineData(EGameState.Login, BarsState.None, BarsState.None)]
    [InlineData(EGameState.MainMenu, BarsState.Home, BarsState.Home)]
    [InlineData(EGameState.ClubProgression, BarsState.ClubProgression, BarsState.None)]
    [InlineData(EGameState.Collection, BarsState.None, BarsState.Collection)]
    [InlineData(EGameState.Settings, BarsState.None, BarsState.None)]
    [InlineData(EGameState.HalfTime, BarsState.HalfTimeSubstitution, BarsState.None)]
    [InlineData(EGameState.QuickMatch, BarsState.Home, BarsState.Leagues)]
    [InlineData((EGameState)999, BarsState.General, BarsState.General)]
    public void Both_bars_follow_the_game_state(EGameState state, BarsState top, BarsState tab)
    {
        using var bars = new BarsService(new States { CurrentStateRp = new ReactiveProperty<EGameState>(state) });
        Assert.Equal((top, tab), (bars.TopBarState.Value, bars.TabBarState.Value));
    }

    [Fact]
    public void A_state_that_is_asked_for_again_leaves_the_bars_to_its_screens()
    {
        // The null comparer turns off the property's check for equal values, so setting Shop again
        // really notifies the service. With the default comparer nothing would be sent, and the
        // test would pass without proving anything.
        var current = new ReactiveProperty<EGameState>(EGameState.Shop, null);
        using var bars = new BarsService(new States { CurrentStateRp = current });
        bars.TabBarState.Value = BarsState.None;

        current.Value = EGameState.Shop;

        Assert.Equal(BarsState.None, bars.TabBarState.Value);
    }

    sealed class States : IGameStateService
    {
        public VelmoraGameState? CurrentState => null;
        public required ReadOnlyReactiveProperty<EGameState> CurrentStateRp { get; init; }
        /// <summary>
        /// Does nothing, since the service under test only listens to CurrentStateRp.
        /// </summary>
        public Task SetStateAsync(EGameState state, CancellationToken token = default) => Task.CompletedTask;
    }
}
