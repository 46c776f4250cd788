namespace Velmora.Game.Backend;

/// <param name="isRepeated">The player has heard of the first failure already.</param>
public sealed class SetFtueCompleteQuery(bool isRepeated) : BackendMutation<string>("user.completeFtue", "mutation User { user { completeFtue } }")
{
    public override bool IsQuiet => isRepeated;
}
