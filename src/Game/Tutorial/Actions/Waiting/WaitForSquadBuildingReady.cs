using Velmora.Game.Framework;
using Velmora.Game.Squad;

namespace Velmora.Game.Tutorial;

/// <summary>Waits until the cards stand still on the pitch: the league's, or else that of the short matches.</summary>
public sealed class WaitForSquadBuildingReady : BaseFtueAction
{
    protected override void StartInternal()
    {
        if (Views.TryGetView<SquadBuildingView>(EViewKey.LeagueSquadBuilding, out var squad) || Views.TryGetView(EViewKey.Squad, out squad))
            CompleteAfter(token => Frames.Until(() => squad is { HasBuiltSquad: true, IsCelebrating: false } || !squad.IsAlive(), token));
        else Complete();
    }
}
