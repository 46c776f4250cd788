/*
 * Sets whether the tab bar reacts, and completes at once; with Enable left out it is switched off.
 */
using Velmora.Game.UI;

namespace Velmora.Game.Tutorial;

public sealed class TabBarInteractivity : BaseFtueAction
{
    [Inject] readonly BarsService _bars = null!;

    public bool Enable { get; init; }

    /// <summary>
    /// Whatever Enable was, a broken-off step leaves the bar usable.
    /// </summary>
    public override void OnStepBrokenOff() => _bars.TabBarInteractivity.Value = true;

    protected override void StartInternal()
    {
        _bars.TabBarInteractivity.Value = Enable;
        Complete();
    }
}
