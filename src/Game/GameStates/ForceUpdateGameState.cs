/*
 * Shows the ForceUpdate view and only then ends the initial loading; InitializationGameState leads
 * here when the version check demands an update.
 */
using Velmora.Game.Framework;

namespace Velmora.Game.GameStates;

/// <summary>The server no longer plays with this version.</summary>
public sealed class ForceUpdateGameState : VelmoraGameState
{
    [Inject] readonly VelmoraGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        await _views.ShowViewAsync(EViewKey.ForceUpdate, token);
        _states.FinishInitialLoading();
    }
}
