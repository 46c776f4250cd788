/*
 * Checks that a greeting round whose visit was cancelled while it waited neither goes on to the
 * next greeting nor marks the player as greeted. Each fake greeting waits until the test completes
 * its Answer.
 */
namespace Velmora.Tests;

public class HomeGreeterTests
{
    [Fact]
    public async Task Who_comes_back_while_an_old_greeting_still_waits_is_greeted_once()
    {
        var (slow, second) = (new Greeting(), new Greeting());
        second.Answer.SetResult();
        var greeter = new HomeGreeter([slow, second], null!, null!);
        using var firstVisit = new CancellationTokenSource();
        var first = greeter.Greet(firstVisit.Token);
        firstVisit.Cancel();

        // The right side reads the old source before replacing it, so the first round stays on
        // `old` while the second waits on `next`.
        var (old, next) = (slow.Answer, slow.Answer = new());
        var present = greeter.Greet(CancellationToken.None);
        old.SetResult();
        await first;
        // The slow greeting has now ended with true, yet the cancelled round stops there.
        Assert.Equal((0, false), (second.Count, greeter.HasGreeted));

        next.SetResult();
        await present;
        Assert.Equal((1, true), (second.Count, greeter.HasGreeted));
    }

    sealed class Greeting : IHomeGreeting
    {
        public TaskCompletionSource Answer { get; set; } = new();

        public int Count { get; private set; }

        public async Task<bool> Greet(HomeVisit visit)
        {
            await Answer.Task;
            Count++;
            return true;
        }
    }
}
