using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>Shows what went wrong, then leads to the state that the error names.</summary>
public sealed class GenericQueryFailedHandler(NativeDialog dialog, VelmoraApplicationErrorService errors, Bus bus) : IErrorHandler
{
    public async Task<bool> TryHandleErrorAsync(IError error)
    {
        if (error is not FailedStepError failed) return false;
        await dialog.AskAsync(Terms.Get("Popups/Error"), failed.Message, Terms.Get("Common/Ok"));
        EngineLog.Log("Popup close");
        // requests that go out together fail together: the player has read it once
        errors.Forget(waiting => waiting.Equals(failed));
        await bus.PublishAsync(new GameStateChangeEvent(failed.GameState, AfterError: true));
        return true;
    }
}
