using Velmora.Game.App;

namespace Velmora.Game.Tutorial;

/// <summary>Adds a block on the presses of cards and tiles, or takes one away.</summary>
public sealed class BlockCardInteraction : BaseFtueAction
{
    [Inject] readonly InputService _input = null!;

    public bool Value { get; init; }

    public override void OnStepBrokenOff() => _input.ResetInputBlock();

    protected override void StartInternal()
    {
        _input.SetInputBlock(Value);
        Complete();
    }
}
