using Velmora.Game.Framework;

namespace Velmora.Game.Home;

/// <summary>Follows a link that has brought the player, or that was parked until the tutorial was over.</summary>
public sealed class LinkGreeting(DeepLinkService links, PlayerStore.PlayerManager player) : IHomeGreeting
{
    Task _parked = Task.CompletedTask;

    public void Prepare() => _parked = player.GetFtueCompletionStatus() ? links.FetchParkedLink() : Task.CompletedTask;

    public async Task<bool> Greet(HomeVisit visit)
    {
        if (visit.IsNewcomer)
        {
            links.SaveCurrentDeeplink();
            return true;
        }
        await _parked;
        return !visit.IsOver && !(await links.CheckIfOpenWithLink(force: false) && links.Target != EGameState.MainMenu);
    }
}
