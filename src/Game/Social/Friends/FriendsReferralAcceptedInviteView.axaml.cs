/*
 * Shows new friends one at a time, each with sound, confetti and an analytics event. A touch hides
 * the current friend, and after a pause CheckForNextFriend shows the next or calls OnCompleted.
 * _activeIndex holds the place in the list, and Continue.IsEnabled tells whether a touch counts.
 */
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Social;

/// <param name="FriendInfos">At least one.</param>
/// <param name="OnCompleted">Called after the last one. The view stays open.</param>
public sealed record FriendsReferralAcceptedInviteInfo(IReadOnlyList<FriendInfo> FriendInfos, Action? OnCompleted = null);

/// <summary>Presents the friends who have come, one after the other.</summary>
public partial class FriendsReferralAcceptedInviteView : VelmoraBaseView<FriendsReferralAcceptedInviteInfo>
{
    const double PauseSeconds = 1;

    [Inject] readonly FriendsReferralService _friends = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    FriendsReferralAcceptedInviteInfo _info = null!;
    int _activeIndex;

    public FriendsReferralAcceptedInviteView()
    {
        InitializeComponent();
        Continue.Click += (_, _) => OnTouch();
        Whole.PointerReleased += (_, _) => OnTouch();
    }

    protected override Task OnInitializeAsync(FriendsReferralAcceptedInviteInfo info, CancellationToken token)
    {
        _info = info;
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        return Task.CompletedTask;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        // Starts again at the first friend on each opening. An empty list would throw here, which
        // is why the info must hold at least one.
        ShowNextNewFriend(_info.FriendInfos[_activeIndex = 0]);
        return base.OnOpenAsync(token);
    }

    void ShowNextNewFriend(FriendInfo friend)
    {
        _sounds.Post("AUE_SOCIAL_FRIENDREQUEST_ACCEPTED");
        FriendName.SetTerm("InviteFriends/InviteFriends_FriendAccepted", ("PARAM_VALUE", friend.UserName));
        (Crest.Source, Portrait.Source) = (friend.CrestTexture, friend.ProfileTexture ?? _player.DefaultProfilePicture);
        SetShown(true);
        Particles.Play(Bursts.Confetti, new(720, 1000));
        _bus.Publish(new SocialReferNewFriendViewAnalyticEvent(_friends.GetFriendsCount(), friend.UserName, nameof(ESocialNotificationType.fullscreen)));
    }

    void OnTouch()
    {
        // One press may arrive from both the button and the whole surface. The first call disables
        // Continue, so the second stops here and no friend is skipped; touches during the pause
        // stop here too.
        if (!Continue.IsEnabled || !IsOpen) return;
        SetShown(false);
        Detached.Run(CheckForNextFriend);
    }

    async Task CheckForNextFriend()
    {
        // Closing the view cancels the pause, and then neither the next friend nor OnCompleted
        // follows.
        await _frames.Delay(PauseSeconds, CloseCancellationToken);
        // With two friends, the first touch moves the index to 1 and shows the second; the next
        // touch makes it 2, which equals the count, and completes.
        if (++_activeIndex < _info.FriendInfos.Count) ShowNextNewFriend(_info.FriendInfos[_activeIndex]);
        else _info.OnCompleted?.Invoke();
    }

    void SetShown(bool isShown)
    {
        Animator.Set("Show", isShown);
        Continue.IsEnabled = isShown;
    }
}
