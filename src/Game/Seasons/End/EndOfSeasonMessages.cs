namespace Velmora.Game.Seasons;

/// <summary>A season has ended without a new reward of the league: the tutorial can have its word.</summary>
public readonly record struct SeasonEndFtuePromptEvent;

/// <param name="LeagueTier">The tier's number, or -1.</param>
/// <param name="PrestigeRank">Counts from 1.</param>
public readonly record struct LeaguePrestigeReachedAnalyticEvent(string LeagueName, int LeagueTier, int PrestigeRank, string PrestigeReward);
