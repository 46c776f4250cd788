/*
 * Preloads the club progression view, shows it on entry, and once it is shown hides the rewards
 * view without waiting for that to finish.
 */
using Velmora.Game.Framework;

namespace Velmora.Game.Daily;

public sealed class ClubProgressionGameState : VelmoraGameState
{
    [Inject] readonly IViewService _views = null!;

    protected override Task OnLoadAsync(CancellationToken token) => _views.PreloadViewAsync(EViewKey.ClubProgression, token);

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        await _views.ShowViewAsync(EViewKey.ClubProgression, token);
        Detached.Run(() => _views.HideViewAsync(EViewKey.RewardsView));
    }
}
