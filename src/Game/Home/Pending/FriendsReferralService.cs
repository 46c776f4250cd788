namespace Velmora.Game.Home;

/// <summary>Friends can't be invited yet.</summary>
public sealed class FriendsReferralService
{
    public Task CheckForNewFriendsAndRewards() => Task.CompletedTask;
}
