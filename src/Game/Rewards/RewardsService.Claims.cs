using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Shop;
using Velmora.Game.UI;

namespace Velmora.Game.Rewards;

/// <summary>Claims. What the server gives is shown in the popup, or flies from a place on the stage into the top bar.</summary>
public sealed partial class RewardsService
{
    /// <summary>The server's word for a bundle that has been redeemed.</summary>
    public const string NotPending = "reward_not_pending";

    const double SecondsBetweenPacks = 1, SecondsForResult = 2;

    static readonly Dictionary<string, CurrencyType> FlyingCurrencies = new()
    {
        [RewardKinds.Coins] = CurrencyType.COINS,
        [RewardKinds.Gems] = CurrencyType.GEMS,
        [RewardKinds.TalentTokens] = CurrencyType.TALENT_TOKENS,
        [RewardKinds.StaminaBooster] = CurrencyType.StaminaRefill,
        [RewardKinds.InjuryBooster] = CurrencyType.InjuryHeal,
        [RewardKinds.StageCurrency] = CurrencyType.WORLD_STAGE_CURRENCY,
    };

    /// <summary>What stands above the popup for rewards that come unasked. All others the player has just pressed for.</summary>
    static readonly Dictionary<RewardPurpose, string> Titles = new()
    {
        [RewardPurpose.Match] = "Rewards/Titles/MATCH",
        [RewardPurpose.Season] = "Leagues/Menu/Reward_Title",
        [RewardPurpose.Purchase] = "Rewards/Titles/CARD_PACK",
        [RewardPurpose.Swap] = "Swaps/Title",
    };

    /// <summary>The bundles whose claim is on its way.</summary>
    readonly HashSet<string> _asked = [];

    /// <summary>Ends when nobody has the popup any more, nor waits for it.</summary>
    Task _popup = Task.CompletedTask;

    /// <summary>Ends when the player has seen all that came. A claim that fails at the server tells him so.</summary>
    /// <param name="showing">In the popup, unless something else is wanted.</param>
    public async Task<ClaimResult> ClaimReward(string bundleId, Showing? showing = null, ClaimReport? report = null)
    {
        var start = _frames.RealTime;
        if (GetPendingRewardBundle(bundleId) is not { } pending) return new(false, "Reward not available");
        if (pending.Rewards[0].Claimed || _asked.Contains(bundleId)) return new(false, "Reward already claimed", PendingRewardBundle: pending);
        var result = showing == Showing.InSeries && pending.Purpose == RewardPurpose.Match ? await FindResult(pending.SourceId) : null;
        if (await Redeem(pending) is not { } granted) return new(false, ClaimResult.BackendError, PendingRewardBundle: pending);

        var data = RewardUtils.GetRewardData(granted);
        data.MatchResult = result;
        await Present(data, granted, showing ?? Showing.Popup, Titles.GetValueOrDefault(pending.Purpose));

        if (data.IsCardPack()) _bus.Publish(new CardPackclaimedAnalyticEvent((float)(_frames.RealTime - start) * 1000, GetFirstPackName(pending), bundleId));
        report ??= new();
        if (report.IsSent) _bus.Publish(new RewardClaimedAnalyticEvent(granted, SourceOr(report.Source, pending.BundleKind), LevelText(report.Level), LevelText(report.ProgressionLevel)));
        return new(true, "", data.IsCardPack(), pending, granted, data);
    }

    public Task<ClaimResult> ClaimReward(DivisionTier tierData) => WithList(() => ClaimReward(GetRewardBundleId(tierData)));

    /// <param name="packKey">The pack looks like this one.</param>
    public Task<ClaimResult> ClaimReward(VersusEventData eventData, string packKey) => ClaimReward(GetRewardBundleId(eventData), new Showing.InPopup(PackKey: packKey));

    public Task<ClaimResult> ClaimRewardClubProgression(ClubLevel clubProgressionLevelData, Showing showing) =>
        WithList(() => ClaimReward(GetRewardBundleId(clubProgressionLevelData), showing, new(Level: clubProgressionLevelData.Id + 1)));

    public Task<ClaimResult> ClaimMatchRewards(string matchId, Showing? showing = null, string? customSource = null) =>
        ClaimReward(GetMatchRewardBundleId(matchId), showing, new(customSource));

    public Task<ClaimResult> ClaimSeasonReward(string rewardId, Showing showing, string? customSource = null) =>
        ClaimReward(GetLeagueRewardBundleId(rewardId), showing, new(customSource));

    /// <summary>A new player's welcome, if it waits.</summary>
    public async Task ClaimFreePackReward()
    {
        if (TryGetFtuePendingRewards(out var bundleId)) await ClaimReward(bundleId, report: new(FtueCompletion));
    }

    public Task ClaimAllMatchPendingRewards() => ClaimInARow(WonFor(RewardPurpose.Match), CancellationToken.None);

    /// <summary>What the player never got to see, because the game or the line broke off, and what no other screen shows.</summary>
    public async Task ClaimLeftovers(CancellationToken token)
    {
        RewardPurpose[] left = [RewardPurpose.Match, RewardPurpose.Season, RewardPurpose.Purchase, RewardPurpose.Swap];
        if (_player.GetFtueCompletionStatus()) left = [.. left, RewardPurpose.FirstLeague];
        var leftovers = left.SelectMany(WonFor).ToList();
        // the popup has no picture of a tier's key: the league shows it
        foreach (var key in leftovers.FindAll(IsTierKey))
        {
            leftovers.Remove(key);
            await ClaimReward(key.Id, Showing.Nothing);
        }
        if (leftovers.Count > 0) await ClaimInARow(leftovers, token);
        await ClaimLooseSteps();
        await ShowUnseen(UnseenRewards.Place.Home, Titles[RewardPurpose.Purchase], token);
    }

    /// <summary>Of a track that has ended, and boosters that now find room. The amounts are shown together, and packs are kept as any other.</summary>
    async Task ClaimLooseSteps()
    {
        List<Bundle> amounts = [];
        foreach (var step in WonFor(RewardPurpose.LooseStep).Where(step => !step.Rewards.TrueForAll(HasNoRoom)))
            amounts.AddRange((await ClaimReward(step.Id, Showing.Nothing)).Bundles?.Where(reward => reward.Kind != RewardKinds.CardPack) ?? []);
        foreach (var data in RewardUtils.Gather(amounts)) Unseen.Keep(data);
        // the player may have gone on meanwhile
        if (amounts.Count > 0) _player.RefreshWalletAfter(amounts.Select(reward => reward.Kind));
    }

    bool HasNoRoom(PendingReward won) => _player.IsBoosterCapReached(DataUtil.CurrencyFilterToCurrencyType(won.Reward.RewardKind));

    /// <summary>A pack that is the player's already comes again at home, until he has seen it. The tutorial has its own way with who comes back to it.</summary>
    public void KeepUnseen(params IEnumerable<RewardData?> given)
    {
        if (!_player.GetFtueCompletionStatus()) return;
        foreach (var one in given)
            if (one?.IsCardPack() == true) Unseen.Keep(one);
    }

    /// <param name="title">For packs.</param>
    /// <returns>False when there was nothing, or the player was taken elsewhere before he had seen all: the rest is kept for the next time.</returns>
    public async Task<bool> ShowUnseen(UnseenRewards.Place place, string? title = null, CancellationToken token = default)
    {
        var isSeen = false;
        if (Unseen.For(place).Count > 0) await InPopup(async () =>
        {
            foreach (var reward in Unseen.Gather(place))
                if (!(isSeen = !token.IsCancellationRequested && await ShowOne(reward, isBought: false, reward.IsCardPack() ? title : null))) return;
        });
        return isSeen;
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
            data.AddReward(RewardKinds.CardPack, cards.Count);
            reported.Add(new() { Kind = cardPackKey, Id = $"[{string.Join(", ", cards.Select(card => card.UserCardId))}] ", Value = { Value = 1 } });
        }
        if (gems > 0) data.AddReward(RewardKinds.Gems, gems);
        reported.Add(new() { Kind = RewardKinds.Gems, Value = { Value = gems } });
        await Show(data, Showing.Bought);
        if (isShopReward) _bus.Publish(new RewardClaimedAnalyticEvent(reported, SourceOr(customSource, ShopRewards)));
        return new(true);
    }

    /// <summary>For rewards that are the player's already.</summary>
    public Task Show(List<Bundle> given, Showing? showing = null) => Present(RewardUtils.GetRewardData(given), given, showing ?? Showing.Popup, title: null);

    /// <summary>For rewards that are the player's already.</summary>
    public Task Show(RewardData data, Showing.InPopup? how = null) => ShowInPopup(data, null, how ?? Showing.Popup, title: null);

    /// <summary>The popup's place has one owner at a time, who also closes it. Who comes meanwhile waits.</summary>
    async Task InPopup(Func<Task> present)
    {
        var (before, end) = (_popup, new TaskCompletionSource());
        _popup = end.Task;
        try
        {
            await before;
            await present();
            await _views.HideViewAsync(EViewKey.RewardsView);
        }
        finally
        {
            end.SetResult();
        }
    }

    /// <summary>A series has the popup already.</summary>
    Task InTurn(Showing showing, Func<Task> present) => showing == Showing.InSeries ? present() : InPopup(present);

    /// <summary>The popup stays open from the first to the last.</summary>
    Task ClaimInARow(List<PendingRewardBundle> bundles, CancellationToken token) => InPopup(async () =>
    {
        foreach (var bundle in bundles.TakeWhile(_ => !token.IsCancellationRequested)) await ClaimReward(bundle.Id, Showing.InSeries);
    });

    /// <summary>Of a match that the player has left: he hasn't seen how it ended. On a bad line the reward comes without it.</summary>
    async Task<string?> FindResult(string matchId)
    {
        var answer = _queries.Send(new GetFirstHalfTimeQuery(matchId));
        await Task.WhenAny(answer, _frames.DelayUnscaled(SecondsForResult));
        if (!answer.IsCompleted || (await answer).Data is not { } match) return null;
        var end = match.ScoreDatas.LastOrDefault();
        // each name is set apart: an Arabic one would turn the score round
        return $"\u2068{_player.GetUserClub()?.Name}\u2069  {end?.HomeScore ?? "0"} : {end?.AwayScore ?? "0"}  \u2068{match.AwaySquadName}\u2069";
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
        var signOuts = _signOuts;
        var answer = await Ask(pending.Id);
        if (signOuts != _signOuts) throw new OperationCanceledException("The player has signed out.");
        var refetch = UpdatePendingRewards();
        if (answer is not { Data: { } granted, Errors: [] })
        {
            // a day that ended meanwhile has paid it
            if (!answer.Errors.Any(error => error.Code == NotPending)) TellFailure();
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
    async Task TellCapReached(CurrencyType booster, Showing showing)
    {
        // nobody's turn waits for the server
        await _player.RefreshPlayerWallet();
        await InTurn(showing, async () =>
        {
            var (amount, cap) = _player.GetUserBoosterAmountAndCap(booster);
            if (await _views.ShowViewAsync(EViewKey.BoosterCapReached, new BoosterCapReachedInfo(booster, amount, cap)) is { } notice) await notice.Closed;
        });
    }

    async Task Present(RewardData data, List<Bundle> granted, Showing showing, string? title)
    {
        // a pack doesn't fly: it is opened
        if (showing is Showing.Flight && data.IsCardPack()) showing = Showing.Popup;
        if (showing != Showing.Nothing && data.List.Count == 0 && GetBooster(granted) is { } booster) await TellCapReached(booster, showing);
        else if (showing is Showing.InPopup how) await ShowInPopup(data, GetSecondPack(granted), how, title);
        else if (data.IsCardPack())
        {
            KeepUnseen(data, GetSecondPack(granted));
            _bus.Publish(new FootballersReceivedEvent());
        }
        if (showing is not Showing.Flight flight) return;
        // nobody would see it behind the popup
        await _popup;
        Fly(data, flight);
    }

    Task ShowInPopup(RewardData data, RewardData? secondPack, Showing.InPopup how, string? title)
    {
        // an empty popup would take the presses that are meant for the screen
        if (how.IsBought && !data.IsCardPack()) return Task.CompletedTask;
        if (how.PackKey is { Length: > 0 } look) data.CardPackKey = look;
        KeepUnseen(data, secondPack);
        var isKept = Unseen.Has(data);
        return InTurn(how, ShowAll);

        async Task ShowAll()
        {
            // it was shown among what had been left behind, while it waited for its turn
            if (isKept && !Unseen.Has(data)) return;
            if (!await ShowOne(data, how.IsBought, title) || secondPack == null) return;
            await _views.HideViewAsync(EViewKey.RewardsView);
            await _frames.Delay(SecondsBetweenPacks);
            await ShowOne(secondPack, how.IsBought, title);
        }
    }

    /// <summary>False when the popup was taken away, as by a change of screen.</summary>
    async Task<bool> ShowOne(RewardData data, bool isBought, string? title)
    {
        var popup = await _views.ShowViewAsync<RewardsPopupView>(EViewKey.RewardsView);
        if (popup != null)
        {
            Unseen.ForgetAmounts(data);
            await popup.ShowReward(data, isBought, title);
        }
        if (popup is { IsOpen: true })
        {
            Unseen.Forget(data);
            return true;
        }
        FetchWhatWasGiven(data.List.Select(entry => entry.Category));
        return false;
    }

    void Fly(RewardData data, Showing.Flight flight)
    {
        foreach (var (category, amount) in data.List)
            if (FlyingCurrencies.TryGetValue(category, out var currency))
                Detached.Run(() => _player.RefreshPlayerWalletWithPrediction(amount, currency, flight.Start, flight.Landed));
    }

    static RewardData? GetSecondPack(List<Bundle> granted) =>
        granted.Where(reward => reward.Kind == RewardKinds.CardPack).ElementAtOrDefault(1) is { } pack ? RewardUtils.GetRewardData([pack]) : null;

    static CurrencyType? GetBooster(List<Bundle> granted) =>
        granted.Exists(reward => reward.Kind == RewardKinds.StaminaBooster) ? CurrencyType.StaminaRefill
        : granted.Exists(reward => reward.Kind == RewardKinds.InjuryBooster) ? CurrencyType.InjuryHeal
        : null;

    static string? GetFirstPackName(PendingRewardBundle pending) =>
        pending.Rewards.Find(reward => reward.Reward.RewardKind == RewardKinds.CardPack)?.Reward.RewardValue.Name;

    static string SourceOr(string? customSource, string kind) => string.IsNullOrEmpty(customSource) ? kind : customSource;

    static string? LevelText(int? level) => level == null ? null : $"{level}";
}
