/*
 * Makes the records of invitations, leaderboards, the partner event and player profiles. Each
 * method maps one message, or none for Explore, straight to a name and its keys, without shared
 * helpers, state or sending. Keys that recur, such as friendCount and hours_left, are written out
 * in each record, so renaming one means changing every place.
 */
using Velmora.Game.Social;

namespace Velmora.Game.Analytics;

/// <summary>Invitations, leaderboards, the partner event and profiles.</summary>
public static partial class AnalyticsEvents
{
    /// <summary>
    /// Unlike the acceptance below, the view also tells which kind of notification led to it.
    /// </summary>
    public static AnalyticsEvent SocialReferNewFriendView(SocialReferNewFriendViewAnalyticEvent m) =>
        new("refer-newFriendView", ("friendCount", m.FriendCount), ("friend", m.Friend), ("notificationType", m.NotificationType));
    public static AnalyticsEvent SocialReferMessageAccept(SocialReferMessageAcceptAnalyticEvent m) =>
        new("refer-textMessage-accept", ("friendCount", m.FriendCount), ("friend", m.Friend));
    public static AnalyticsEvent SocialReferGenerateLink(SocialReferGenerateLinkAnalyticEvent m) => new("refer-rewardTrack-generateLink", ("friendCount", m.FriendCount));
    public static AnalyticsEvent SocialReferOpenRewardTrack(SocialReferOpenRewardTrackAnalyticEvent m) =>
        new("refer-homeScreen-tapToOpenRewardTrack", ("friendCount", m.FriendCount));
    /// <summary>
    /// The three best scores have a key each, next to the player's own rank and score, so one
    /// record shows the gap to the top without a second query.
    /// </summary>
    public static AnalyticsEvent LeaderboardViewed(LeaderboardViewedAnalyticEvent m) => new("leaderboard-view",
        ("type", m.LeaderboardType), ("player_rank", m.LeaderboardRank), ("player_score", m.LeaderboardScore), ("rank_1_score", m.LeaderboardRank1Score),
        ("rank_2_score", m.LeaderboardRank2Score), ("rank_3_score", m.LeaderboardRank3Score), ("player_last_rank", m.LeaderboardLastRank));
    public static AnalyticsEvent UnlockLeaderboard(UnlockLeaderboardAnalyticEvent m) => new("rotatingEvent-unlock", ("event_name", m.Name), ("hours_left", m.HoursLeft));
    /// <summary>
    /// Has only the hours left and no event_name, as do the two partner code records apart from the
    /// share method. They can't be assigned to an event by their own keys.
    /// </summary>
    public static AnalyticsEvent LeaderboardEventAssistant(LeaderboardEventAssistantAnalyticEvent m) => new("rotatingEvent-brisaBlurb-popup", ("hours_left", m.HoursLeft));
    public static AnalyticsEvent LeaderboardEventViewed(LeaderboardEventViewedAnalyticEvent m) =>
        new("rotatingEvent-homeScreen-tap", ("event_name", m.Name), ("hours_left", m.HoursLeft), ("has_partner", m.HasPartnered));
    /// <summary>
    /// Rank and has_reward are sent side by side as the message gives them; neither is worked out
    /// from the other here.
    /// </summary>
    public static AnalyticsEvent LeaderboardEventClaimed(LeaderboardEventClaimedAnalyticEvent m) =>
        new("rotatingEvent-rewardClaim", ("event_name", m.Name), ("rank", m.Rank), ("has_partner", m.HasPartnered), ("has_reward", m.HasReward));
    public static AnalyticsEvent LeaderboardEventPartneredConfirmed(LeaderboardEventPartneredConfirmedAnalyticEvent m) =>
        new("partnerUp-code-confirm", ("hours_left", m.HoursLeft));
    public static AnalyticsEvent LeaderboardEventPartnerCodeShared(LeaderboardEventPartnerCodeSharedAnalyticEvent m) =>
        new("partnerUp-code-share", ("hours_left", m.HoursLeft), ("share_method", m.Method));
    public static AnalyticsEvent PlayerProfileViewed(PlayerProfileViewedAnalyticEvent m) => new("userProfile-tapToView", ("username", m.Username));
    public static AnalyticsEvent Explore() => new("explore-view");
    public static AnalyticsEvent ExploreProfiles(ExploreProfilesAnalyticEvent m) => new("explore-featured-viewProfiles", ("num_views", m.NbViews));
    /// <summary>
    /// One name for all interactions: what the player did is in action, so counts of a single kind
    /// have to filter by that value.
    /// </summary>
    public static AnalyticsEvent ExploreProfileInteraction(ExploreProfileInteractionAnalyticEvent m) =>
        new("explore-profile-interaction", ("username", m.Username), ("action", m.Action), ("follows", m.FollowsCount), ("likes", m.LikesCount));
    /// <summary>
    /// All seven keys are sent whatever was edited, and what names the field that changed. An edit
    /// that leaves the card alone still carries the from and to values of its message, nulls
    /// included, so read what first.
    /// </summary>
    public static AnalyticsEvent EditProfile(EditProfileAnalyticEvent m) => new("explore-myProfile-edit",
        ("what", m.ModifiedField), ("from_player", m.FromPlayerName), ("from_edition", m.FromEdition), ("from_ovr", m.FromOVR), ("to_player", m.ToPlayerName),
        ("to_edition", m.ToEdition), ("to_ovr", m.ToOVR));
}
