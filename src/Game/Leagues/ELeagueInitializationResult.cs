/*
 * Tells a failed start of the leagues from a successful one and from a repeated one.
 */
namespace Velmora.Game.Leagues;

public enum ELeagueInitializationResult
{
    Error = 0,
    Success = 1,
    AlreadyInitialized = 2,
}
