using System.Globalization;
using Avalonia.Media.Imaging;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>Knows which swaps are offered and how far the player has come with them. At the end of a schedule it fetches the next.</summary>
public sealed partial class SwapsService(
    QueryManager queries, PlayerManager player, RewardsService rewards, ToastNotificationService toasts, CacheService cache,
    PreferenceStore preferences, DateTimeUtil time, Frames frames, Bus bus) : ITickableService
{
    public const string SWAPS_SEEN_KEY = "CurrentSwapsSeen";

    const string COMPLETED_SWAP = "COMPLETED";

    sealed record CurrentSwapsSeen(DateTime CurrentSwapsEndTime);

    readonly TaskCompletionSource _signedIn = new();

    List<SwapDataConfig> _swapsData = [];
    List<ActiveSwaps> _activeSwaps = [];
    int _session;

    /// <summary>Another schedule has taken the place of the last.</summary>
    public event Action? OnSwapsRefreshedAfterTimerEnded;

    /// <summary>The server was asked for the schedule, whatever came of it.</summary>
    public bool IsInitialized { get; private set; }

    /// <summary>By rising id.</summary>
    public IReadOnlyList<ScheduledSwap> ScheduledSwaps => [.. _swapsData.Select(data => data.Swap)];

    public bool HasScheduledSwaps => _swapsData.Count > 0;

    public DateTime CurrentSwapsEndTime { get; private set; }

    /// <summary>Of the schedule, as far as it is asked for.</summary>
    public DateTime? NextEnd => IsInitialized && IsSignedIn ? CurrentSwapsEndTime : null;

    public IReadOnlyList<ActiveSwaps> ActiveSwaps => _activeSwaps;

    /// <summary>The swap that the screen has open.</summary>
    public ScheduledSwap? CurrentSwapData { get; private set; }

    /// <summary>The open attempt at it; none before its first card.</summary>
    public ActiveSwaps? CurrentActiveSwap => CurrentSwapData == null ? null : GetActiveSwapById(CurrentSwapData.Id);

    /// <summary>Its reward, when that is a named card.</summary>
    public CardData? CurrentSpecificPlayerCardData { get; private set; }

    bool IsSignedIn => queries.AuthToken != "" && player.IsInitialized;

    public async Task InitializeAsync(CancellationToken token)
    {
        if (IsInitialized) return;
        await _signedIn.Task.WaitAsync(token);
        await FetchScheduledSwaps();
        IsInitialized = true;
    }

    public void Tick()
    {
        if (_session != queries.Session) Forget();
        if (IsSignedIn) _signedIn.TrySetResult();
    }

    /// <summary>Asks for the next schedule.</summary>
    public async Task Refresh()
    {
        var end = CurrentSwapsEndTime;
        if (!await FetchScheduledSwaps() || CurrentSwapsEndTime <= end) return;
        _activeSwaps = [];
        OnSwapsRefreshedAfterTimerEnded?.Invoke();
        await FetchActiveSwaps(isQuiet: true);
    }

    /// <summary>False without a good answer: the attempts stay as they are known.</summary>
    public async Task<bool> FetchActiveSwaps(bool isQuiet = false)
    {
        var session = queries.Session;
        if (await queries.Send(new GetActiveSwapsQuery(isQuiet)) is not { Data: { } attempts, Errors: [] } || session != queries.Session) return false;
        _activeSwaps = attempts;
        return true;
    }

    public async Task SetCurrentSwapData(int swapId)
    {
        if (GetSwapData(swapId)?.Swap is not { } swap) return;
        (CurrentSwapData, CurrentSpecificPlayerCardData) = (swap, null);
        var card = await GetRewardCard(swap);
        if (CurrentSwapData == swap) CurrentSpecificPlayerCardData = card;
    }

    /// <summary>None when the reward is no named card, or the server doesn't tell it.</summary>
    public async Task<CardData?> GetRewardCard(ScheduledSwap swap) =>
        swap.Rewards is [{ RewardKind: RewardKinds.CardPlayerEdition, RewardValue: var card }, ..] && int.TryParse(card.PlayerId, CultureInfo.InvariantCulture, out var id)
            ? await rewards.GetSingleCardRewardData(id, card.Edition ?? "")
            : null;

    public Task<Bitmap?> GetSwapBackgroundImageAsync(ScheduledSwap swap) => cache.LoadTextureFromUrl(swap.Background);

    public SwapDataConfig? GetSwapData(int swapId) => _swapsData.Find(data => data.Swap.Id == swapId);

    /// <summary>The open attempt at a swap.</summary>
    public ActiveSwaps? GetActiveSwapById(int swapId) => _activeSwaps.Find(attempt => attempt.SwapId == swapId && attempt.Status != COMPLETED_SWAP);

    public int GetCompletedSwapById(int swapId) => _activeSwaps.Count(attempt => attempt.SwapId == swapId && attempt.Status == COMPLETED_SWAP);

    /// <summary>No attempt is left.</summary>
    public bool IsSwapCompleted(ScheduledSwap swap) => swap.RepeatsPerCycle > 0 && GetCompletedSwapById(swap.Id) >= swap.RepeatsPerCycle;

    public List<CardData> GetCardsFromSpecificSwaps(int swapId) => [.. GetActiveSwapById(swapId)?.PlacedCards ?? []];

    public List<CardData> GetCardsFromAllSwaps() => [.. _activeSwaps.SelectMany(attempt => attempt.PlacedCards)];

    public UserFootballer? GetUserFootballerFromPlacedCards(CardData card) => card.UserCardId is { } id ? player.GetFootballerByCardId(id) : null;

    /// <summary>Those in the open attempt at a swap.</summary>
    public List<UserFootballer> GetUserFootballersFromPlacedCards(int swapId) =>
        [.. GetCardsFromSpecificSwaps(swapId).Select(GetUserFootballerFromPlacedCards).OfType<UserFootballer>()];

    public bool AlreadySawCurrentSwaps() => (preferences.Read<CurrentSwapsSeen>(SWAPS_SEEN_KEY)?.CurrentSwapsEndTime ?? default) >= CurrentSwapsEndTime;

    public void UpdateCurrentSwapsSeen() => preferences.Write(SWAPS_SEEN_KEY, new CurrentSwapsSeen(CurrentSwapsEndTime));

    async Task<bool> FetchScheduledSwaps()
    {
        if (await queries.Send(new GetScheduleSwapsQuery()) is not { Data: { Swaps.Count: > 0 } schedule, Errors: [] })
        {
            TinyLog.Error("SwapsService::InitializeAsync : Problem fetching scheduled swaps from BE");
            return false;
        }
        _swapsData = [.. schedule.Swaps.OrderBy(swap => swap.Id).Select(swap => new SwapDataConfig(swap))];
        CurrentSwapsEndTime = schedule.EndTime;
        return true;
    }

    /// <summary>Somebody has signed in or out.</summary>
    void Forget() => (_session, _activeSwaps, CurrentSwapData, CurrentSpecificPlayerCardData) = (queries.Session, [], null, null);
}
