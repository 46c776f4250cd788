/*
 * Shows one step's status, number of friends and reward.
 */
using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.Social;

/// <summary>One step of the friends' track.</summary>
public partial class FriendsReferralRewardElement : UserControl
{
    public FriendsReferralRewardElement() => InitializeComponent();

    public bool IsDone => CheckMark.IsVisible;

    public void Initialize(ReferralRewardElementInfo info)
    {
        // Done is whatever is neither LOCKED nor ACTIVE, so COMPLETED shows the check mark even
        // while its reward still waits to be claimed, and so does a status unknown here.
        CheckMark.IsVisible = info.Status is not ("LOCKED" or "ACTIVE");
        if (info.AmountOfFriends > 1) Friends.SetTerm("InviteFriends/InviteFriends_InvitePannel_ManyFriends_Title", ("0", info.AmountOfFriends));
        else Friends.SetTerm("InviteFriends/InviteFriends_InvitePannel_1Friend_Title");
        (RewardTitle.Text, Reward.Source) = (info.RewardTitle, info.RewardTexture?.Image);
    }
}
