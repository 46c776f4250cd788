/*
 * VelmoraBaseView steps through these; Opening already counts as open, Closing doesn't.
 */
namespace Velmora.Game.Framework;

public enum EViewState
{
    None = 0,
    Opening = 1,
    Opened = 2,
    Closing = 3,
    Closed = 4,
}
