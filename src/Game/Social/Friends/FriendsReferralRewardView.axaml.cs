/*
 * Draws the steps it is given and passes closing and inviting to the callbacks in its info. Retry
 * fetches the tracks itself and draws them again through Show, the same path as the first drawing.
 */
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Social;

public sealed record FriendsReferralRewardViewInfo(IReadOnlyList<ReferralRewardElementInfo> ElementInfos, Action? OnClose = null, Func<Task>? OnInvite = null);

/// <summary>What friends bring, and the button that invites one.</summary>
public partial class FriendsReferralRewardView : VelmoraBaseView<FriendsReferralRewardViewInfo>
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly FriendsReferralService _friends = null!;

    /// <summary>
    /// Set before the view opens and cleared when it closes, so a late press on Close or Invite
    /// finds no callback and does nothing.
    /// </summary>
    FriendsReferralRewardViewInfo? _info;

    public FriendsReferralRewardView()
    {
        InitializeComponent();
        Close.Click += (_, _) => _info?.OnClose?.Invoke();
        Invite.Click += (_, _) => Detached.Run(() => _info?.OnInvite is { } invite ? Invite.WhileBusy(invite) : Task.CompletedTask);
        Retry.Click += (_, _) => Detached.Run(() => Retry.WhileBusy(FetchSteps));
    }

    protected override Task OnInitializeAsync(FriendsReferralRewardViewInfo info, CancellationToken token)
    {
        _info = info;
        (Ground.Club, Crest.Source) = (_player.GetUserClub()?.CrestId ?? "", _player.ClubCrest);
        Show(info.ElementInfos);
        return Task.CompletedTask;
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _info = null;
        return base.OnCloseAsync(isInstant, token);
    }

    async Task FetchSteps()
    {
        // A failed fetch leaves the service's tracks as they were, so Show then repeats the
        // earlier state: with no steps the missing message simply stays.
        await _friends.FetchRewardTracks();
        Show(_friends.GetReferralRewardElementInfos());
    }

    void Show(IReadOnlyList<ReferralRewardElementInfo> steps)
    {
        Missing.IsVisible = steps.Count == 0;
        // Show runs again after Retry, so the old elements must go first or the steps would appear
        // twice.
        Elements.Children.Clear();
        foreach (var step in steps)
        {
            var element = new FriendsReferralRewardElement();
            element.Initialize(step);
            Elements.Children.Add(element);
        }
    }
}
