using Material.Icons;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Account;

/// <summary>What a sign-in in the browser leaves on this machine: with it the server vouches for the player again, without asking him.</summary>
public sealed class BrowserSession(
    QueryManager queries, BackEndEndpointConfig endpoints, SecureStore secrets, Lazy<DesktopService> desktop, NativeDialog dialogs, Frames frames)
{
    const string Key = "PROVIDER_SESSION";
    const double SecondsBetweenPolls = 1, LongestWait = 5 * 60;

    string? _failure;

    public string? Stored => secrets.GetText(Key) is { Length: > 0 } session ? session : null;

    /// <summary>Nothing when the player gives up or takes too long, or the server won't.</summary>
    public async Task<string?> SignInAsync()
    {
        Erase();
        if ((await Ask(new BeginBrowserVisitRequest())).Data is not { } visit) return null;
        using var wait = new CancellationTokenSource();
        Detached.Run(() => Accompany($"{endpoints.Current.PlatformUrl}account/browser?code={visit.Code}", wait));
        try
        {
            if (await Poll(visit, wait.Token) is { } session) secrets.Set(Key, session);
            return Stored;
        }
        catch (OperationCanceledException) when (wait.IsCancellationRequested)
        {
            return null;
        }
        finally
        {
            wait.Cancel();
            Detached.Run(() => queries.Send(new EndBrowserVisitRequest(visit.Key)));
        }
    }

    public void Erase() => secrets.Delete(Key);

    public async Task<BackendAnswer<T>> Ask<T>(PlatformRequest<T> request, CancellationToken token = default)
    {
        var answer = await queries.Send(request).WaitAsync(token);
        _failure = answer.Failure;
        return answer;
    }

    public string? TakeFailure() => Interlocked.Exchange(ref _failure, null);

    /// <summary>Opens the page as often as the player likes, and ends the wait when he cancels.</summary>
    async Task Accompany(string page, CancellationTokenSource wait)
    {
        var token = wait.Token;
        do await desktop.Value.OpenExternalUrl(page);
        while (await dialogs.OfferAsync(
            Terms.Get("LoginMenu/Browser_Title"), Terms.Get("LoginMenu/Browser_Desc"), Terms.Get("LoginMenu/BTN/OpenAgain"), Terms.Get("Common/Cancel"), token, MaterialIconKind.OpenInNew));
        if (!token.IsCancellationRequested) wait.Cancel();
    }

    /// <summary>A server that is away for a moment ends nothing.</summary>
    async Task<string?> Poll(BrowserVisit visit, CancellationToken token)
    {
        for (var end = frames.RealTime + LongestWait; frames.RealTime < end;)
        {
            await frames.DelayUnscaled(SecondsBetweenPolls, token);
            var answer = await Ask(new PollBrowserVisitRequest(visit.Key), token);
            if (answer.IsRefused) return null;
            if (answer.Data is { Session: { Length: > 0 } session }) return session;
        }
        return null;
    }
}
