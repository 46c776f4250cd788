using Avalonia.Media;
using Newtonsoft.Json;
using Velmora.Game.Matches;
using Velmora.Game.Rewards;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Seasons;

/// <summary>How each league's ground looks, and what is said of goals and results. The lines are terms.</summary>
public sealed class QuickMatchVisualConfig
{
    public VisualConfig DefaultVisualConfig { get; init; } = new();
    public VisualConfigPerLeague[] VisualConfigPerLeagueList { get; init; } = [];

    // the first whose condition holds is taken
    public ResultConditionConfig[] WinResultConditionConfigs { get; init; } = [];
    public ResultConditionConfig[] DrawResultConditionConfigs { get; init; } = [];
    public ResultConditionConfig[] LossResultConditionConfigs { get; init; } = [];

    public string WinDefaultLoc { get; init; } = "";
    public string DrawDefaultLoc { get; init; } = "";
    public string LoseDefaultLoc { get; init; } = "";

    /// <summary>So many matches of a season get the plain line in any case.</summary>
    public int MinMatchBeforeUsingConditions { get; init; } = 2;

    public int DefaultLocPercentageChance { get; init; } = 50;

    public string[] GoalsInMatchLocs { get; init; } = [];
    public string[] StreakGoalsLocs { get; init; } = [];
    public string[] TakesTheLeadLocs { get; init; } = [];
    public string[] RandomLocs { get; init; } = [];
    public string[] RareLocs { get; init; } = [];
    public int StreakGoalsRequirement { get; init; } = 2;
    public int GoalsInMatchRequirement { get; init; } = 3;
    public int RandomPercentageChance { get; init; } = 15;
    public int RarePercentageChance { get; init; } = 2;

    public VisualConfig GetVisualConfigForLeague(string? leagueName) =>
        Array.Find(VisualConfigPerLeagueList, entry => entry.LeagueName == leagueName)?.VisualConfig ?? DefaultVisualConfig;

    /// <param name="matchNumber">In the season, from 1.</param>
    public (string Term, ResultStateValue State) GetResultLocalizationTerm(IReadOnlyList<EventData> events, EMatchResult result, int matchNumber, Random random)
    {
        var (conditions, plain) = result switch
        {
            EMatchResult.Win => (WinResultConditionConfigs, (WinDefaultLoc, ResultStateValue.Win)),
            EMatchResult.Draw => (DrawResultConditionConfigs, (DrawDefaultLoc, ResultStateValue.Draw)),
            _ => (LossResultConditionConfigs, (LoseDefaultLoc, ResultStateValue.Loss)),
        };
        return matchNumber > MinMatchBeforeUsingConditions && Roll(random) > DefaultLocPercentageChance
            && Array.Find(conditions, condition => condition.Evaluate(events)) is { } found
            ? (found.GetRandomLoc(random), found.ResultAnimatorState)
            : plain;
    }

    /// <summary>Most goals get none.</summary>
    public string? GetCardPerformanceTerm(CardPerformanceInfo scorer, bool isComeback, Random random)
    {
        var roll = Roll(random);
        var terms = isComeback ? TakesTheLeadLocs
            : scorer.StreakGoal == StreakGoalsRequirement ? StreakGoalsLocs
            : scorer.TotalGoalInMatch == GoalsInMatchRequirement ? GoalsInMatchLocs
            : roll <= RarePercentageChance ? RareLocs
            : roll <= RandomPercentageChance ? RandomLocs
            : [];
        return terms.Length == 0 ? null : terms[random.Next(terms.Length)];
    }

    static int Roll(Random random) => random.Next(101);

    public sealed class VisualConfig
    {
        /// <summary>Seeds of stadiums: a season's matches take turns in them.</summary>
        public string[] Backgrounds { get; init; } = [];

        /// <summary>The colours of the flashes and the confetti in the stands.</summary>
        [JsonProperty(ItemConverterType = typeof(ColorJsonConverter))]
        public Color[] CrowdGradient { get; init; } = [];

        /// <summary>The seed of the stadium that stands for the league at home.</summary>
        public string HomeScreenStadium { get; init; } = "";

        [JsonConverter(typeof(ColorJsonConverter))]
        public Color GlowColor { get; init; }
    }

    public sealed record VisualConfigPerLeague(string LeagueName, VisualConfig? VisualConfig);
}
