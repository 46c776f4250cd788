namespace Velmora.Engine;

/// <summary>
/// Carries messages between services that don't know each other: one channel for each message record. Handlers run inside the publish call,
/// in order of subscription; one that throws ends the delivery, and the publisher gets the failure.
/// </summary>
public sealed class Bus
{
    readonly Dictionary<Type, List<Delegate>> _channels = [];

    /// <summary>The handler hears every message of this type until the result is disposed.</summary>
    public IDisposable Subscribe<T>(Action<T> handler) => Add<T>((message, _) =>
    {
        handler(message);
        return Task.CompletedTask;
    });

    public IDisposable Subscribe<T>(Func<T, CancellationToken, Task> handler) => Add(handler);

    /// <summary>Doesn't wait for handlers that take time; their failures are reported.</summary>
    public void Publish<T>(T message)
    {
        foreach (var handling in Deliver(message, CancellationToken.None))
            if (!handling.IsCompletedSuccessfully)
                Detached.Run(() => handling);
    }

    /// <summary>Ends when every handler is done.</summary>
    public Task PublishAsync<T>(T message, CancellationToken token = default)
    {
        token.ThrowIfCancellationRequested();
        return Task.WhenAll(Deliver(message, token));
    }

    IDisposable Add<T>(Func<T, CancellationToken, Task> handler)
    {
        if (!_channels.TryGetValue(typeof(T), out var handlers)) _channels[typeof(T)] = handlers = [];
        return Subscription.Add(handlers, handler);
    }

    List<Task> Deliver<T>(T message, CancellationToken token)
    {
        List<Task> running = [];
        if (!_channels.TryGetValue(typeof(T), out var handlers)) return running;
        foreach (var handler in Subscription.Present(handlers))
            running.Add(((Func<T, CancellationToken, Task>)handler)(message, token));
        return running;
    }
}
