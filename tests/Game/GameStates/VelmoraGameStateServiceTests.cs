/*
 * Checks what VelmoraGameStateService adds around a state change: the current and last state, the
 * started and completed messages on the bus, the error shown to the player, and the ticks. The
 * states come from a StateTree, whose hooks let a test look at the service in the middle of a
 * change or make it fail.
 */
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class VelmoraGameStateServiceTests
{
    readonly StateTree _tree = new();
    readonly Bus _bus = new();
    readonly FakeServer.ErrorList _errors = [];
    readonly VelmoraGameStateService _states;
    readonly List<string> _messages = [];

    public VelmoraGameStateServiceTests()
    {
        _states = new(_tree, ViewCalls.Create(), _errors, new(new(new HandClock())), _bus);
        _bus.Subscribe<LoadStateStartedEvent>(_ => _messages.Add("started"));
        _bus.Subscribe<LoadStateCompletedEvent>(_ => _messages.Add("completed"));
    }

    [AvaloniaFact]
    public async Task A_change_is_known_before_its_hooks_and_counts_when_it_has_ended()
    {
        _tree["load Menu"] = _ =>
        {
            // While the hooks run, the current state is already the new one, but the last state
            // still has its default value.
            Assert.Equal((EGameState.MainMenu, default), (_states.CurrentStateRp.CurrentValue, _states.LastGameState));
            Assert.Equal(["started"], _messages);
            return Task.CompletedTask;
        };

        await _bus.PublishAsync(new GameStateChangeEvent(EGameState.MainMenu));

        Assert.Equal(EGameState.MainMenu, _states.LastGameState);
        Assert.Equal(["started", "completed"], _messages);
    }

    [AvaloniaFact]
    public async Task A_failed_change_does_not_count_and_is_told_to_the_player_once()
    {
        // Gives LastGameState a value that the failed change must leave alone.
        await _states.SetStateAsync(EGameState.Login);
        // Nests the failure: entering Welcome asks for MainMenu, whose load throws.
        _tree["enter Welcome"] = token => _states.SetStateAsync(EGameState.MainMenu, token);
        _tree["load Menu"] = _ => throw new IOException("gone");

        await _states.SetStateAsync(EGameState.Welcome);

        Assert.Equal((EGameState.MainMenu, EGameState.Login), (_states.CurrentStateRp.CurrentValue, _states.LastGameState));
        // Login gives the first pair. Welcome and MainMenu both start, but neither completes.
        Assert.Equal(["started", "completed", "started", "started"], _messages);
        // Both nested calls are affected by the failure, yet only one error may appear.
        Assert.IsType<StateFailedError>(Assert.Single(_errors));
    }

    [AvaloniaFact]
    public async Task The_last_state_is_the_one_that_a_hook_led_on_to()
    {
        _tree["enter Welcome"] = token => _states.SetStateAsync(EGameState.Login, token);

        await _states.SetStateAsync(EGameState.Welcome);

        // The call for Welcome ends after the inner one for Login, but must not overwrite the last
        // state with its own target.
        Assert.Equal((_tree.Login, EGameState.Login), (_states.CurrentState, _states.LastGameState));
    }

    [AvaloniaFact]
    public async Task Every_tick_reaches_the_active_states_from_the_current_one_upwards()
    {
        await _states.SetStateAsync(EGameState.Shop);
        _tree.TakeLog();

        _states.Tick();

        Assert.Equal("update Shop, update Market, update Home, update Root", _tree.TakeLog());
    }
}
