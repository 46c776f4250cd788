namespace Velmora.Game.Seasons;

/// <summary>Holds the season's replay, or lets it go on.</summary>
public readonly record struct PauseSeasonEvent(bool PauseSeason);

/// <summary>The tutorial's first match waits for its story.</summary>
public readonly record struct FtueLeagueMatchStartedPromptEvent;

public readonly record struct FtueLeagueMatchStoryEndedEvent;

/// <summary>The guide shall say the tutorial's present line.</summary>
public readonly record struct ShowBrisaDynamicDialogEvent(bool IsLastOne);

/// <summary>The player has hurried a season, for the first time since its screen opened.</summary>
/// <param name="Tier">Its number in the league.</param>
public readonly record struct LeagueTapToSkipAnalyticEvent(string Name, int Tier);

public readonly record struct LeagueSeasonFinishedAnalyticEvent(
    string Name, int Tier, bool TierKeySecured, int Wins, int Draws, int Losses, int Points, int PrestigePoints, int TeamOvr, int TeamStamina,
    string? SeasonOutcomeCategory, string? FeedbackGivenCategory);
