/*
 * Once injected, sets Club from the user's club, empty when there is none, and leaves drawing and
 * styling to Stadium.
 */
using Velmora.Game.App;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.UI;

/// <summary>The stadium of the player's own club.</summary>
public sealed class ClubGround : Stadium, IInjected
{
    [Inject] readonly PlayerManager _player = null!;

    protected override Type StyleKeyOverride => typeof(Stadium);

    public void OnInjected() => Club = _player.GetUserClub()?.CrestId ?? "";
}
