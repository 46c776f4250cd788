/*
 * Pins down how a Bus delivers: handlers run within the publishing call, in the order in which
 * they subscribed, whether or not they return a task. They write into a shared list from which the
 * tests read order and omissions. xUnit creates the class anew for each test, so bus and list
 * start empty.
 */
namespace Velmora.Tests;

public class BusTests
{
    readonly Bus _bus = new();
    readonly List<string> _heard = [];

    [Fact]
    public async Task Both_ways_of_publishing_reach_both_kinds_of_handlers_at_once_and_in_order()
    {
        var work = new TaskCompletionSource();
        _bus.Subscribe<string>(_heard.Add);
        _bus.Subscribe<string>((text, _) =>
        {
            _heard.Add($"{text} takes time");
            return work.Task;
        });
        _bus.Subscribe<string>(text => _heard.Add($"{text} again"));

        _bus.Publish("told");
        var awaited = _bus.PublishAsync("awaited");

        Assert.Equal(["told", "told takes time", "told again", "awaited", "awaited takes time", "awaited again"], _heard);
        // The third handler has been heard although the second one's task is still open: that task
        // holds back the publisher's await, not the delivery.
        Assert.False(awaited.IsCompleted);
        work.SetResult();
        await awaited;
    }

    [Fact]
    public void A_failing_handler_ends_the_delivery_and_its_failure_reaches_the_publisher()
    {
        _bus.Subscribe<string>(_ => throw new IOException());
        _bus.Subscribe<string>(_heard.Add);

        Assert.Throws<IOException>(() => _bus.Publish("told"));
        Assert.Empty(_heard);
    }

    [Fact]
    public void A_handler_may_end_itself_and_others()
    {
        var subscriptions = new Bag();
        _bus.Subscribe<string>(text =>
        {
            _heard.Add(text);
            subscriptions.Dispose();
        }).AddTo(subscriptions);
        // Disposed by the handler before it while "one" is under way, so it misses even that
        // message.
        _bus.Subscribe<string>(text => _heard.Add($"{text} in vain")).AddTo(subscriptions);
        _bus.Subscribe<string>(text => _heard.Add($"{text} last"));

        _bus.Publish("one");
        _bus.Publish("two");

        Assert.Equal(["one", "one last", "two last"], _heard);
    }
}
