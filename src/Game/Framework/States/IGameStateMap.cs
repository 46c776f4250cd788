/*
 * Resolves an EGameState to the state object that HierarchicalGameStateRouter takes.
 */
namespace Velmora.Game.Framework;

public interface IGameStateMap
{
    VelmoraGameState GetState(EGameState state);
}
