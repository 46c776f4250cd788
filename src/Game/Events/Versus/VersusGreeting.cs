/*
 * Sends the player to the versus event's state when the visit is free, an event is active and he
 * has no team yet.
 */
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Events;

/// <summary>Sends the player to choose his side.</summary>
public sealed class VersusGreeting(VersusEventService versus, PlayerManager player, IGameStateService states) : IHomeGreeting
{
    public async Task<bool> Greet(HomeVisit visit)
    {
        if (!visit.IsFree || !player.ShouldGoToDueloAfterFtue() || versus is not { HasActiveEvent: true, IsTeamSelected: false }) return true;
        // False tells the caller that this greeting has changed the state.
        await states.SetStateAsync(EGameState.VersusEvent);
        return false;
    }
}
