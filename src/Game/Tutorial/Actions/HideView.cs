/*
 * Hides the view that the script names, and completes once the hiding task has ended.
 */
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

public sealed class HideView : BaseFtueAction
{
    public required EViewKey View { get; init; }

    protected override void StartInternal() => CompleteAfter(_ => Views.HideViewAsync(View));
}
