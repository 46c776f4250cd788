/*
 * Completes once the delay has run out; the token can end the wait earlier.
 */
namespace Velmora.Game.Tutorial;

public sealed class WaitForDuration : BaseFtueAction
{
    /// <summary>Seconds.</summary>
    public double WaitDuration { get; init; }

    protected override void StartInternal() => CompleteAfter(token => Frames.Delay(WaitDuration, token));
}
