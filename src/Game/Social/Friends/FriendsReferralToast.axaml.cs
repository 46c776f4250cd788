/*
 * Shows whose invitation was taken: Show fills in crest, portrait and name and keeps the caller's
 * callback, and a press on Dismiss runs Hide, which clears the pictures and then invokes it.
 */
using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.Social;

/// <summary>Tells whose invitation the player has taken, until it is pressed.</summary>
public partial class FriendsReferralToast : UserControl
{
    [Inject] readonly SoundPlayer _sounds = null!;

    Action? _onClose;

    public FriendsReferralToast()
    {
        InitializeComponent();
        Dismiss.Click += (_, _) => Hide();
    }

    public void Show(AcceptInvitationInfo info, Action? onClose)
    {
        _onClose = onClose;
        (Crest.Source, Portrait.Source) = (info.CrestTexture, info.ProfileTexture);
        Message.SetTerm("InviteFriends/InviteFriends_Toast_NowFriendWith", ("PARAM_VALUE", info.UserName));
        _sounds.Post("AUE_UI_NOTIFICATION_GENERICMENU_APPEAR");
        _sounds.Post("AUE_SOCIAL_NEWFRIENDNOTIFY");
        IsVisible = true;
    }

    public void Hide()
    {
        _sounds.Post("AUE_UI_NOTIFICATION_GENERICMENU_DISAPPEAR");
        IsVisible = false;
        Crest.Source = Portrait.Source = null;
        // Comes last, so the callback finds the toast already hidden and its pictures let go.
        _onClose?.Invoke();
    }
}
