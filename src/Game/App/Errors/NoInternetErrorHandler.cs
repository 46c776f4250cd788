using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>Keeps a dialog on the screen until the connection is back, then begins at the welcome state again.</summary>
public sealed class NoInternetErrorHandler(
    NativeDialog dialog, InternetWatcherService watcher, VelmoraApplicationErrorService errors, Bus bus, Frames frames) : IErrorHandler
{
    const double LongestCheck = 0.5;

    public async Task<bool> TryHandleErrorAsync(IError error)
    {
        if (error is not NoInternetError lost) return false;
        // the connection may have come back while the player read the dialog of an earlier error
        if (watcher.IsInternetAvailable) return true;
        var closed = AskUntilInternetIsBackAsync();
        await (lost.Fake ? Task.WhenAny(closed, frames.DelayUnscaled(InternetWatcherService.FakeDisconnectionSeconds)) : closed);
        // what failed meanwhile had the same cause
        errors.Forget(waiting => waiting is FailedStepError);
        await bus.PublishAsync(new GameStateChangeEvent(EGameState.Welcome, AfterError: true));
        return true;
    }

    async Task AskUntilInternetIsBackAsync()
    {
        do
        {
            await dialog.AskAsync(Terms.Get("Popups/ConnectionErrorTitle"), Terms.Get("Popups/ConnectionErrorDesc"), Terms.Get("Common/Ok"));
            EngineLog.Log("Popup close");
            // what is known may be a second old; a line that hangs doesn't keep the dialog away
            await Task.WhenAny(watcher.Check(), frames.DelayUnscaled(LongestCheck));
        }
        while (!watcher.IsInternetAvailable);
    }
}
