using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>One round of the event for pairs: what scores in it, and what each rank wins.</summary>
public sealed class Event
{
    public string Id { get; set; } = "";
    public int EventId { get; set; }
    public LeaderboardEventType ActivityType { get; set; }
    public string Name { get; set; } = "";
    public string LocalizationKeyName { get; set; } = "";
    public DateTime? StartTime { get; set; }
    public DateTime? EndTime { get; set; }
    public List<RankReward> RankRewards { get; set; } = [];

    /// <summary>Whole hours: 0 from an hour before the end to an hour after it. -1 without an end.</summary>
    public int RemainingHours(DateTime now) => EndTime is { } end ? (int)(end - now).TotalHours : -1;
}

public sealed record RankReward(int Rank, RewardEntry Reward);

[JsonConverter(typeof(OpenEnumConverter))]
public enum LeaderboardEventType
{
    None = 0,
    WIN_LEAGUE_MATCH = 1,
    PLACE_CARD_IN_COLLECTION = 2,
    REDEEM_CARD_PACK = 3,
    UPGRADE_CARD = 4,
    BUY_ANY_ITEM = 5,
    BUY_APLAYER = 6,
    WIN_ANY_MATCH = 7,
    WIN_DIVISION_MATCH = 8,
}
