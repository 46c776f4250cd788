/*
 * Gives the inherited view trigger its condition: the configured view is open.
 */
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

public sealed class ViewOpenedTrigger : FtueViewTrigger
{
    public required EViewKey View { get; init; }

    protected override bool IsViewOpen => Views.IsOpen(View);
}
