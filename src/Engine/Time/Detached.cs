namespace Velmora.Engine;

/// <summary>Starts work that nobody awaits. Its failure is reported, never lost.</summary>
public static class Detached
{
    /// <summary>Hears each failure; the game's start connects it to the error service.</summary>
    public static Action<Exception> Failed { get; set; } = EngineLog.Exception;

    public static async void Run(Func<Task> work)
    {
        HookMark.Leave();
        try
        {
            await work();
        }
        catch (OperationCanceledException)
        {
            // an owner that ended ends its work
        }
        catch (Exception failure)
        {
            Failed(failure);
        }
    }
}
