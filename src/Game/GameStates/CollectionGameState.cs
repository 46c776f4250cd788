using Velmora.Game.Home;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.GameStates;

/// <summary>The collection: all cards, until the album opens.</summary>
public sealed class CollectionGameState : SquadCollectionGameState
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly AnnouncementService _announcements = null!;

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        if (_player.GetFtueCompletionStatus()) await _announcements.ShowPopupIfNeeded("Collection", maintenanceOnly: false);
        await base.OnEnterAsync(token);
    }
}
