using Avalonia;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Shop;
using Velmora.Game.UI;

namespace Velmora.Game.Rewards;

/// <summary>Claims. What the server gives is shown in the popup, or flies from a place on the stage into the top bar.</summary>
public sealed partial class RewardsService
{
    const int NoLevel = -1;
    const double SecondsBetweenPacks = 1;

    static readonly Dictionary<string, CurrencyType> FlyingCurrencies = new()
    {
        [RewardKinds.Coins] = CurrencyType.COINS,
        [RewardKinds.Gems] = CurrencyType.GEMS,
        [RewardKinds.TalentTokens] = CurrencyType.TALENT_TOKENS,
        [RewardKinds.StaminaBooster] = CurrencyType.StaminaRefill,
        [RewardKinds.InjuryBooster] = CurrencyType.InjuryHeal,
        [RewardKinds.StageCurrency] = CurrencyType.WORLD_STAGE_CURRENCY,
    };

    /// <summary>The bundles whose claim is on its way.</summary>
    readonly HashSet<string> _asked = [];

    /// <summary>Ends when the player has seen all that came. A claim that fails at the server tells him so.</summary>
    /// <param name="lastReward">False keeps the popup's view open for the next claim.</param>
    /// <param name="cardPackOverride">The pack looks like this one.</param>
    /// <param name="customSource">Is reported in the place of the bundle's kind.</param>
    /// <param name="flyingCurrencyPosition">No popup: each currency flies from this place on the stage.</param>
    /// <param name="animCurrencyCallback">Called at the end of each flight.</param>
    /// <param name="isShopReward">A pack opens without the popup before it.</param>
    public async Task<ClaimResult> ClaimReward(
        string bundleId, int rewardLevel = NoLevel, bool lastReward = true, string? cardPackOverride = null, bool showPopup = true,
        string? customSource = null, int currentProgressionLevel = NoLevel, bool sendClaimAnalytics = true,
        Point? flyingCurrencyPosition = null, Action? animCurrencyCallback = null, bool isShopReward = false)
    {
        var start = _frames.RealTime;
        if (GetPendingRewardBundle(bundleId) is not { } pending) return new(false, "Reward not available");
        if (pending.Rewards[0].Claimed || _asked.Contains(bundleId)) return new(false, "Reward already claimed");
        if (await Redeem(pending) is not { } granted) return new(false, ClaimResult.BackendError);

        var data = RewardUtils.GetRewardData(granted, pending);
        var isSeen = showPopup || flyingCurrencyPosition != null;
        if (isSeen && data.List.Count == 0 && GetBooster(granted) is { } booster) await TellCapReached(booster);
        else if (showPopup && flyingCurrencyPosition == null) await Present(data, GetSecondPack(granted, pending), isShopReward, cardPackOverride);
        else if (data.IsCardPack()) _bus.Publish(new FootballersReceivedEvent());
        if (flyingCurrencyPosition is { } place) Fly(data, place, animCurrencyCallback);
        if (showPopup && lastReward) await _views.HideViewAsync(EViewKey.RewardsView);

        if (data.IsCardPack()) _bus.Publish(new CardPackclaimedAnalyticEvent((float)(_frames.RealTime - start) * 1000, GetFirstPackName(pending), bundleId));
        if (sendClaimAnalytics)
            _bus.Publish(new RewardClaimedAnalyticEvent(granted, SourceOr(customSource, pending.BundleKind), LevelText(rewardLevel), LevelText(currentProgressionLevel)));
        return new(true, "", data.IsCardPack(), pending, granted, data);
    }

    public Task<ClaimResult> ClaimReward(DivisionTier tierData) => WithList(() => ClaimReward(GetRewardBundleId(tierData)));

    public Task<ClaimResult> ClaimReward(RewardTrackTask rewardTrackTask, int rewardLevel, string? customSource, int currentProgressionLevel, Point? position = null) =>
        ClaimReward(rewardTrackTask.RewardBundleId, rewardLevel, customSource: customSource, currentProgressionLevel: currentProgressionLevel, flyingCurrencyPosition: position);

    public Task<ClaimResult> ClaimReward(VersusEventData eventData, string? cardPackOverride = null) =>
        ClaimReward(GetRewardBundleId(eventData), cardPackOverride: cardPackOverride);

    public Task<ClaimResult> ClaimRewardClubProgression(ClubLevel clubProgressionLevelData, bool showPopup, Point? position = null) =>
        WithList(() => ClaimReward(GetRewardBundleId(clubProgressionLevelData), clubProgressionLevelData.Id + 1, showPopup: showPopup, flyingCurrencyPosition: position));

    public Task<ClaimResult> ClaimMatchRewards(string matchId, bool showPopup = true, string? customSource = null) =>
        ClaimReward(GetMatchRewardBundleId(matchId), showPopup: showPopup, customSource: customSource);

    public Task<ClaimResult> ClaimSeasonReward(string rewardId, bool showPopup = false, string? customSource = null, Point? position = null) =>
        ClaimReward(GetLeagueRewardBundleId(rewardId), showPopup: showPopup, customSource: customSource, flyingCurrencyPosition: position);

    /// <summary>A new player's welcome, if it waits.</summary>
    public async Task ClaimFreePackReward()
    {
        if (TryGetFtuePendingRewards(out var bundleId)) await ClaimReward(bundleId, customSource: FtueCompletion);
    }

    /// <summary>One after the other. The popup's view stays open: the caller closes it.</summary>
    public Task ClaimAllMatchPendingRewards() => ClaimInARow(OfKind(MatchRewards), CancellationToken.None);

    /// <summary>The rewards of matches, seasons and swaps and the bought packs that the player never got to see, because the game or the line broke off.</summary>
    public async Task ClaimLeftovers(CancellationToken token)
    {
        List<PendingRewardBundle> leftovers = [.. OfKind(MatchRewards), .. OfKind(TrackTask).Where(IsLeftBehind), .. OfKind(ShopRewards), .. OfKind(SwapReward)];
        // the popup has no picture of a tier's key: the league shows it
        foreach (var key in leftovers.FindAll(IsTierKey))
        {
            leftovers.Remove(key);
            await ClaimReward(key.Id, showPopup: false);
        }
        if (leftovers.Count == 0) return;
        await ClaimInARow(leftovers, token);
        await _views.DestroyViewAsync(EViewKey.RewardsView);
    }

    public static bool IsTierKey(PendingRewardBundle bundle) => bundle.Rewards[0].Reward.RewardKind == RewardKinds.LeagueTierUnlock;

    /// <summary>Shows what the player has got already; the server isn't asked. Only a pack is seen: gems fly where they were bought.</summary>
    /// <param name="isShopReward">Reports the rewards as claimed.</param>
    public async Task<ClaimResult> ClaimShopRewards(List<CardData>? cards, string cardPackKey, int gems = 0, bool isShopReward = false, string? customSource = null)
    {
        var data = new RewardData();
        List<Bundle> reported = [];
        if (cards != null)
        {
            (data.CardPackKey, data.CardPackCards) = (cardPackKey, cards);
            reported.Add(new() { Kind = cardPackKey, Id = $"[{string.Join(", ", cards.Select(card => card.UserCardId))}] ", Value = { Value = 1 } });
        }
        if (gems > 0) data.AddReward(RewardKinds.Gems, gems);
        reported.Add(new() { Kind = RewardKinds.Gems, Value = { Value = gems } });
        await Show(data, isShopReward: true, cardPackOverride: null);
        await _views.HideViewAsync(EViewKey.RewardsView);
        if (isShopReward) _bus.Publish(new RewardClaimedAnalyticEvent(reported, SourceOr(customSource, ShopRewards)));
        return new(true);
    }

    async Task ClaimInARow(List<PendingRewardBundle> bundles, CancellationToken token)
    {
        foreach (var bundle in bundles.TakeWhile(_ => !token.IsCancellationRequested)) await ClaimReward(bundle.Id, lastReward: false);
    }

    /// <summary>A list that failed to come is asked for again before the claim.</summary>
    async Task<ClaimResult> WithList(Func<Task<ClaimResult>> claim)
    {
        if (PendingRewardBundles.Count > 0 || await UpdatePendingRewards()) return await claim();
        TellFailure();
        return new(false, ClaimResult.BackendError);
    }

    void TellFailure() => _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError", Delay: 4));

    async Task<List<Bundle>?> Redeem(PendingRewardBundle pending)
    {
        var answer = await Ask(pending.Id);
        var refetch = UpdatePendingRewards();
        if (answer is not { Data: { } granted, Errors: [] })
        {
            TellFailure();
            Detached.Run(() => CatchUpIfGiven(pending, refetch));
            return null;
        }
        Detached.Run(() => refetch);
        Detached.Run(_clubProgression.FetchUserClubProgression);
        // a list that came meanwhile has its own copy
        foreach (var reward in pending.Rewards.Concat(GetPendingRewardBundle(pending.Id)?.Rewards ?? [])) reward.Claimed = true;
        return granted;
    }

    async Task<BackendAnswer<List<Bundle>>> Ask(string bundleId)
    {
        _asked.Add(bundleId);
        try
        {
            return await _queries.Send(new ClaimRewardQuery(bundleId));
        }
        finally
        {
            _asked.Remove(bundleId);
        }
    }

    /// <summary>When only the answer was lost, the bundle is gone from the server's list, and what was in it is the player's.</summary>
    async Task CatchUpIfGiven(PendingRewardBundle pending, Task refetch)
    {
        var isListed = false;
        using (_bus.Subscribe<GetPendingRewardsEvent>(_ => isListed = true)) await refetch;
        if (!isListed || GetPendingRewardBundle(pending.Id) != null) return;
        FetchWhatWasGiven(pending.Rewards.Select(given => given.Reward.RewardKind));
        await _clubProgression.FetchUserClubProgression();
    }

    /// <summary>For rewards that the player doesn't get to see. Otherwise the popup asks, when he goes on.</summary>
    void FetchWhatWasGiven(IEnumerable<string> kinds)
    {
        _bus.Publish(new FootballersReceivedEvent());
        _player.RefreshWalletAfter(kinds);
    }

    /// <summary>The player can't hold more of the boosters that he has won, so there is nothing else to show.</summary>
    async Task TellCapReached(CurrencyType booster)
    {
        await _player.RefreshPlayerWallet();
        var (amount, cap) = _player.GetUserBoosterAmountAndCap(booster);
        if (await _views.ShowViewAsync(EViewKey.BoosterCapReached, new BoosterCapReachedInfo(booster, amount, cap)) is { } notice) await notice.Closed;
    }

    async Task Present(RewardData data, RewardData? secondPack, bool isShopReward, string? cardPackOverride)
    {
        if (!await Show(data, isShopReward, cardPackOverride) || secondPack == null) return;
        await _views.HideViewAsync(EViewKey.RewardsView);
        await _frames.Delay(SecondsBetweenPacks);
        await Show(secondPack, isShopReward, cardPackOverride);
    }

    /// <summary>False when the popup was taken away, as by a change of screen.</summary>
    async Task<bool> Show(RewardData data, bool isShopReward, string? cardPackOverride)
    {
        var popup = await _views.ShowViewAsync<RewardsPopupView>(EViewKey.RewardsView);
        if (popup != null) await popup.ShowReward(data, isShopReward, cardPackOverride);
        if (popup is { IsOpen: true }) return true;
        FetchWhatWasGiven(data.List.Select(entry => entry.Category));
        return false;
    }

    void Fly(RewardData data, Point from, Action? landed)
    {
        foreach (var (category, amount) in data.List)
            if (FlyingCurrencies.TryGetValue(category, out var currency))
                Detached.Run(() => _player.RefreshPlayerWalletWithPrediction(amount, currency, from, landed));
    }

    /// <summary>A season's step, or one that no track shows any more. All others wait where their track is shown.</summary>
    bool IsLeftBehind(PendingRewardBundle step) => step.SourceId.StartsWith("season-", StringComparison.Ordinal) || step.SourceId.StartsWith("loose/", StringComparison.Ordinal)
        || _player.GetFtueCompletionStatus() && step.SourceId.StartsWith($"league-{App.GameConstants.Ftue.FTUE_LEAGUE_ID}/", StringComparison.Ordinal);

    static RewardData? GetSecondPack(List<Bundle> granted, PendingRewardBundle pending) =>
        granted.Where(reward => reward.Kind == RewardKinds.CardPack).ElementAtOrDefault(1) is { } pack ? RewardUtils.GetRewardData([pack], pending) : null;

    static CurrencyType? GetBooster(List<Bundle> granted) =>
        granted.Exists(reward => reward.Kind == RewardKinds.StaminaBooster) ? CurrencyType.StaminaRefill
        : granted.Exists(reward => reward.Kind == RewardKinds.InjuryBooster) ? CurrencyType.InjuryHeal
        : null;

    static string? GetFirstPackName(PendingRewardBundle pending) =>
        pending.Rewards.Find(reward => reward.Reward.RewardKind == RewardKinds.CardPack)?.Reward.RewardValue.Name;

    static string SourceOr(string? customSource, string kind) => string.IsNullOrEmpty(customSource) ? kind : customSource;

    static string? LevelText(int level) => level == NoLevel ? null : $"{level}";
}
