using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>A match of the player and, once it is played, how it went.</summary>
public sealed record UserFixture([JsonProperty("summary")] MatchSummary? MatchSummary, [JsonProperty("details")] MatchDetails? MatchDetails);

public sealed class MatchSummary
{
    public string Outcome { get; set; } = "";
    public int HomeFinalScore { get; set; }
    public int AwayFinalScore { get; set; }
    public List<MatchEvent> Events { get; set; } = [];
    public List<MatchGoal> Goals { get; set; } = [];
}

/// <param name="HomeScore">The home team scored it.</param>
public sealed record MatchGoal(
    string ScorerName, string ScorerFootballerId, bool HomeScore, string? AssistName, string? AssistFootballerId, string CurrentScore, int NarrativeMomentId);

public sealed record MatchEvent(string FootballerName, string FootballerId, string EventType, bool HomeEvent, int NarrativeMomentId);
