namespace Velmora.Game;

/// <summary>The collection: all cards, until the album opens.</summary>
public sealed class CollectionGameState : SquadCollectionGameState
{
    PlayerManager _player = null!;
    AnnouncementService _announcements = null!;

    public void Inject(PlayerManager player, AnnouncementService announcements) => (_player, _announcements) = (player, announcements);

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        if (_player.GetFtueCompletionStatus()) await _announcements.ShowPopupIfNeeded("Collection", maintenanceOnly: false);
        await base.OnEnterAsync(token);
    }
}
