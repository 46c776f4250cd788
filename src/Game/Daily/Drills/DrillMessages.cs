using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Daily;

/// <summary>The drills of a new day have come, or the first ones.</summary>
public readonly record struct OnDailyReset;

/// <summary>Rows of the same day have moved.</summary>
public readonly record struct OnDailyUpdate(IReadOnlyList<DailyUpdate> Updates);

/// <summary>A new week has come, or the first one.</summary>
public readonly record struct OnWeeklyReset;

/// <summary>Milestones of the same week have moved.</summary>
public readonly record struct OnWeeklyUpdate(IReadOnlyList<WeeklyUpdate> Updates);

public sealed record DailyUpdate(DailyDrillsTaskData From, DailyDrillsTaskData To);

public sealed record WeeklyUpdate(WeeklyChallengeMilestone From, WeeklyChallengeMilestone To);

/// <summary>The drills' screen is open and filled.</summary>
public readonly record struct OnOpenDailyDrillsEvent;

/// <summary>The player wants to leave the drills for this state.</summary>
public readonly record struct OnCloseDailyDrillsEvent(EGameState GameState);

public readonly record struct DailyDrillsViewAnalyticEvent;

/// <summary>The player has asked what the week's bar is about.</summary>
public readonly record struct DrillRewardTrackTriggeredAnalyticEvent;

/// <param name="Key">See <see cref="WeeklyChallengeData.AnalyticKey"/>.</param>
/// <param name="DrillType">The objective.</param>
public readonly record struct DailyDrillsTaskCompletedAnalyticEvent(string Key, string DrillType);

public readonly record struct DailyDrillsAllTaskCompletedAnalyticEvent(string Key);

/// <param name="MilestoneReached">Its points.</param>
public readonly record struct DailyDrillsMilestoneReachedAnalyticEvent(int MilestoneReached);
