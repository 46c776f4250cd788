/*
 * Makes the feed of profiles a game state: loading waits for the first page, entering shows the
 * view, and unloading fetches the page for the next visit.
 */
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Social;

public sealed class ExploreGameState : VelmoraGameState
{
    /// <summary>Seconds. Then the feed opens with the page that it had before.</summary>
    const double Patience = 5;

    [Inject] readonly IViewService _views = null!;
    [Inject] readonly SocialService _social = null!;
    [Inject] readonly Frames _frames = null!;

    protected override Task OnLoadAsync(CancellationToken token)
    {
        var limit = _frames.UnscaledTime + Patience;
        // Whichever comes first ends the wait: begun at 100 s, it lasts until the page is there or
        // the time has passed 105 s.
        return _social.IsReady ? Task.CompletedTask : _views.BehindCover(() => _frames.Until(() => _social.IsReady || _frames.UnscaledTime > limit, token), token);
    }

    protected override Task OnEnterAsync(CancellationToken token)
    {
        Detached.Run(() => _views.ShowViewAsync(EViewKey.ExploreProfiles));
        return Task.CompletedTask;
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        Detached.Run(_social.UpdateInitialPlayerProfilesAsync);
        return Task.CompletedTask;
    }
}
