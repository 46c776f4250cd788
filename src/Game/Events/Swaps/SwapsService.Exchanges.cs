/*
 * Carries the exchanges of a swap to the server and folds the answers into the attempts that the
 * rest of the class reads. Cards are placed and removed one at a time; then the open attempt is
 * completed and its reward claimed. A completion without a good answer is settled by fetching the
 * attempts again, or, while the server can't be reached, by a loop in the background. Several
 * paths note the session number before they wait and stop when it has changed, so that one
 * player's answer isn't applied to the next.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>Cards go in and out, and at last for good.</summary>
public sealed partial class SwapsService
{
    public const float ToastSeconds = 4;

    const double SecondsBetweenTries = 60;

    /// <summary>False when the card didn't get in; the player has been told.</summary>
    public async Task<bool> AddPlayerToSlot(ScheduledSwap swap, CardData card)
    {
        // Taken before the first wait, because the player may sign out while the query or the
        // fetch runs. After a change of session neither a toast nor an update follows.
        var session = queries.Session;
        var answer = await queries.Send(new AddCardToSwapQuery(swap.Id, card.UserCardId!));
        // also after a refusal: the server may know the swap better
        if (answer.IsReached) await FetchActiveSwaps(isQuiet: true);
        if (session != queries.Session) return false;
        if (answer is not { Data: { } attempt, Errors: [] })
        {
            TinyLog.Error($"Error adding card {card.Player.LastName} to swap");
            toasts.ShowNotification(new(ToastNotificationType.Error, "Swaps/Toast/Adding_Player", Delay: ToastSeconds));
            return false;
        }
        var about = Describe(swap);
        bus.Publish(new SwapsPlacedCardAnalyticsEvent(about.SwapName, about.Difficulty, about.Repeatable, about.TimeLeftInHours, card.OverallRating));
        // Comes after the fetch on purpose: the attempt is replaced by its id, so one that the
        // fetch has already listed isn't added twice, and one that a failed fetch left out still
        // gets in.
        UpdateActiveSwap(attempt);
        Detached.Run(player.RefreshPlayerReserve);
        return true;
    }

    public async Task<bool> RemovePlayerFromSlot(ScheduledSwap swap, string userCardId)
    {
        if (GetActiveSwapById(swap.Id) is not { } attempt) return false;
        if (await queries.Send(new RemoveCardFromSwapQuery(attempt.Id, userCardId)) is not { Data: true, Errors: [] }) return false;
        // Done before the fetch, since a failed fetch keeps the known attempts, and the card would
        // then still lie in its slot.
        attempt.PlacedCards.RemoveAll(card => card.UserCardId == userCardId);
        await FetchActiveSwaps(isQuiet: true);
        Detached.Run(player.RefreshPlayerReserve);
        var about = Describe(swap);
        bus.Publish(new SwapsRemovedCardAnalyticsEvent(about.SwapName, about.Difficulty, about.Repeatable, about.TimeLeftInHours));
        return true;
    }

    /// <summary>Ends when the player has seen his reward, or was told why not. A reward that can't be claimed now keeps waiting.</summary>
    public async Task CompleteCurrentSwap(ScheduledSwap swap)
    {
        var session = queries.Session;
        // Null means that the player was told of the failure, or that FindOutLater has taken over,
        // so there is nothing to claim yet.
        if (await Complete(swap) is not { } completed || session != queries.Session) return;
        UpdateActiveSwap(completed);
        var isListed = await rewards.UpdatePendingRewards();
        // Tried even when the list of pending rewards couldn't be renewed. Either trouble leads to
        // the one toast that the reward waits.
        var claim = await rewards.ClaimReward(completed.RewardBundleId, Showing.Bought);
        if (!isListed || claim.Message == ClaimResult.BackendError) TellThatRewardWaits();
        await FetchActiveSwaps(isQuiet: true);
        SendSwapConfirmationAnalytic(swap, completed.PlacedCards, claim.RewardData?.CardPackCards ?? []);
        Detached.Run(player.RefreshPlayerReserve);
    }

    /// <summary>The rewards of completed swaps whose claim was cut off, also of a schedule that has ended.</summary>
    public async Task ClaimWaitingRewards(CancellationToken token)
    {
        if (!await rewards.UpdatePendingRewards()) return;
        // The token is looked at before each claim, so closing the screen stops the row between
        // two rewards and doesn't break off a claim under way.
        foreach (var waiting in rewards.WonFor(RewardPurpose.Swap).TakeWhile(_ => !token.IsCancellationRequested))
            await rewards.ClaimReward(waiting.Id, Showing.Bought);
    }

    public void SendSwapTileClickedAnalytic(ScheduledSwap swap) => bus.Publish(Describe(swap));

    /// <summary>
    /// Gives the completed attempt from the answer itself or, failing that, from what the server
    /// lists afterwards. Only when neither the query nor the fetch got through does it return null
    /// without a toast.
    /// </summary>
    async Task<ActiveSwaps?> Complete(ScheduledSwap swap)
    {
        if (GetActiveSwapById(swap.Id) is not { } attempt) return Failed();
        var answer = await queries.Send(new CompleteActiveSwapQuery(attempt.Id));
        if (answer is { Data: { } completed, Errors: [] }) return completed;
        // perhaps only the answer was lost
        if (await FetchActiveSwaps() || answer.IsReached) return await FindCompleted(attempt) ?? Failed();
        Detached.Run(() => FindOutLater(attempt, queries.Session));
        return null;
    }

    /// <summary>While the line is down nobody knows whether the cards have left, so nothing is promised until it is back.</summary>
    async Task FindOutLater(ActiveSwaps attempt, int session)
    {
        // Waits before it asks, so the first try comes 60 seconds after the failure. The session
        // is compared first in the condition, which keeps the loop from asking on behalf of
        // another player.
        do await frames.DelayUnscaled(SecondsBetweenTries);
        while (session == queries.Session && !await FetchActiveSwaps(isQuiet: true));
        if (session != queries.Session) return;
        await Task.WhenAll(player.RefreshPlayerReserve(), rewards.UpdatePendingRewards());
        if (!rewards.IsRewardClaimed(rewards.GetSwapRewardBundleId(attempt.Id))) TellThatRewardWaits();
    }

    /// <summary>The server no longer lists the attempts of a schedule that has ended: then only the waiting reward tells.</summary>
    async Task<ActiveSwaps?> FindCompleted(ActiveSwaps attempt)
    {
        // An attempt that is still listed decides by its status: any other than completed gives
        // null, which Complete turns into the failure toast.
        if (_activeSwaps.Find(known => known.Id == attempt.Id) is { } listed) return listed.Status == COMPLETED_SWAP ? listed : null;
        // Must run before the bundle id is looked up, as that id is sought among the rewards.
        // Without an id the swap counts as not completed.
        await rewards.UpdatePendingRewards();
        (attempt.Status, attempt.RewardBundleId) = (COMPLETED_SWAP, rewards.GetSwapRewardBundleId(attempt.Id));
        return attempt.RewardBundleId == "" ? null : attempt;
    }

    ActiveSwaps? Failed()
    {
        toasts.ShowNotification(new(ToastNotificationType.Error, "Swaps/Toast/Confirm_Swap", Delay: ToastSeconds));
        return null;
    }

    void TellThatRewardWaits() => toasts.ShowNotification(new(ToastNotificationType.Info, "Swaps/Toast/Reward_Waits", Delay: ToastSeconds));

    void UpdateActiveSwap(ActiveSwaps attempt)
    {
        var place = _activeSwaps.FindIndex(known => known.Id == attempt.Id);
        // An attempt not known yet is added only if its swap belongs to the present schedule, so a
        // late answer can't bring back a swap of the last one.
        if (place >= 0) _activeSwaps[place] = attempt;
        else if (GetSwapData(attempt.SwapId) != null) _activeSwaps.Add(attempt);
    }

    void SendSwapConfirmationAnalytic(ScheduledSwap swap, List<CardData> given, List<CardData> won)
    {
        var about = Describe(swap);
        // Average and Max throw on an empty row of numbers; DefaultIfEmpty puts a single 0 there
        // instead. Given cards rated 80 and 85 report 82.5, and a reward without cards reports 0
        // as its best.
        bus.Publish(new SwapsConfirmSwapAnalyticsEvent(
            about.SwapName, about.Difficulty, about.Repeatable, about.TimeLeftInHours,
            given.Select(card => (float)card.OverallRating).DefaultIfEmpty().Average(), given.Count, won.Count, won.Select(card => card.OverallRating).DefaultIfEmpty().Max()));
    }

    /// <summary>
    /// Hours left are rounded to one decimal and held at 0 or above: 90 minutes give 1.5, and an
    /// ended schedule gives 0.
    /// </summary>
    SwapsOverviewTileClickedAnalyticEvent Describe(ScheduledSwap swap) => new(
        Terms.GetEnglish(swap.TitleTerm), swap.Difficulty.ToString(), swap.IsRepeatable, Math.Max(0, MathF.Round((float)(CurrentSwapsEndTime - time.GetServerTime()).TotalHours, 1)));
}
