namespace Velmora.Game;

/// <summary>Shows what went wrong, then leads to the state that the error names.</summary>
public sealed class GenericQueryFailedHandler(NativeDialog dialog, Bus bus) : IErrorHandler
{
    public async Task<bool> TryHandleErrorAsync(IError error)
    {
        if (error is not FailedStepError failed) return false;
        await dialog.AskAsync(Terms.Get("Popups/Error"), failed.Message, "Ok");
        EngineLog.Log("Popup close");
        await bus.PublishAsync(new GameStateChangeEvent(failed.GameState, AfterError: true));
        return true;
    }
}
