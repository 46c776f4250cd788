using Velmora.Game.Framework;

namespace Velmora.Game.Home;

/// <summary>What came of showing the announcements of a screen.</summary>
/// <param name="IsChangingGameState">The game is on its way to <paramref name="NewGameState"/>: whoever asked has nothing more to do.</param>
public readonly record struct PopupResult(EPopupType PopupType, bool IsChangingGameState = false, EGameState NewGameState = default);

public enum EPopupType
{
    None = 0,
    Maintenance = 1,
    Message = 2,
}
