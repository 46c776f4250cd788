using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

/// <summary>Stands for a kind that this build doesn't know: it never holds the player back.</summary>
public sealed class DefaultRequirement : BaseRequirement
{
    public override bool MeetRequirement(IReadOnlyList<UserFootballer> userFootballers, out List<UserFootballer> resultFootballers, bool ignoreOVR = false)
    {
        resultFootballers = [.. userFootballers];
        return true;
    }
}
