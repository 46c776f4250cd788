namespace Velmora.Game.Social;

public enum ESocialNotificationType
{
    modal = 0,
    fullscreen = 1,
}

/// <param name="NotificationType">The name of an <see cref="ESocialNotificationType"/>.</param>
public readonly record struct SocialReferNewFriendViewAnalyticEvent(int FriendCount, string Friend, string NotificationType);

/// <summary>The player has taken a friend's invitation.</summary>
public readonly record struct SocialReferMessageAcceptAnalyticEvent(int FriendCount, string Friend);

public readonly record struct SocialReferGenerateLinkAnalyticEvent(int FriendCount);

public readonly record struct SocialReferOpenRewardTrackAnalyticEvent(int FriendCount);
