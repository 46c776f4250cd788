/*
 * Passes on the completion status that the player manager gives, read at each call.
 */
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Tutorial;

public sealed class FtueCompletedRequirement : FtueRequirement
{
    [Inject] readonly PlayerManager _player = null!;

    public override bool IsMet() => _player.GetFtueCompletionStatus();
}
