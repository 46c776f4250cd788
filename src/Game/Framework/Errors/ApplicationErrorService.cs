namespace Velmora.Game.Framework;

/// <summary>
/// Offers each reported error to the handlers in order of their registration, one error at a time. What nobody handles, and what goes wrong
/// while handling, is only logged: reported again, it would come round without end.
/// </summary>
public class ApplicationErrorService : IApplicationErrorService
{
    readonly List<IErrorHandler> _handlers = [];
    readonly PriorityQueue<IError, int> _errors = new();

    /// <summary>An error has its turn, which mostly means a dialog.</summary>
    public bool IsHandling { get; private set; }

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
        if (!IsHandling) Detached.Run(HandleAllAsync);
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
        IsHandling = true;
        while (_errors.TryDequeue(out var error, out _))
        {
            try
            {
                await HandleAsync(error);
            }
            catch (OperationCanceledException)
            {
                // the player has left where the error led him
            }
            catch (Exception failure)
            {
                EngineLog.Exception(failure);
            }
        }
        IsHandling = false;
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
