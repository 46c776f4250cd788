/*
 * Sends errors through the real services, from a report or a failed connection check to the dialog
 * and the change of state after it. The constructor wires them in a container around fakes: a
 * server that answers HTTP, a state tree that logs its steps, and views that record their calls.
 * Tests report an error or switch the connection, press the dialog's button, and use Until to let
 * frames pass until the result is there. Time comes from a hand-driven clock, so waits of many
 * seconds cost almost none.
 */
using Autofac;
using Avalonia.Headless.XUnit;
using Avalonia.Threading;

namespace Velmora.Tests;

/// <summary>The way of an error from the server or the connection to the player, and on to another state.</summary>
public class ErrorDialogTests
{
    readonly HandClock _clock = new();
    readonly Frames _frames;
    readonly FakeServer _server = new();
    readonly StateTree _tree = new();
    readonly IViewService _views = ViewCalls.Create();
    readonly IContainer _scope;
    readonly NativeDialog _dialogs;
    readonly VelmoraGameStateService _states;
    readonly VelmoraApplicationErrorService _errors;

    public ErrorDialogTests()
    {
        _frames = new(_clock);
        var builder = new ContainerBuilder();
        builder.RegisterInstance(_frames);
        // The fake server is the client's message handler, so requests are answered inside the
        // process.
        builder.RegisterInstance(new HttpClient(_server));
        builder.RegisterInstance<TimeProvider>(_clock);
        builder.Service<BackEndEndpointConfig>();
        builder.Service<HttpService>();
        builder.RegisterInstance<IGameStateMap>(_tree);
        builder.RegisterInstance(_views);
        builder.Service<Bus>();
        builder.Service<NativeDialog>();
        builder.Service<VelmoraApplicationErrorService>().As<IApplicationErrorService>();
        builder.Service<InternetWatcherService>();
        builder.Service<NoInternetErrorHandler>();
        builder.Service<GenericQueryFailedHandler>();
        builder.Service<PerformanceMonitor>();
        builder.Service<VelmoraGameStateService>();
        _scope = builder.Build();
        _scope.Resolve<BackEndEndpointConfig>().Initialize(new BackEndEndpoint(BackEndEndpointType.Production, new("http://game.test")));
        _dialogs = _scope.Resolve<NativeDialog>();
        _states = _scope.Resolve<VelmoraGameStateService>();
        _errors = _scope.Resolve<VelmoraApplicationErrorService>();
        _errors.Initialize();
        // The connection is there from the start; tests that need it lost switch it off
        // themselves.
        SetConnection(true);
    }

    [AvaloniaFact]
    public async Task Each_failed_request_is_shown_and_then_leads_to_its_state()
    {
        await _states.SetStateAsync(EGameState.Shop);
        _errors.Report(new QueryFailedError("No cards today", EGameState.MainMenu));
        _errors.Report(new MatchmakingFailedError("No opponent", EGameState.Login));
        Assert.Equal("No cards today", _dialogs.Current.CurrentValue?.Message);
        // While the dialog is open the state stays as it was; the press below sets off the change.
        Assert.Equal(_tree.Shop, _states.CurrentState);

        _dialogs.Press(0);
        // The second error waits until the first has been dealt with completely, so by the time
        // its dialog appears the menu is already the current state.
        await Until(() => _dialogs.Current.CurrentValue?.Message == "No opponent");
        Assert.Equal(_tree.Menu, _states.CurrentState);
        Assert.Equal(["DestroySideViewsAsync"], ViewCalls.Of(_views));

        _dialogs.Press(0);
        await Until(() => _states.CurrentState == _tree.Login);
    }

    [AvaloniaFact]
    public async Task Requests_that_fail_together_are_told_once()
    {
        // Four reports lead to two dialogs: the repeated message is left out even where another
        // one stands in between.
        foreach (var message in (string[])["The server is busy", "The server is busy", "No cards today", "The server is busy"])
            _errors.Report(new QueryFailedError(message, EGameState.MainMenu));

        _dialogs.Press(0);
        await Until(() => _dialogs.Current.CurrentValue != null);
        Assert.Equal("No cards today", _dialogs.Current.CurrentValue!.Message);

        _dialogs.Press(0);
        await Until(() => _states.CurrentState == _tree.Menu);
        Assert.Null(_dialogs.Current.CurrentValue);
    }

    [AvaloniaFact]
    public async Task An_error_that_leads_to_the_current_state_only_clears_the_screen()
    {
        await _states.SetStateAsync(EGameState.MainMenu);
        // Empties the log, so that the steps into the menu don't count in the check below.
        _tree.TakeLog();
        var isDone = false;
        _scope.Resolve<Bus>().Subscribe<LoadStateCompletedEvent>(_ => isDone = true);

        _errors.Report(new QueryFailedError("", EGameState.MainMenu));
        _dialogs.Press(0);

        // The completed event comes even though no state is left or entered, and the wait depends
        // on it.
        await Until(() => isDone);
        Assert.Equal(["DestroySideViewsAsync"], ViewCalls.Of(_views));
        Assert.Equal("", _tree.TakeLog());
    }

    [AvaloniaFact]
    public async Task A_lost_connection_keeps_its_dialog_until_it_is_back_and_then_begins_anew()
    {
        // This entry ends only by cancellation, so the connection is lost while Welcome is still
        // being entered. The task is discarded because it wouldn't finish by itself.
        _tree["enter Welcome"] = token => Task.Delay(Timeout.Infinite, token);
        _ = _states.SetStateAsync(EGameState.Welcome);
        // Replaced after the call above: the first entry keeps hanging, and the one after the
        // restart can finish.
        _tree["enter Welcome"] = _ => Task.CompletedTask;
        _tree.TakeLog();
        _scope.Resolve<InternetWatcherService>().Initialize();

        SetConnection(false);
        await Until(() => _dialogs.Current.CurrentValue != null);
        var first = _dialogs.Current.CurrentValue;
        _errors.Report(new QueryFailedError("No cards today", EGameState.MainMenu));
        _dialogs.Press(0);
        // Pressing the button while the connection is still lost brings up another dialog, and the
        // empty log shows that no state has changed.
        await Until(() => _dialogs.Current.CurrentValue is { } next && next != first);
        Assert.Equal("", _tree.TakeLog());

        SetConnection(true);
        await Until(() => _scope.Resolve<InternetWatcherService>().IsInternetAvailable);
        // The connection's return doesn't close the dialog; the restart waits for the press.
        Assert.NotNull(_dialogs.Current.CurrentValue);
        _dialogs.Press(0);
        await Until(() => _states.LastGameState == EGameState.Welcome);
        Assert.Equal("exit Welcome, unload Welcome, load Welcome, enter Welcome", _tree.TakeLog());
        // The failed request reported meanwhile gets no dialog of its own, since the restart has
        // overtaken it.
        Assert.Null(_dialogs.Current.CurrentValue);
    }

    [AvaloniaFact]
    public async Task A_connection_that_comes_back_behind_another_dialog_is_not_mentioned()
    {
        var internet = _scope.Resolve<InternetWatcherService>();
        internet.Initialize();
        _errors.Report(new QueryFailedError("No cards today", EGameState.MainMenu));
        SetConnection(false);
        // Waits until the watcher has noticed the loss; restored sooner, the connection would
        // never have been lost in its eyes.
        await Until(() => !internet.IsInternetAvailable);
        SetConnection(true);
        await Until(() => internet.IsInternetAvailable);

        _dialogs.Press(0);

        // The failed request leads to its own state as usual, and no restart or connection dialog
        // follows.
        await Until(() => _states.CurrentState == _tree.Menu);
        Assert.Null(_dialogs.Current.CurrentValue);
    }

    [AvaloniaFact]
    public async Task Checks_come_faster_while_the_connection_is_lost()
    {
        _scope.Resolve<InternetWatcherService>().Initialize();
        SetConnection(false);

        // The second check comes at about 5 seconds and the fourth at about 7, so after the loss
        // they are one second apart. The small margins leave room for whole frames.
        await Until(() => _server.Requests.Count == 2);
        Assert.InRange(_frames.GameTime, 5, 5.1);
        await Until(() => _server.Requests.Count == 4);
        Assert.InRange(_frames.GameTime, 7, 7.2);
    }

    [AvaloniaFact]
    public async Task A_faked_disconnection_begins_anew_without_an_answer()
    {
        var internet = _scope.Resolve<InternetWatcherService>();
        internet.Initialize();

        // Toggled once and not switched back: the restart comes after about 10 seconds without a
        // press, and the connection then counts as available again.
        internet.ToggleFakeDisconnection();

        await Until(() => _states.LastGameState == EGameState.Welcome);
        Assert.InRange(_frames.GameTime, 10, 10.1);
        await Until(() => internet.IsInternetAvailable);
    }

    /// <summary>
    /// A lost connection is an exception from the request, not an error status. The answer is made
    /// anew for every check, so a switch holds from the next one on.
    /// </summary>
    void SetConnection(bool isThere) => _server.Answer("alive", () => isThere ? new() : throw new HttpRequestException("unreachable"));

    /// <summary>
    /// Turns up to 2000 frames of 1/60 second, about 33 seconds of game time, and fails if the
    /// condition still doesn't hold. It is tested before the first frame, so no time passes when it
    /// is already true.
    /// </summary>
    async Task Until(Func<bool> condition)
    {
        for (var frame = 0; frame < 2000 && !condition(); frame++)
        {
            // The clock goes first because the frame reads it. The dispatcher's jobs and the yield
            // then let continuations run before the condition is tested again.
            _clock.Turn(TimeSpan.FromSeconds(1.0 / 60));
            _frames.Step();
            Dispatcher.UIThread.RunJobs();
            await Task.Yield();
        }
        Assert.True(condition());
    }
}
