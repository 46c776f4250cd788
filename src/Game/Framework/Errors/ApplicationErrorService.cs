namespace Velmora.Game.Framework;

/// <summary>
/// Offers each reported error to the handlers in order of their registration, one error at a time. What nobody handles, and what goes wrong
/// while handling, is only logged: reported again, it would come round without end.
/// </summary>
public class ApplicationErrorService : IApplicationErrorService
{
    readonly List<IErrorHandler> _handlers = [];
    readonly PriorityQueue<IError, int> _errors = new();
    bool _isHandling;

    public void RegisterHandler(IErrorHandler errorHandler)
    {
        ArgumentNullException.ThrowIfNull(errorHandler);
        if (_handlers.Contains(errorHandler)) throw new ArgumentException("Error handler already registered.", nameof(errorHandler));
        _handlers.Add(errorHandler);
    }

    public void Report(Exception exception)
    {
        ArgumentNullException.ThrowIfNull(exception);
        Report(new UnhandledExceptionError(exception));
    }

    public void Report(IError error)
    {
        ArgumentNullException.ThrowIfNull(error);
        _errors.Enqueue(error, error.Priority);
        if (!_isHandling) Detached.Run(HandleAllAsync);
    }

    /// <summary>These of the errors that wait for their turn no longer matter.</summary>
    public void Forget(Predicate<IError> isSettled)
    {
        var others = _errors.UnorderedItems.Where(waiting => !isSettled(waiting.Element)).ToList();
        _errors.Clear();
        _errors.EnqueueRange(others);
    }

    async Task HandleAllAsync()
    {
        _isHandling = true;
        while (_errors.TryDequeue(out var error, out _))
        {
            try
            {
                await HandleAsync(error);
            }
            catch (Exception failure)
            {
                EngineLog.Exception(failure);
            }
        }
        _isHandling = false;
    }

    async Task HandleAsync(IError error)
    {
        foreach (var handler in _handlers)
            if (await handler.TryHandleErrorAsync(error))
                return;
        EngineLog.Warning($"No error handler could handle the error. {error.Id}: {error.Message}");
        if (error is UnhandledExceptionError unhandled) EngineLog.Exception(unhandled.Exception);
    }
}
