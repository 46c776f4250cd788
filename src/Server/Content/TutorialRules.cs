namespace Velmora.Server.Content;

/// <param name="StarLanes">A new player may pick among the best footballers of these lanes, from left to right.</param>
public sealed record TutorialRules(int StaminaRefills, string[] StarLanes, ScriptedMatch[] Matches);

/// <summary>A match of the classic tutorial. The player is the home side.</summary>
/// <param name="Opponent">The id of one of the world's elevens.</param>
public sealed record ScriptedMatch(string Id, string Opponent, string Coach, ScriptedGoal[] Goals);

/// <param name="Area">Where the scorer stands.</param>
public sealed record ScriptedGoal(int Minute, bool Home, string Area);
