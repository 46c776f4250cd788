namespace Velmora.Game.Social;

public readonly record struct PlayerProfileViewedAnalyticEvent(string Username);

public readonly record struct ExploreProfileInteractionAnalyticEvent(string Username, string Action, int LikesCount, int FollowsCount);

public readonly record struct EditProfileAnalyticEvent(
    string ModifiedField, string FromPlayerName, string FromEdition, int FromOVR, string ToPlayerName, string ToEdition, int ToOVR);

/// <summary>The player has opened the feed of other clubs.</summary>
public readonly record struct ExploreAnalyticEvent;

/// <summary>He has left it, after so many profiles.</summary>
public readonly record struct ExploreProfilesAnalyticEvent(int NbViews);
