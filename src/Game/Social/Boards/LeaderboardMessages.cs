namespace Velmora.Game.Social;

/// <summary>The partner event has been fetched anew.</summary>
public readonly record struct UpdateWidget;

/// <summary>A board has come, or the player has seen his rank on it.</summary>
public readonly record struct LeaderboardNewsEvent;

public readonly record struct LeaderboardViewedAnalyticEvent(
    string LeaderboardType, string LeaderboardRank = "", string? LeaderboardLastRank = null, string LeaderboardScore = "",
    string LeaderboardRank1Score = "", string LeaderboardRank2Score = "", string LeaderboardRank3Score = "");

/// <summary>Home has shown the player that he takes part.</summary>
public readonly record struct UnlockLeaderboardAnalyticEvent(string Name, int HoursLeft);

/// <summary>The assistant has suggested a partner.</summary>
public readonly record struct LeaderboardEventAssistantAnalyticEvent(int HoursLeft);

public readonly record struct LeaderboardEventViewedAnalyticEvent(string Name, int HoursLeft, bool HasPartnered);

/// <summary>A finished event was closed, with or without a reward.</summary>
public readonly record struct LeaderboardEventClaimedAnalyticEvent(string Name, int Rank, bool HasReward, bool HasPartnered);

public readonly record struct LeaderboardEventPartneredConfirmedAnalyticEvent(int HoursLeft);

public readonly record struct LeaderboardEventPartnerCodeSharedAnalyticEvent(string Method, int HoursLeft);
