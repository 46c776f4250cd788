/*
 * Tries its step while at least one of the listed views is open.
 */
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

public sealed class OneOfMultipleViewOpenedTrigger : FtueViewTrigger
{
    public required EViewKey[] View { get; init; }

    protected override bool IsViewOpen => View.Any(Views.IsOpen);
}
