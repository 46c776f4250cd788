namespace Velmora.Game.Matches;

/// <summary>A division match has begun with its pre-match screens.</summary>
public readonly record struct MatchStartedEvent;

/// <summary>A division match has reached its result.</summary>
public readonly record struct MatchCompletedEvent;

/// <summary>A goal has been shown. The home score is the player's.</summary>
/// <param name="Time">The goal's minute, as it was shown.</param>
public readonly record struct UpdatedMatchScoreEvent(int HomeScore, int AwayScore, string Time);

/// <param name="LoadTime">Seconds from the search to a match that is ready.</param>
public readonly record struct MatchFoundAnalyticEvent(float LoadTime);

public readonly record struct PlayMatchAnalyticEvent(GameMode GameMode, string Location, int TeamOvr = 0, int TeamStamina = 0, string? LeagueName = null);

public readonly record struct MatchStartedAnalyticEvent(int TeamOvr, int TeamStamina);

public readonly record struct HalfTimeReachedAnalyticEvent(int UserGoalsScored, int UserGoalsConceded);

/// <param name="UserMatchSkip">How often the player hurried the match.</param>
public readonly record struct MatchEndedAnalyticEvent(int UserGoalsScored, int UserGoalsConceded, int UserMatchSkip);

public enum GameMode
{
    DIVISIONS = 0,
    LEAGUES = 1,
    FTUE_GAME_1 = 2,
    FTUE_GAME_2 = 3,
    FTUE_GAME_3 = 4,
}

/// <summary>The player has made a substitution at half time.</summary>
public readonly record struct SubButtonClicked;

/// <summary>The server won't let the squad play.</summary>
public readonly record struct MatchSquadErrorsAnalyticEvent(long Code, string Title, string Message);
