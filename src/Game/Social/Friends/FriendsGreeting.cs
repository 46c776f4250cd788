/*
 * Greets the player at home with friends who have joined him and with the answer to an invitation
 * link he has followed. Prepare starts the requests early, Greet uses them and then goes on to
 * GreetAgain, which handles the link alone. The experiment flag is asked at each step.
 */
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Social;

/// <summary>Friends who have come by the player's invitation, and the invitation that has brought him.</summary>
public sealed class FriendsGreeting(
    FriendsReferralService friends, PlayerManager player, DeepLinkService links, IViewService views, ToastNotificationService toasts, Bus bus) : IHomeGreeting
{
    bool IsEnabled => player.Experiments.FriendsReferralEnabled;

    public void Prepare()
    {
        if (IsEnabled) friends.PrepareCheck();
    }

    public async Task<bool> Greet(HomeVisit visit)
    {
        // A newcomer's visit ends here, before the check and before the link is touched, so the
        // link stays unused.
        if (visit.IsNewcomer) return true;
        if (IsEnabled) await friends.CheckForNewFriendsAndRewards(visit.Left);
        await GreetAgain(visit);
        return true;
    }

    public async Task GreetAgain(HomeVisit visit)
    {
        if (!IsEnabled || links is not { IsDeepLink: true, DeepLinkAction: DeepLinkAction.FriendsReferral }) return;
        // Marked as used before the server is asked, so a refused invitation is not sent again
        // from the same link.
        links.DeeplinkUsed();
        var inviter = await friends.AcceptFriendInvite(links.Data);
        if (inviter.IsAccepted) bus.Publish(new SocialReferMessageAcceptAnalyticEvent(friends.GetFriendsCount(), inviter.UserName));
        if (inviter.IsAccepted && views.TryGetView<MainMenuView>(EViewKey.MainMenu, out var menu))
        {
            Detached.Run(() => Present(inviter, menu));
            return;
        }
        // The toast below needs the name and no pictures, so they can go at once. The main menu's
        // toast receives them, and Present therefore waits for it before releasing.
        friends.ReleasePictures();
        toasts.ShowNotification(inviter.IsAccepted
            ? new(ToastNotificationType.Info, "InviteFriends/InviteFriends_Toast_NowFriendWith", Data: inviter.UserName)
            : new(ToastNotificationType.Warning, "InviteFriends/InviteFriends_Toast_NotAccepted"));
    }

    async Task Present(AcceptInvitationInfo inviter, MainMenuView menu)
    {
        await menu.ShowFriendsReferralToast(inviter);
        friends.ReleasePictures();
    }
}
