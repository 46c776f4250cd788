namespace Velmora.Game.Social;

public enum ESocialNotificationType
{
    modal = 0,
    fullscreen = 1,
}

/// <param name="NotificationType">The name of an <see cref="ESocialNotificationType"/>.</param>
public readonly record struct SocialReferNewFriendViewAnalyticEvent(int FriendCount, string Friend, string NotificationType);

public readonly record struct SocialReferGenerateLinkAnalyticEvent(int FriendCount);

public readonly record struct SocialReferOpenRewardTrackAnalyticEvent(int FriendCount);
