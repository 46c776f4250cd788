using Newtonsoft.Json;
using Velmora.Game.App;

namespace Velmora.Game.Backend;

/// <summary>What the player has won for one thing, and what waits on the server until he claims it.</summary>
public sealed class PendingRewardBundle
{
    static readonly Dictionary<string, RewardPurpose> Purposes = new()
    {
        ["MATCH_REWARDS"] = RewardPurpose.Match,
        ["SHOP_REWARDS"] = RewardPurpose.Purchase,
        ["SWAP_REWARD"] = RewardPurpose.Swap,
        ["TIER_PROGRESSION"] = RewardPurpose.Tier,
        ["CLUB_PROGRESSION"] = RewardPurpose.ClubLevel,
        ["DUELO_XEVENT"] = RewardPurpose.VersusEvent,
        ["ROTATING_EVENT_REWARD"] = RewardPurpose.PartnerEvent,
        ["COLLECTION_REWARD"] = RewardPurpose.Album,
        ["TALENT_SCOUT"] = RewardPurpose.Scout,
        ["TALENT_SCOUT_GIFT_CLAIMED"] = RewardPurpose.ScoutGift,
        ["FTUE_COMPLETION"] = RewardPurpose.Welcome,
    };

    [JsonProperty("bundleId")]
    public string Id { get; set; } = "";

    /// <summary>The server's name for what it was won for.</summary>
    public string BundleKind { get; set; } = "";

    /// <summary>Which one of that kind: the match, the tier, the event.</summary>
    public string SourceId { get; set; } = "";

    public List<PendingReward> Rewards { get; set; } = [];

    [JsonIgnore]
    public RewardPurpose Purpose => IsStep ? PurposeOfStep : Purposes.GetValueOrDefault(BundleKind);

    /// <summary>Whether it is a step of a track, whose id is its source.</summary>
    [JsonIgnore]
    public bool IsStep => BundleKind == "REWARD_TRACK_TASK";

    RewardPurpose PurposeOfStep => SourceId.Split('/', '-') switch
    {
        ["season", ..] => RewardPurpose.Season,
        ["loose", ..] => RewardPurpose.LooseStep,
        ["league", var league, ..] when league == $"{GameConstants.Ftue.FTUE_LEAGUE_ID}" => RewardPurpose.FirstLeague,
        _ => RewardPurpose.Track,
    };
}

public sealed class PendingReward
{
    public string Id { get; set; } = "";
    public string BundleId { get; set; } = "";
    public bool Claimed { get; set; }
    public RewardEntry Reward { get; set; } = new();
}
