namespace Velmora.Game.Leagues;

/// <summary>The player has chosen a league. Climbing a tier doesn't count as that.</summary>
public readonly record struct LeagueSelectedEvent;

/// <summary>The server has told how the player stands in this league.</summary>
public readonly record struct LeagueStandingEvent(int LeagueId);

/// <summary>The player wants to hear the league's story again.</summary>
public readonly record struct LeagueOnboardingReplayEvent;

/// <summary>The league's squad has opened: the tutorial may point at it.</summary>
public readonly record struct FtueSquadBuildingReadyPromptEvent;

/// <summary>The player leaves the season for the league's squad.</summary>
public readonly record struct LeagueSubInitiatedEvent(bool TriggerStaminaPanel);

public readonly record struct LeagueSeasonEndedEvent(bool GoingToNextLeague, bool TriggerStaminaPanel);

/// <summary>The player has climbed a tier.</summary>
public readonly record struct LeagueUpgraded;

/// <summary>Sent only while the tutorial isn't finished.</summary>
public readonly record struct FtueTierUpgradeEvent(bool Success);

/// <param name="TierUnlocked">Its number in the league.</param>
public readonly record struct LeagueUpgradeTierAnalyticEvent(string Name, int TierUnlocked, int PrestigePoints);
