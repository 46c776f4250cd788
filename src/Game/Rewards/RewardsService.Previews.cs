/*
 * Turns a bundle, tier, club level, reward list or task into the picture, title and amount shown
 * for it. The GetRewardPreview overloads pick one reward with Headline and a ranking, pass it to
 * Describe, and add what belongs to their source, such as the claim sound. Describe settles on one
 * key with KeyOf and asks RewardConfig and GetLocalizedRewardKind about it. A tier or level
 * without rewards of its own is looked up among the pending bundles, so its preview depends on the
 * last UpdatePendingRewards. GetSingleCardRewardData and OpenCardPackPreview ask the server
 * instead.
 */
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Shop;
using static Velmora.Game.Rewards.RewardKinds;

namespace Velmora.Game.Rewards;

/// <summary>Pictures and names of rewards. Of several, a preview shows the first one of the kind that stands highest in its source's ranking.</summary>
public sealed partial class RewardsService
{
    /// <summary>
    /// The order decides, not the amount: a bundle with 500 Coins and 10 Gems is shown as Gems. A
    /// kind missing from a ranking is passed over, so a bundle of boosters alone gives an empty
    /// preview.
    /// </summary>
    static readonly string[] BundleRanking = [CardPack, StageCurrency, Gems, Coins, TalentTokens, Supporters, EventTokens];
    static readonly string[] TierRanking = [CardPack, Gems, Coins, Supporters, EventTokens];
    static readonly string[] ClubLevelRanking = [LeagueUnlock, CardPack, Gems, Coins, Supporters, EventTokens, StaminaBooster, InjuryBooster];
    static readonly string[] ListRanking = [LeagueUnlock, CardPack, StageCurrency, Gems, Coins, Supporters, EventTokens, StaminaBooster, InjuryBooster, TalentTokens];
    /// <summary>
    /// The same order as ListRanking, but without LeagueUnlock and StageCurrency: a task that gives
    /// only those has no preview.
    /// </summary>
    static readonly string[] TaskRanking = [CardPack, Gems, Coins, Supporters, EventTokens, StaminaBooster, InjuryBooster, TalentTokens];

    static readonly Dictionary<string, string> RewardTypeToLocalizationKey = new()
    {
        [Coins] = "Enums/REWARDS_COINS",
        [Gems] = "MarketMenu/TabGems",
        [Supporters] = "Enums/REWARDS_CLUB_SUPPORTERS",
        [EventTokens] = "Enums/REWARDS_EVENT_TOKENS",
        [TalentTokens] = "Enums/TalentTokens",
        [StaminaBooster] = "Boosters/Titles/stamina_one",
        [InjuryBooster] = "Boosters/Titles/injury_one",
        [StageCurrency] = "Enums/WorldStageToken",
        [WeeklyPoints] = "Rewards/Titles/WEEKLY_GOAL_POINTS",
        [ShopCoins] = "Enums/REWARDS_COINS",
        [LeagueTierUnlock] = "Rewards/Titles/LEAGUE_TIER_UNLOCK",
        [LeagueBoost] = "Rewards/Titles/LEAGUE_STAT_BOOSTS",
    };

    public RewardConfig RewardConfig => RewardUtils.RewardConfig;

    /// <summary>An empty preview when the bundle isn't known, or holds nothing to show.</summary>
    public RewardPreview GetRewardPreview(string bundleId, bool inHighDefinition = false)
    {
        // A bundle that isn't known becomes an empty list, so both cases end in the same empty
        // preview.
        if (Headline(GetPendingRewardBundle(bundleId)?.Rewards ?? [], pending => pending.Reward.RewardKind, BundleRanking) is not { } first) return new();
        return Describe(first.Reward, inHighDefinition) with { PendingRewardInfo = first };
    }

    /// <param name="category">A kind of reward, or the key of a pack.</param>
    public RewardPreview GetRewardPreview(string category, int amount, bool inHighDefinition = false) => new()
    {
        Sprite = GetSpriteForCategory(category, amount, inHighDefinition),
        CardPackSticker = RewardConfig.GetCardPackStickerSprite(category),
        RewardType = GetLocalizedRewardKind(category),
        Amount = category == CardPack ? 0 : Math.Max(1, amount),
    };

    public RewardPreview GetRewardPreview(DivisionTier tierData, bool inHighDefinition = false)
    {
        // Only an empty list sends the search to the pending bundles, and there BundleRanking
        // applies instead of TierRanking.
        if (tierData.Rewards.Count == 0) return GetRewardPreview(GetRewardBundleId(tierData), inHighDefinition);
        return Headline(tierData.Rewards, reward => reward.Kind, TierRanking) is { } first ? Describe(first.Kind, first.Value, inHighDefinition) : new();
    }

    /// <summary>
    /// Null only when the level has rewards and none of their kinds is ranked. With an empty list
    /// the pending bundle answers, and that preview can be empty but isn't null.
    /// </summary>
    public RewardPreview? GetRewardPreview(ClubLevel clubProgressionLevelData, bool inHighDefinition = false)
    {
        if (clubProgressionLevelData.Rewards.Count == 0) return GetRewardPreview(GetRewardBundleId(clubProgressionLevelData), inHighDefinition);
        if (Headline(clubProgressionLevelData.Rewards, reward => reward.Kind, ClubLevelRanking) is not { } first) return null;
        return Describe(first.Kind, first.Value, inHighDefinition) with { ClaimSoundEvent = SoundOf(first.Kind, first.Value), ClubProgressionRewardInfo = first };
    }

    /// <summary>
    /// Null for an empty list as well as for one without a ranked kind, so callers must check
    /// before they read the preview.
    /// </summary>
    public RewardPreview? GetRewardPreview(IReadOnlyList<RewardEntry> rewards, bool inHighDefinition = false) =>
        Headline(rewards, reward => reward.RewardKind, ListRanking) is { } first
            ? Describe(first, inHighDefinition) with { ClaimSoundEvent = SoundOf(first.RewardKind, first.RewardValue.Name), RewardInfo = first }
            : null;

    public RewardPreview? GetRewardPreview(RewardTrackTask rewardTrackTask, bool inHighDefinition = false)
    {
        if (Headline(rewardTrackTask.Rewards, reward => reward.RewardKind, TaskRanking) is not { } first) return null;
        var whole = Describe(first, inHighDefinition);
        // Built anew instead of with a copy, so the sticker, CardPackName and RewardKind that
        // Describe found are left behind.
        return new() { Sprite = whole.Sprite, RewardType = whole.RewardType, Amount = whole.Amount, ClaimSoundEvent = SoundOf(first.RewardKind, first.RewardValue.Name) };
    }

    /// <summary>
    /// The picture of event tokens depends on the team chosen at the time of the call, because
    /// LookOf may replace the category.
    /// </summary>
    public Sprite? GetSpriteForCategory(string category, int quantity = -1, bool inHighDefinition = false) => RewardConfig.GetSprite(LookOf(category), inHighDefinition, quantity);

    public Color GetShineColor(string rewardType) => RewardConfig.GetShineColor(LookOf(rewardType));

    /// <param name="rewardKind">A kind of reward, or the key of a pack.</param>
    public string GetLocalizedRewardKind(string rewardKind) =>
        rewardKind == LeagueUnlock ? LeagueUnlock
        : RewardTypeToLocalizationKey.TryGetValue(rewardKind, out var term) ? Terms.Get(term)
        : RewardUtils.PacksEditionConfig.TryGetLocalizedPackTitle(rewardKind, out var title) ? title
        : rewardKind;

    /// <summary>
    /// LeagueUnlock has no case of its own here: it isn't in the table, so it goes on to the pack
    /// titles and, without a title, comes back unchanged.
    /// </summary>
    public string GetEnglishLocalizedRewardKind(string rewardKind) =>
        RewardTypeToLocalizationKey.TryGetValue(rewardKind, out var term) ? Terms.GetEnglish(term)
        : RewardUtils.PacksEditionConfig.TryGetLocalizedPackTitle(rewardKind, out var title, englishByDefault: true) ? title
        : rewardKind;

    /// <summary>Coins for a kind that isn't among them.</summary>
    public DDRewardKind GetRewardKind(string rewardKind) => Enum.IsDefined(typeof(DDRewardKind), rewardKind) ? Enum.Parse<DDRewardKind>(rewardKind) : DDRewardKind.COINS;

    /// <summary>The card that a footballer has in an edition; none when the server doesn't tell it.</summary>
    public async Task<CardData?> GetSingleCardRewardData(int playerId, string edition)
    {
        // The pattern wants data and a list of errors that is there and empty: a card that comes
        // together with an error is dropped.
        if (await _queries.Send(new GetCardByPlayerIdQuery(playerId, edition)) is not { Data: { } card, Errors: [] }) return null;
        // Changes the received card itself, so that its own rating and the one in its stats agree.
        card.OverallRating = card.Stats.OverallRating;
        return card;
    }

    /// <summary>Shows what can be in a pack, without a way to buy it.</summary>
    /// <param name="left">Ends when the player has left the place where he asked.</param>
    public async Task OpenCardPackPreview(string cardPackName, Action? closeCallback, CancellationToken left, bool showTimer = true, bool rewardPack = false)
    {
        // The preview is asked for by id and the caller has only the name, so this query must come
        // first. Both early returns only log: closeCallback is handed to the popup and isn't
        // called here.
        if (await _queries.Send(new GetPackFromNameQuery(cardPackName)) is not { Data: { } pack, Errors: [] })
        {
            TinyLog.Error("GetPackPreviewFromName failed to get pack from name " + cardPackName);
            return;
        }
        if ((await _queries.Send(new GetPackPreviewQuery(pack.Id))).Data is not { } preview)
        {
            TinyLog.Error("Failed to get pack preview for league pack " + cardPackName);
            return;
        }
        // The token goes to the view alone; the two queries before it don't get it.
        await _views.ShowViewAsync(EViewKey.SquadBuildingDailyDealPopup, new SquadBuildingDailyDealPopupInfo
        {
            DealType = SquadBuildingDailyDealPopupInfo.EDealType.LeagueCardPack,
            Pack = preview,
            MachineName = cardPackName,
            PackId = pack.Id,
            ShowCardPreview = true,
            ShowTimer = showTimer,
            RewardPack = rewardPack,
            OnCloseCallback = closeCallback,
        }, left);
    }

    /// <summary>
    /// The ranking is the outer loop and the rewards the inner one. Among Coins 100, Gems 5 and
    /// Gems 20, Gems 5 wins: the higher kind first, then the earlier entry. The search stops at the
    /// first hit.
    /// </summary>
    static T? Headline<T>(IReadOnlyList<T> rewards, Func<T, string> kindOf, string[] ranking) where T : class =>
        ranking.SelectMany(kind => rewards.Where(reward => kindOf(reward) == kind)).FirstOrDefault();

    /// <summary>
    /// Name serves as the key of a pack and Value as the amount. RewardKind is COINS also for a
    /// kind that DDRewardKind doesn't name, so it doesn't prove that the reward is coins.
    /// </summary>
    RewardPreview Describe(RewardEntry reward, bool inHighDefinition) =>
        Describe(reward.RewardKind, reward.RewardValue.Name, reward.RewardValue.Value, inHighDefinition) with
        {
            CardPackName = reward.RewardKind == CardPack ? reward.RewardValue.Name : null,
            RewardKind = GetRewardKind(reward.RewardKind),
        };

    /// <param name="value">An amount, or the key of a pack.</param>
    RewardPreview Describe(string kind, string value, bool inHighDefinition) => Describe(kind, value, int.TryParse(value, out var amount) ? amount : 0, inHighDefinition);

    /// <summary>
    /// The sprite is chosen by the raw amount, while the shown one is at least 1: Gems with a value
    /// that isn't a number ask for the sprite of 0 and show 1. A pack shows 0 whatever came in.
    /// </summary>
    RewardPreview Describe(string kind, string? packKey, int amount, bool inHighDefinition) => new()
    {
        Sprite = RewardConfig.GetSprite(KeyOf(kind, packKey), inHighDefinition, amount),
        CardPackSticker = kind == CardPack ? RewardConfig.GetCardPackStickerSprite(KeyOf(kind, packKey)) : null,
        RewardType = GetLocalizedRewardKind(KeyOf(kind, packKey)),
        Amount = kind == CardPack ? 0 : Math.Max(1, amount),
    };

    string? SoundOf(string kind, string? packKey) => RewardConfig.GetClaimSoundEvent(KeyOf(kind, packKey));

    /// <summary>
    /// A pack goes by its own key, or by its kind when it has none. Other kinds ignore packKey, so
    /// callers may pass whatever text came with the reward, even "250".
    /// </summary>
    static string KeyOf(string kind, string? packKey) => kind == CardPack ? packKey ?? kind : kind;

    /// <summary>The tokens of a versus event have the colours of the player's side.</summary>
    string LookOf(string category)
    {
        if (category != EventTokens || !_versus.IsTeamSelected) return category;
        // The event's names count only as a pair: if either is missing or empty, both sides take
        // the fixed names, so the two never mix.
        var (left, right) = _versus.GetActiveEventConfig() is { LeftTokenRewardName.Length: > 0, RightTokenRewardName.Length: > 0 } edition
            ? (edition.LeftTokenRewardName, edition.RightTokenRewardName)
            : ("duelo_left_team_event_tokens", "duelo_right_team_event_tokens");
        return _versus.TeamSide == TeamSide.Left ? left : right;
    }
}
