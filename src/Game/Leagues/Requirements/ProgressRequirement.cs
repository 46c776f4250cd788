using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

/// <summary>Asks how far the player has come, whatever his cards. It looks each time, so it is never behind.</summary>
public abstract class ProgressRequirement : BaseRequirement
{
    public abstract bool IsMet { get; }

    public override bool MeetRequirement(IReadOnlyList<UserFootballer> userFootballers, out List<UserFootballer> resultFootballers, bool ignoreOVR = false)
    {
        resultFootballers = [];
        return IsMet;
    }
}
