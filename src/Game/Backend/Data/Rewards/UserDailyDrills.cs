using Newtonsoft.Json;

namespace Velmora.Game.Backend;

public enum DDStatusEnum
{
    ACTIVE = 0,

    /// <summary>Reached; the reward waits.</summary>
    COMPLETED = 1,
    CLAIMED = 2,
    LOCKED = 3,
}

public enum WeeklyChallengeType
{
    WeeklyGoals = 0,
    SpecialWeeklyChallenges = 1,
}

/// <summary>Whatever pays in the drills: a day, a week, a task, a milestone. As a text it is one line for each member, for the log.</summary>
public abstract record DDGoal
{
    public string Name { get; init; } = "";
    public DDStatusEnum Status { get; init; }
    public string? RewardBundleId { get; init; }
    public List<DDReward>? Rewards { get; init; }

    protected string Bundle => $"RewardBundleId : {RewardBundleId}\n";

    protected static string Listed<T>(string name, List<T>? entries) => string.Concat((entries ?? []).Select((entry, i) => $"{name}[{i}]\n{entry}\n"));
}

public abstract record DDPeriod : DDGoal
{
    public DateTime StartTime { get; init; }

    /// <summary>None when it has no end.</summary>
    public DateTime? ExpiryTime { get; init; }

    protected string Head => $"Name : {Name}\nStatus : {Status}\nStartTime : {StartTime} UTC\nExpiryTime : {ExpiryTime} UTC\n";
}

public abstract record DDStep : DDGoal
{
    public string Id { get; init; } = "";
    public int Progress { get; init; }
    public int Target { get; init; }

    protected string Tail => $"Status : {Status}\nProgress : {Progress}\nTarget : {Target}\n{Bundle}{Listed("Rewards", Rewards)}";
}

/// <summary>Its own reward is that for all the day's tasks.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed record UserDailyDrills : DDPeriod
{
    public List<DDTask> Tasks { get; init; } = [];

    public override string ToString() => Head + Bundle + Listed("Rewards", Rewards) + Listed("Tasks", Tasks);
}

[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed record UserWeeklyGoals : DDPeriod
{
    [JsonProperty("tasks")] public List<WeeklyChallengeMilestone> Milestones { get; init; } = [];
    public WeeklyChallengeType RewardTrackType { get; init; }

    public override string ToString() => Head + Listed("Milestones", Milestones) + Bundle + Listed("Rewards", Rewards);
}

public sealed record DDTask : DDStep
{
    [JsonProperty("objectiveType")] public string ObjectiveId { get; init; } = "";

    public override string ToString() => $"Id : {Id}\nName : {Name}\nObjectiveId : {ObjectiveId}\n{Tail}";
}

/// <summary>Its progress is the week's points.</summary>
public sealed record WeeklyChallengeMilestone : DDStep
{
    public override string ToString() => $"Id : {Id}\nName : {Name}\n{Tail}";
}

public sealed record DDReward(string RewardKind, DDRewardValueContent? RewardValue)
{
    public override string ToString() => $"RewardKind : {RewardKind}\nRewardValue : {RewardValue}\n";
}

/// <summary>An amount in digits, or the key of a pack.</summary>
public sealed record DDRewardValueContent(string? Value, string? Name)
{
    public override string ToString() => $"Value => {Value}\nName => {Name}\n";
}
