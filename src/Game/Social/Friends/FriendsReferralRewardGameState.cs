/*
 * Opens the friends' reward track as a game state. OnLoadAsync fetches the tracks behind the
 * cover, and OnEnterAsync then builds the view's info from what the service holds.
 */
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Social;

public sealed class FriendsReferralRewardGameState : VelmoraGameState
{
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly FriendsReferralService _friends = null!;
    [Inject] readonly Bus _bus = null!;

    protected override Task OnLoadAsync(CancellationToken token)
    {
        // Detached, so the preload runs beside the fetch and entering doesn't depend on its end.
        Detached.Run(() => _views.PreloadViewAsync(EViewKey.FriendsReferralReward, token));
        return _views.BehindCover(_friends.FetchRewardTracks, token);
    }

    protected override Task OnEnterAsync(CancellationToken token)
    {
        var info = new FriendsReferralRewardViewInfo(_friends.GetReferralRewardElementInfos(), _friends.CloseFriendsReferralReward, OnInvite);
        _bus.Publish(new SocialReferOpenRewardTrackAnalyticEvent(_friends.GetFriendsCount()));
        return _views.ShowViewAsync(EViewKey.FriendsReferralReward, info, token);
    }

    Task OnInvite()
    {
        // The event goes out without waiting for the player to share. The returned task still ends
        // with the invitation, which keeps the view's button busy until then.
        var invitation = _friends.InviteFriend();
        _bus.Publish(new SocialReferGenerateLinkAnalyticEvent(_friends.GetFriendsCount()));
        return invitation;
    }
}
