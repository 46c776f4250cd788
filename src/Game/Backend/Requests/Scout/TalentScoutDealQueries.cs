/*
 * Covers the scout's offers from loading to buying: one request loads the cards, refresh prices
 * and events, and others refresh, buy, reject or unlock. Loading and refreshing share
 * ScoutSelection.Deal and both fill TalentScoutRecommendations. Buying, rejecting and unlocking
 * work on a recommendation's id taken from such an answer. The scout's own reward track is loaded
 * by a separate request.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>The scout's cards, what new ones cost, and his events.</summary>
public sealed class GetTalentScoutRecommendationQuery() : BackendQuery<TalentScoutRecommendations>(
    "rewardTracks.talentScoutRecommendations",
    $$"""query RewardTracks { rewardTracks { talentScoutRecommendations { {{ScoutSelection.Deal}} events { id name isActive startTime endTime } } } }""")
{
    public override bool IsQuiet => true;
}

/// <summary>Other cards for a price, or for a video that was watched. The answer has no events.</summary>
public sealed class RefreshTalentScoutRecommendationQuery(CurrencyType currency) : BackendMutation<TalentScoutRecommendations>(
    "rewardTracks.refreshTalentScoutRecommendations",
    $$"""
    mutation RewardTracks($input:RefreshTalentScoutRecommendationInput!) { rewardTracks { refreshTalentScoutRecommendations(input:$input) { {{ScoutSelection.Deal}} } } }
    """,
    new { input = new { currencyType = App.DataUtil.CurrencyTypeToCurrencyFilter(currency) } });

/// <summary>Answers with the recommendation's id.</summary>
public sealed class PurchaseTalentScoutRecommendationQuery(string recommendationId, CurrencyType currency) : BackendMutation<string>(
    "rewardTracks.purchaseTalentScoutRecommendation.recommendationId",
    "mutation RewardTracks($input:BuyTalentScoutRecommendationInput!) { rewardTracks { purchaseTalentScoutRecommendation(input:$input) { recommendationId } } }",
    ScoutSelection.Paying(recommendationId, currency))
{
    /// <summary>
    /// The answer holds only an id, so the bought card itself has to come from elsewhere.
    /// </summary>
    public override bool IsQuiet => true;
}

/// <summary>Tells the server of a card that was passed. The scout's screen keeps those to itself.</summary>
public sealed class RejectTalentScoutRecommendationQuery(string recommendationId) : BackendMutation<string>(
    "rewardTracks.rejectTalentScoutRecommendation.recommendationId",
    "mutation RewardTracks($input:RejectTalentScoutRecommendationInput!) { rewardTracks { rejectTalentScoutRecommendation(input:$input) { recommendationId } } }",
    new { input = new { recommendationId } })
{
    public override bool IsQuiet => true;
}

/// <summary>
/// Answers with the whole recommendation, in the same fields as in a deal, so the caller can put it
/// in place of the locked one without loading the deal again.
/// </summary>
public sealed class UnlockTalentScoutRecommendationSlotQuery(string recommendationId, CurrencyType currency) : BackendMutation<Recommendation>(
    "rewardTracks.unlockTalentScoutRecommendationSlot",
    $$"""
    mutation RewardTracks($input:UnlockTalentScoutRecommendationInput!) { rewardTracks { unlockTalentScoutRecommendationSlot(input:$input) { {{ScoutSelection.Recommendation}} } } }
    """,
    ScoutSelection.Paying(recommendationId, currency))
{
    public override bool IsQuiet => true;
}

/// <summary>
/// Selects the same track and task fields as GetUserRewardTracksQuery, but reads a single track
/// instead of a list and takes no kind. Its reward values are limited to amounts and pack names.
/// </summary>
public sealed class GetTalentScoutRewardTracksQuery() : BackendQuery<UserRewardTrack>(
    "rewardTracks.userTalentScoutRewardTrack",
    $$"""
    query RewardTracks { rewardTracks { userTalentScoutRewardTrack {
      {{RewardSelection.Track}}
      tasks { {{RewardSelection.Task}} objectiveType rewards { {{RewardSelection.AmountOrPack}} } }
      rewards { {{RewardSelection.AmountOrPack}} }
    } } }
    """)
{
    public override bool IsQuiet => true;
}

/// <summary>
/// Nulls in the answer are skipped, so the two lists below stay empty rather than null. Events has
/// no default: a missing or null field leaves it null, and an empty array gives an empty list.
/// After a refresh it is null, so keep the events loaded before instead of overwriting them.
/// </summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class TalentScoutRecommendations
{
    /// <summary>
    /// The server calls these recommendations, so the JSON name has to be given.
    /// </summary>
    [JsonProperty("recommendations")]
    public List<Recommendation> CardDrop { get; set; } = [];

    public List<TalentScoutPrice> RefreshPrices { get; set; } = [];

    /// <summary>None when the server hasn't told; empty when there are none.</summary>
    public List<TalentScoutEvent>? Events { get; set; }
}

/// <summary>
/// The JSON names stand on the constructor's parameters, through which the record is built when it
/// is read. EndDateTime is null for an event sent without an end.
/// </summary>
public sealed record TalentScoutEvent(
    string Id, string Name, bool IsActive, [JsonProperty("startTime")] DateTime StartDateTime, [JsonProperty("endTime")] DateTime? EndDateTime);
