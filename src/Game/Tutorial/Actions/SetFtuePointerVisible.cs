/*
 * Shows the overlay's pointer, or hides it by default; without an overlay it only completes.
 */
namespace Velmora.Game.Tutorial;

public sealed class SetFtuePointerVisible : BaseFtueAction
{
    public bool IsVisible { get; init; }

    protected override void StartInternal()
    {
        Views.Ftue()?.SetPointerVisible(IsVisible);
        Complete();
    }
}
