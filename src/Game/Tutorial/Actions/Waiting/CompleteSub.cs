using Velmora.Game.Squad;

namespace Velmora.Game.Tutorial;

/// <summary>Waits for the substitutions of a half time.</summary>
public sealed class CompleteSub : BaseFtueAction
{
    protected override void StartInternal() => Listen<SquadSubbingCompletedEvent>(_ =>
    {
        Views.Ftue()?.StopPointer();
        Complete();
    });
}
