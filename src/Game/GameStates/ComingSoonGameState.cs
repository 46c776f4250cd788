using Velmora.Game.Framework;
using Velmora.Game.Home;

namespace Velmora.Game.GameStates;

/// <summary>The state of a feature that isn't there yet.</summary>
/// <param name="view">The feature's own view, in whose place <see cref="ComingSoonView"/> is shown.</param>
/// <param name="feature">The term with the feature's name.</param>
public sealed class ComingSoonGameState(EViewKey view, string feature) : VelmoraGameState
{
    [Inject] readonly IViewService _views = null!;

    protected override Task OnEnterAsync(CancellationToken token) => _views.ShowViewAsync(view, new ComingSoonInfo(feature), token);
}
