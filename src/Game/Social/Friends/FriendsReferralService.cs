/*
 * Keeps the player's friends and reward tracks, and runs the ways in which they change: inviting,
 * accepting, checking for newcomers and claiming. A check takes the answers that PrepareCheck has
 * begun, or fetches them, and compares each friend's date with the last check. Newcomers are shown
 * first and rewards claimed after the last of them; without newcomers the claim follows at once.
 * NoteCheck then moves the date on, in memory and in the client state. Login and logout empty the
 * lists, and fetches drop answers that belong to an earlier session.
 */
using Avalonia.Media.Imaging;
using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Social;

public sealed record ReferralRewardElementInfo(string Status, int AmountOfFriends, string? RewardTitle, Sprite? RewardTexture);

public sealed record ReferralRewardCompletedInfo(string RewardBundleId, Sprite? RewardTexture);

public sealed record FriendInfo(Bitmap? CrestTexture, Bitmap? ProfileTexture, string UserName);

/// <summary>Tells of the player who has invited.</summary>
public sealed record AcceptInvitationInfo(bool IsAccepted, Bitmap? CrestTexture = null, Bitmap? ProfileTexture = null, string UserName = "");

/// <summary>Invites friends, takes invitations, presents those who have come, and claims what they have brought.</summary>
public sealed class FriendsReferralService : IDisposable
{
    readonly QueryManager _queries;
    readonly ClientGameStateService _clientState;
    readonly BackEndEndpointConfig _endpoints;
    readonly CacheService _cache;
    readonly RewardsService _rewards;
    readonly IViewService _views;
    readonly NativeShareService _sharing;
    readonly ToastNotificationService _toasts;
    readonly DateTimeUtil _time;
    readonly Bus _bus;
    readonly Bag _subscriptions = new();

    List<UserRewardTrack> _userRewardTracks = [];
    List<Friend> _friends = [];
    /// <summary>
    /// Kept so that ReleasePictures can unload the two textures handed out by AcceptFriendInvite.
    /// </summary>
    FriendInfo? _inviter;
    /// <summary>
    /// Requests begun by PrepareCheck. One check takes them and leaves null, so a later check
    /// fetches anew.
    /// </summary>
    Task<News>? _news;

    /// <summary>The latest check, which the server may not have stored yet.</summary>
    DateTime _noted;

    public FriendsReferralService(
        QueryManager queries, ClientGameStateService clientState, BackEndEndpointConfig endpoints, CacheService cache, RewardsService rewards,
        IViewService views, NativeShareService sharing, ToastNotificationService toasts, DateTimeUtil time, Bus bus)
    {
        (_queries, _clientState, _endpoints, _cache, _rewards) = (queries, clientState, endpoints, cache, rewards);
        (_views, _sharing, _toasts, _time, _bus) = (views, sharing, toasts, time, bus);
        // Cleared at both ends of a session, so one player's friends, tracks and dates don't reach
        // the next.
        bus.Subscribe<LogOutEvent>(_ => Clear()).AddTo(_subscriptions);
        bus.Subscribe<LoginEvent>(_ => Clear()).AddTo(_subscriptions);
    }

    IEnumerable<RewardTrackTask> Tasks => _userRewardTracks.SelectMany(track => track.Tasks);

    /// <summary>
    /// Counts the list last fetched: 0 before the first fetch and after Clear.
    /// </summary>
    public int GetFriendsCount() => _friends.Count;

    public List<ReferralRewardElementInfo> GetReferralRewardElementInfos() => [.. Tasks.Select(Describe)];

    /// <summary>One for each reward that waits: a step with several names its bundle as often.</summary>
    public List<ReferralRewardCompletedInfo> GetReferralRewardCompletedInfos() =>
        [.. from task in Tasks where task.Status == "COMPLETED" from reward in task.Rewards select new ReferralRewardCompletedInfo(task.RewardBundleId, PackTexture(reward))];

    public async Task FetchRewardTracks()
    {
        // Remembered before the wait and compared after it. If the player has changed meanwhile,
        // the answer belongs to the old session and must not fill the new one's tracks.
        var session = _queries.Session;
        var answer = await _queries.Send(new GetUserRewardTracksQuery(RewardTrackType.SOCIAL_REFERRALS));
        if (session != _queries.Session) return;
        if (answer.Data is { } tracks) _userRewardTracks = tracks.UserRewardTracks;
        else TinyLog.Error("Failed to fetch reward tracks");
    }

    /// <summary>False when the list stays as it was.</summary>
    public async Task<bool> FetchFriends()
    {
        var session = _queries.Session;
        var answer = await _queries.Send(new GetFriendsQuery());
        if (session != _queries.Session) return false;
        // Data alone is not enough: an answer that also carries errors is refused, and the earlier
        // list stays.
        if (answer is not { Data: { } list, Errors: [] })
        {
            TinyLog.Error("Failed to fetch friends");
            return false;
        }
        _friends = list.Friends;
        return true;
    }

    /// <summary>Asks for all that the next check needs, while home is still loading.</summary>
    public void PrepareCheck() => _news = FetchNews();

    /// <summary>Ends when the player has seen the new friends; without any, when the rewards are claimed.</summary>
    /// <param name="token">Ends when the player leaves home. What he hasn't seen by then waits for his return.</param>
    public async Task CheckForNewFriendsAndRewards(CancellationToken token = default)
    {
        // The exchange reads and empties the field in one step, so two checks can't take the same
        // prepared answers.
        var (askedAt, hasFriends, state) = await (Interlocked.Exchange(ref _news, null) ?? FetchNews());
        if (state == null) return;
        VelmoraBaseView? presentation = null;
        if (state.SocialLastCheckDateNewFriend is { } lastCheck)
        {
            // The later of the two dates counts. If the server still says 10:00 but 10:05 was
            // noted here, a friend since 10:03 has been seen and isn't shown again.
            var newcomers = hasFriends ? await GetNewFriendInfos(lastCheck > _noted ? lastCheck : _noted) : [];
            // Leaves before NoteCheck, so the newcomers are still new at the next check.
            if (token.IsCancellationRequested) return;
            if (newcomers.Count == 0) await ClaimCompleted(token);
            else presentation = await _views.ShowViewAsync(EViewKey.FriendsReferralAcceptedInvite, new FriendsReferralAcceptedInviteInfo(newcomers, CheckForNewFriendsCompleted), token);
        }
        else EngineLog.Log("Cannot parse last check date. Resetting social last check date.");
        // who has come since the question is new next time
        if (hasFriends) NoteCheck(_friends.Select(friend => friend.FriendSince).Append(askedAt).Max());
        await _views.UntilClosed(presentation, token);
    }

    public async Task<List<FriendInfo>> GetNewFriendInfos(DateTime lastCheck)
    {
        List<FriendInfo> newcomers = [];
        // The comparison is strict: a friend dated exactly at the last check is not new. Pictures
        // are loaded for one friend after another, and the order of the list is kept.
        foreach (var friend in _friends.FindAll(friend => friend.FriendSince > lastCheck)) newcomers.Add(await Picture(friend));
        return newcomers;
    }

    /// <summary>
    /// Called by the view after its last friend. The finally block hides the view even when
    /// fetching or claiming throws, since the view doesn't close itself.
    /// </summary>
    public void CheckForNewFriendsCompleted() => Detached.Run(async () =>
    {
        try
        {
            await CheckForRewards();
        }
        finally
        {
            await _views.HideViewAsync(EViewKey.FriendsReferralAcceptedInvite);
        }
    });

    public async Task CheckForRewards()
    {
        // Fetched again, as the lists may date from before the presentation. The claim then gets
        // no token and goes through all bundles.
        await FetchRewardTracks();
        await ClaimCompleted(CancellationToken.None);
    }

    /// <summary>Ends when the player has taken the text, or left it.</summary>
    public async Task InviteFriend()
    {
        var answer = await _queries.Send(new CreateUserInvitationQuery());
        if (answer.Errors is [var error, ..]) TinyLog.Error("Create User Invitation error : {0}", error.Text);
        // An error, a missing code and an empty code all end in the same toast, and nothing is
        // shared.
        if (answer is not { Data: { Length: > 0 } code, Errors: [] }) _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
        else await _sharing.ShareTextAsync($"{Terms.Get("InviteFriends/Friends_Sharing_PreLinkText")} \n {_endpoints.Current.FriendsReferralLinkPrefix}{code}", "");
    }

    /// <summary>The pictures in the answer last until <see cref="ReleasePictures"/>.</summary>
    public async Task<AcceptInvitationInfo> AcceptFriendInvite(string inviteCode)
    {
        var answer = await _queries.Send(new AcceptInvitationQuery(inviteCode));
        if (answer is not { Data: { } inviter, Errors: [] })
        {
            TinyLog.Error("{0}", answer.Errors is [var error, ..] ? $"Accept Friend Invitation error : {error.Text}" : "Accept Friend Invitation failed.");
            return new(IsAccepted: false);
        }
        _inviter = await Picture(inviter);
        // Moves the last check to now, so a friendship dated up to this moment, such as one just
        // made by accepting, isn't presented as a newcomer later.
        NoteCheck(_time.GetServerTime());
        return new(IsAccepted: true, _inviter.CrestTexture, _inviter.ProfileTexture, _inviter.UserName);
    }

    public void CloseFriendsReferralReward()
    {
        // The tracks are dropped on leaving, so they must be fetched before the steps can be shown
        // again.
        _userRewardTracks = [];
        _bus.Publish(new GameStateChangeEvent(EGameState.MainMenu));
    }

    /// <summary>
    /// Setting _news to null keeps a check from using requests prepared for another player. The
    /// inviter's pictures are not touched here; ReleasePictures handles them.
    /// </summary>
    public void Clear() => (_userRewardTracks, _friends, _news, _noted) = ([], [], null, default);

    public void ReleasePictures()
    {
        _cache.UnloadTexture(_inviter?.CrestTexture);
        _cache.UnloadTexture(_inviter?.ProfileTexture);
        _inviter = null;
    }

    public void Dispose() => _subscriptions.Dispose();

    async Task<News> FetchNews()
    {
        // The time is taken before the friends are asked for, so someone who joins during the
        // request isn't dated before the check. Friends and state are requested here and awaited
        // last, so they run beside the fetch of the tracks.
        var (askedAt, friends, state) = (_time.GetServerTime(), FetchFriends(), _clientState.GetClientGameState());
        await FetchRewardTracks();
        return new(askedAt, await friends, await state);
    }

    async Task ClaimCompleted(CancellationToken token)
    {
        // The infos name a bundle once for each reward, so a step with three rewards gives its
        // bundle three times. Distinct makes that one claim.
        var bundles = GetReferralRewardCompletedInfos().Select(info => info.RewardBundleId).Distinct().ToList();
        // a friend may have come since the list of what waits was fetched
        if (bundles.Count > 0) await _rewards.UpdatePendingRewards();
        // The token is asked before each bundle. A claim that has begun runs to its end, and the
        // remaining bundles stay completed for the next check.
        foreach (var bundle in bundles.TakeWhile(_ => !token.IsCancellationRequested)) await _rewards.ClaimReward(bundle);
    }

    void NoteCheck(DateTime time)
    {
        // Noted in memory at once, because the stored date is sent detached and a check may come
        // before it has arrived.
        _noted = time;
        Detached.Run(() => _clientState.UpdateClientGameState(state => state.SocialLastCheckDateNewFriend = time));
    }

    async Task<FriendInfo> Picture(Friend friend)
    {
        // Both pictures load at the same time, and the results keep the order of the calls: crest
        // first, profile second.
        var pictures = await Task.WhenAll(_cache.LoadTextureFromUrl(friend.Club?.CrestUrl), _cache.LoadTextureFromUrl(friend.ProfilePictureUrl));
        return new(pictures[0], pictures[1], friend.UserName);
    }

    static ReferralRewardElementInfo Describe(RewardTrackTask task)
    {
        // A step without rewards keeps its status and target but has neither title nor picture.
        // With several rewards, the first one stands for the step.
        if (task.Rewards is not [var reward, ..]) return new(task.Status, task.Target, null, null);
        RewardUtils.PacksEditionConfig.TryGetLocalizedPackTitle(PackKey(reward), out var title);
        return new(task.Status, task.Target, title, PackTexture(reward));
    }

    /// <summary>
    /// Card packs are looked up by their own name and other rewards by their kind. A pack without a
    /// name gives an empty key.
    /// </summary>
    static string PackKey(RewardEntry reward) => reward.RewardKind == RewardKinds.CardPack ? reward.RewardValue.Name ?? "" : reward.RewardKind;

    static Sprite? PackTexture(RewardEntry reward) => RewardUtils.PacksEditionConfig.TryGetPackTexture(PackKey(reward), out var texture) ? texture : null;

    /// <summary>
    /// What one round of requests has brought. HasFriends false means that _friends was not
    /// renewed, so no newcomers are sought and no date is noted; a null State ends the check at
    /// once.
    /// </summary>
    sealed record News(DateTime AskedAt, bool HasFriends, ClientGameStateObject? State);
}
