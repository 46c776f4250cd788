/*
 * Pins down the order in which HierarchicalGameStateRouter runs the load, enter, exit and unload
 * hooks of a StateTree, and when the task of a request ends. A typical test replaces a hook, often
 * with one that stays open through Wait, makes overlapping requests and compares the log. TakeLog
 * also empties the log, so a call whose result is dropped cuts off the preparation. Soon guards
 * the awaits that could otherwise hang. The last test replaces chosen cases with random mixtures.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Threading;
using CsCheck;

namespace Velmora.Tests;

public class HierarchicalGameStateRouterTests
{
    readonly StateTree _tree = new();
    readonly HierarchicalGameStateRouter _router = new();

    [AvaloniaFact]
    public async Task It_leaves_what_the_target_does_not_share_and_enters_the_rest()
    {
        await _router.SetStateAsync(_tree.Menu);
        Assert.Equal("load Root, enter Root, load Home, enter Home, load Menu, enter Menu", _tree.TakeLog());

        // Home is above both Menu and Shop, so it and Root stay untouched. Leaving goes from the
        // leaf upwards, entering from the top down, and a state is entered before its child is
        // loaded.
        await _router.SetStateAsync(_tree.Shop);
        Assert.Equal("exit Menu, unload Menu, load Market, enter Market, load Shop, enter Shop", _tree.TakeLog());

        await _router.SetStateAsync(_tree.Login);
        Assert.Equal("exit Shop, unload Shop, exit Market, unload Market, exit Home, unload Home, load Login, enter Login", _tree.TakeLog());
    }

    [AvaloniaFact]
    public async Task A_target_that_is_active_but_not_current_changes_nothing()
    {
        await _router.SetStateAsync(_tree.Menu);
        _tree.TakeLog();

        // Home is already active as the parent of Menu, so the request neither leaves Menu nor
        // adds to the history.
        await _router.SetStateAsync(_tree.Home);

        Assert.Equal("", _tree.TakeLog());
        Assert.Equal(_tree.Menu, _router.CurrentState);
        Assert.Equal([_tree.Menu], _router.StateHistory);
    }

    [AvaloniaFact]
    public async Task A_newer_request_waits_for_the_running_hook_and_takes_the_older_one_along()
    {
        await _router.SetStateAsync(_tree.Menu);
        var loading = Wait("load Shop");
        var shop = _router.SetStateAsync(_tree.Shop);
        _tree.TakeLog();

        var login = _router.SetStateAsync(_tree.Login);

        Assert.Equal("", _tree.TakeLog());
        loading.SetResult();
        await Soon(login);
        await Soon(shop);
        // Shop was loaded but not yet entered when Login took over, so it is unloaded without an
        // exit. The older task ends too, although its own target was never reached.
        Assert.Equal("unload Shop, exit Market, unload Market, exit Home, unload Home, load Login, enter Login", _tree.TakeLog());
    }

    [AvaloniaFact]
    public async Task An_older_request_fails_with_the_newer_one()
    {
        var loading = Wait("load Menu");
        var menu = _router.SetStateAsync(_tree.Menu);
        // The load of Menu itself succeeds; only the newer change fails. The older request was
        // taken along by it and so ends with the same exception.
        _tree["load Login"] = _ => throw new IOException("gone");
        var login = _router.SetStateAsync(_tree.Login);

        loading.SetResult();

        await Assert.ThrowsAsync<IOException>(() => Soon(login));
        await Assert.ThrowsAsync<IOException>(() => Soon(menu));
    }

    [AvaloniaFact]
    public async Task A_hook_may_ask_for_another_state_and_wait_for_it()
    {
        _tree["enter Welcome"] = async token =>
        {
            // The router must leave Welcome while this enter hook is still waiting. If it waited
            // for the hook first, the two would wait for each other forever.
            await _router.SetStateAsync(_tree.Login, token);
            _tree.Log.Add("Welcome goes on");
        };

        await Soon(_router.SetStateAsync(_tree.Welcome));

        Assert.Equal("load Root, enter Root, load Welcome, enter Welcome, exit Welcome, unload Welcome, load Login, enter Login, Welcome goes on", _tree.TakeLog());
        Assert.Equal(_tree.Login, _router.CurrentState);
    }

    [AvaloniaFact]
    public async Task A_hook_that_asks_for_its_own_state_goes_on_at_once()
    {
        // The target is the very state being entered, so waiting for the change to end would mean
        // waiting for this hook itself.
        _tree["enter Welcome"] = token => _router.SetStateAsync(_tree.Welcome, token);

        await Soon(_router.SetStateAsync(_tree.Welcome));

        Assert.Equal(_tree.Welcome, _router.CurrentState);
    }

    [AvaloniaFact]
    public async Task A_request_from_outside_waits_only_for_the_hook_that_waits_for_no_change_itself()
    {
        _tree["enter Welcome"] = token => _router.SetStateAsync(_tree.Login, token);
        var entering = Wait("enter Login");
        var welcome = _router.SetStateAsync(_tree.Welcome);
        _tree.TakeLog();

        // Two hooks are open here: Welcome's waits for the change to Login, and Login's waits for
        // the test. The new request must wait for the second only, and starts once it ends.
        var menu = _router.SetStateAsync(_tree.Menu);

        Assert.Equal("", _tree.TakeLog());
        entering.SetResult();
        await Soon(menu);
        await Soon(welcome);
        Assert.Equal("exit Login, unload Login, load Home, enter Home, load Menu, enter Menu", _tree.TakeLog());
    }

    [AvaloniaFact]
    public async Task Work_that_a_hook_starts_and_does_not_await_counts_as_outside()
    {
        // This hook is never let go, so the test would time out if Welcome were entered after all.
        var entering = Wait("enter Welcome");
        Task? login = null;
        _tree["load Welcome"] = _ =>
        {
            // The request begins during the hook, but nothing in the hook awaits it. It therefore
            // has to wait until the load ends, as the log shows by stopping at "load Welcome".
            Detached.Run(() => login = _router.SetStateAsync(_tree.Login));
            return Task.Delay(1);
        };

        var welcome = _router.SetStateAsync(_tree.Welcome);

        Assert.Equal("load Root, enter Root, load Welcome", _tree.TakeLog());
        await Soon(login!);
        await Soon(welcome);
        Assert.Equal("unload Welcome, load Login, enter Login", _tree.TakeLog());
    }

    [AvaloniaFact]
    public async Task After_a_failed_load_the_next_request_loads_anew()
    {
        _tree["load Menu"] = _ => throw new IOException("gone");
        await Assert.ThrowsAsync<IOException>(() => _router.SetStateAsync(_tree.Menu));
        // Root and Home were entered before the load failed, and they stay active.
        Assert.Equal(_tree.Home, _router.CurrentState);
        _tree["load Menu"] = _ => Task.CompletedTask;
        _tree.TakeLog();

        await _router.SetStateAsync(_tree.Menu);

        // The state whose load failed is unloaded first, so that the new load doesn't build on a
        // half-finished one.
        Assert.Equal("unload Menu, load Menu, enter Menu", _tree.TakeLog());
    }

    [AvaloniaFact]
    public async Task A_state_that_is_asked_for_while_it_is_left_is_entered_again()
    {
        await _router.SetStateAsync(_tree.Menu);
        var exiting = Wait("exit Menu");
        var shop = _router.SetStateAsync(_tree.Shop);
        _tree.TakeLog();

        var menu = _router.SetStateAsync(_tree.Menu);
        exiting.SetResult();
        await Soon(menu);
        await Soon(shop);

        // Menu had begun its exit but was still loaded, so entering it is enough. Shop is never
        // loaded.
        Assert.Equal("enter Menu", _tree.TakeLog());
        Assert.True(_tree.Menu.IsActive);
    }

    [AvaloniaFact]
    public async Task A_restart_ends_the_running_hook_and_enters_the_state_anew()
    {
        _tree["enter Welcome"] = token => Task.Delay(Timeout.Infinite, token);
        var start = _router.SetStateAsync(_tree.Welcome);
        // Only the entering after the restart uses this hook. The one already running keeps
        // waiting until its token is cancelled.
        _tree["enter Welcome"] = _ => Task.CompletedTask;
        _tree.TakeLog();

        await Soon(_router.RestartAsync(_tree.Welcome));

        // The first request ends normally, without passing the cancellation on to its caller.
        await Soon(start);
        Assert.Equal("exit Welcome, unload Welcome, load Welcome, enter Welcome", _tree.TakeLog());
    }

    [AvaloniaFact]
    public async Task A_restart_also_ends_the_change_that_the_hook_waits_for()
    {
        _tree["enter Welcome"] = token => _router.SetStateAsync(_tree.Login, token);
        _tree["enter Login"] = token => Task.Delay(Timeout.Infinite, token);
        var start = _router.SetStateAsync(_tree.Welcome);
        _tree["enter Welcome"] = _ => Task.CompletedTask;
        _tree.TakeLog();

        // Welcome has already been left, and its hook waits for Login, whose hook waits for its
        // token. The restart must reach that inner hook, after which Login is exited although its
        // entering was cut short.
        await Soon(_router.RestartAsync(_tree.Welcome));

        await Soon(start);
        Assert.Equal("exit Login, unload Login, load Welcome, enter Welcome", _tree.TakeLog());
    }

    [AvaloniaFact]
    public async Task A_persistent_state_is_left_but_stays_loaded()
    {
        _tree.Menu.StaysLoaded = true;
        await _router.SetStateAsync(_tree.Menu);
        await _router.SetStateAsync(_tree.Login);
        Assert.True(_tree.Menu.IsLoaded);
        _tree.TakeLog();

        await _router.SetStateAsync(_tree.Menu);

        // Menu is only entered, while Home, which isn't persistent, has to be loaded again.
        Assert.Equal("exit Login, unload Login, load Home, enter Home, enter Menu", _tree.TakeLog());
    }

    [AvaloniaFact]
    public async Task Going_back_leads_to_the_state_before_until_there_is_none()
    {
        await _router.SetStateAsync(_tree.Menu);
        await _router.SetStateAsync(_tree.Shop);

        await _router.BacktrackAsync();
        Assert.Equal(_tree.Menu, _router.CurrentState);
        Assert.Equal([_tree.Menu], _router.StateHistory);

        // The history holds only Menu now. Going back removes that entry, but with nothing before
        // it the current state stays.
        await _router.BacktrackAsync();
        Assert.Equal(_tree.Menu, _router.CurrentState);
        Assert.Empty(_router.StateHistory);
    }

    /// <summary>Presses at random moments, with hooks that take their time or fail, must never leave a tree that the next press can't lead out of.</summary>
    [AvaloniaFact]
    public void After_any_mixture_of_requests_and_failures_the_next_request_arrives()
    {
        // below 7: ask for that state; 7: the running hook ends; 8: it fails
        Gen.Int[0, 8].Array[1, 30].Sample(steps =>
        {
            var tree = new StateTree();
            var router = new HierarchicalGameStateRouter();
            // Holds the hooks that have begun and not yet ended, so that the steps decide when and
            // how they end.
            Queue<TaskCompletionSource> running = new();
            foreach (var state in tree.All)
                foreach (var hook in (string[])["load ", "enter ", "exit ", "unload "])
                    tree[hook + state] = _ =>
                    {
                        var end = new TaskCompletionSource();
                        running.Enqueue(end);
                        return end.Task;
                    };

            foreach (var step in steps)
            {
                // Reading the exception marks a failed request as observed. When no hook is
                // running, steps 7 and 8 both fall through to the last branch, where hook is null
                // and nothing happens.
                if (step < 7) _ = router.SetStateAsync(tree.All[step]).ContinueWith(ended => ended.Exception, TaskContinuationOptions.ExecuteSynchronously);
                else if (running.TryDequeue(out var hook) && step == 7) hook.SetResult();
                else hook?.SetException(new IOException());
                // Lets the work posted to the UI thread finish, so that a following hook is in the
                // queue before it is counted.
                Dispatcher.UIThread.RunJobs();
                Assert.True(running.Count <= 1, "two hooks at once");
            }
            var last = router.SetStateAsync(tree.Shop);
            // Ending one hook may start the next, so this goes on until none is left. It pumps the
            // dispatcher because the test is synchronous and can't await.
            while (running.TryDequeue(out var hook))
            {
                hook.SetResult();
                Dispatcher.UIThread.RunJobs();
            }

            Assert.True(last.IsCompletedSuccessfully);
            Assert.Equal([tree.Root, tree.Home, tree.Market, tree.Shop], tree.All.Where(state => state.IsActive));
            // Nothing outside the path to Shop may stay loaded, whatever failed or was overtaken
            // before.
            Assert.Equal([tree.Root, tree.Home, tree.Market, tree.Shop], tree.All.Where(state => state.IsLoaded));
        }, iter: 2000, threads: 1);
    }

    /// <summary>
    /// Keeps the named hook open until the caller completes the returned source. Call it before the
    /// hook begins, since a running one isn't affected.
    /// </summary>
    TaskCompletionSource Wait(string hook)
    {
        var end = new TaskCompletionSource();
        _tree[hook] = _ => end.Task;
        return end;
    }

    /// <summary>
    /// Turns a hang into a TimeoutException after ten seconds.
    /// </summary>
    static Task Soon(Task task) => task.WaitAsync(TimeSpan.FromSeconds(10));
}
