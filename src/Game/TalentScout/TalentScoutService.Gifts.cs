using System.Threading.Channels;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.TalentScout;

/// <summary>Gifts that the player has sent, and those that reach him by a link. A gift's id is never logged: whoever has it can take the card.</summary>
public sealed partial class TalentScoutService
{
    const string RECEIVER_IS_SENDER = "Sender cannot claim the gift", ALREADY_CLAIMED = "Talent scout gift already claimed";
    const double SecondsBetweenPolls = 60;

    int _giftLoads;

    /// <summary>There while the list is open. What is written while a link is being shared waits its turn.</summary>
    Channel<GiftListEvent>? _giftListEvents;

    /// <summary>A row of the open list may, or may no longer, be shared.</summary>
    public event Action? SentGiftsUpdated;

    public IReadOnlyList<SentGift> SentGifts { get; private set; } = [];

    /// <summary>What the screen has still to show.</summary>
    public Queue<OpenedGift> OpenedGifts { get; } = [];

    public void Tell(GiftListEvent happened) => _giftListEvents?.Writer.TryWrite(happened);

    /// <summary>Takes the gift that the waiting link names, and has the screen show what came of it.</summary>
    public async Task HandleGiftReceivedFromDeeplink()
    {
        if (!_links.IsDeepLink || _links.Target != EGameState.TalentScout) return;
        var (giftId, signOut) = (_links.Data, _signOut.Token);
        _links.DeeplinkUsed();
        if (giftId == "") return;
        var answer = await _queries.Send(new RedeemTalentScoutGiftQuery(giftId));
        if (signOut.IsCancellationRequested) return;
        foreach (var error in answer.Errors) TinyLog.Error("TalentScoutService::HandleGiftReceivedFromDeeplink : redeem gift error : " + error.Text);
        var refused = new OpenedGift(ShowAlreadyClaimedError: Says(ALREADY_CLAIMED), ShowReceiverIsSenderError: Says(RECEIVER_IS_SENDER));
        // he may have taken it himself, and the answer got lost
        if (answer.Data != null || refused.ShowAlreadyClaimedError) _bus.Publish(new FootballersReceivedEvent());
        if (answer.Data is { } gift)
        {
            _bus.Publish(new TalentScoutAnalyticEvent(ETalentScoutEvent.ReceiveGift, gift.IsTopDrop, gift.Card.OverallRating, gift.Card.UserCardId, gift.Price.Currency, gift.Price.Price));
            Show(new(gift.Card, gift.SenderData));
        }
        else if (refused != new OpenedGift()) Show(refused);
        else _toasts.ShowNotification(new(ToastNotificationType.Error, answer.IsReached ? "TalentScout/Error_Gift_Unknown" : "TalentScout/Error_Gift_Open"));

        bool Says(string text) => answer.Errors.Any(error => error.Text.Contains(text));
    }

    /// <summary>For developers: looks like a gift, and gives nothing.</summary>
    public void SetUpMockGiftReceived()
    {
        if (_player.GetFootballerReserve() is { Count: > 0 } reserve) Show(new(reserve[Random.Shared.Next(reserve.Count)].CardData, new() { Username = "My Best Friend" }));
    }

    /// <summary>The list takes the screen's place until it is closed, or the player is led elsewhere.</summary>
    public async Task PopGiftListWithinTalentScoutGameStateScope()
    {
        if (_giftListEvents != null) return;
        var (token, events) = (_talentScoutGameStateCt, _giftListEvents = Channel.CreateUnbounded<GiftListEvent>());
        try
        {
            using var topBar = _bars.TopBarVisibility.Borrow(false);
            await _views.ShowViewAsync(EViewKey.GiftList, token);
            while (await events.Reader.ReadAsync(token) is { Kind: not GiftListEventKind.Close } happened) await Answer(happened);
        }
        finally
        {
            _giftListEvents = null;
            if (!token.IsCancellationRequested) await _views.ShowViewAsync(EViewKey.TalentScout, token);
        }
    }

    async Task Answer(GiftListEvent happened)
    {
        if (happened.Gift is not { } gift) return;
        if (happened.Kind == GiftListEventKind.Reset) gift.CanShareAgain = true;
        else if (gift.CanShareAgain) gift.CanShareAgain = !await Share(gift.Data.Id);
        else TinyLog.Error("Cannot share again");
        SentGiftsUpdated?.Invoke();
    }

    Task<bool> Share(string giftId) =>
        _share.ShareTextAsync($"{Terms.Get("TalentScout/TalentScout_Sharing_PreLinkText")} \n {_endpoints.Current.TalentScoutLinkPrefix}{giftId}", "");

    void Show(OpenedGift gift)
    {
        OpenedGifts.Enqueue(gift);
        Tell(new(GiftListEventKind.Close));
        if (_views.TryGetView<TalentScoutView>(EViewKey.TalentScout, out var screen)) screen.HandleGiftReceivedFromDeeplink();
    }

    /// <summary>Of loads that overlap, the last one holds.</summary>
    async Task CreateAndUpdateGiftList()
    {
        var (load, signOut) = (++_giftLoads, _signOut.Token);
        if ((await _queries.Send(new GetUserSentGiftsQuery(GiftStatusFilter.ANY))).Data is not { } gifts)
        {
            TinyLog.Warning("TalentScoutService::InitializeAsync : sent gift recommendation completed with error");
            return;
        }
        List<SentGift> loaded = [];
        foreach (var gift in gifts)
            loaded.Add(SentGifts.FirstOrDefault(known => known.Data.Id == gift.Id && known.Data.Claimed == gift.Claimed)
                ?? new(gift, await _cache.LoadTextureFromUrl(gift.ReceiverProfilePictureUrl)));
        if (load == _giftLoads && !signOut.IsCancellationRequested) SentGifts = loaded;
    }

    async Task HandleClaimedGiftsAsync(CancellationToken token)
    {
        while (true)
        {
            await _frames.DelayUnscaled(SecondsBetweenPolls, token);
            try
            {
                if (await HasNewClaimedGift() && !token.IsCancellationRequested) await _rewards.UpdatePendingRewards();
                await UpdateUnClaimedRewardFromGifts(token);
            }
            catch (Exception failure) when (!token.IsCancellationRequested)
            {
                EngineLog.Exception(failure);
            }
        }
    }

    /// <summary>The server is only asked while a gift is on its way.</summary>
    async Task<bool> HasNewClaimedGift()
    {
        var waiting = SentGifts.Where(gift => !gift.Data.Claimed).Select(gift => gift.Data.Id).ToHashSet();
        if (waiting.Count > 0) await CreateAndUpdateGiftList();
        return SentGifts.Any(gift => gift.Data.Claimed && waiting.Contains(gift.Data.Id));
    }

    /// <summary>Claims the thanks for each gift that has arrived, in this run or before it, and tells who took it.</summary>
    async Task UpdateUnClaimedRewardFromGifts(CancellationToken token)
    {
        foreach (var bundle in _rewards.GetTalentScoutGiftClaimedRewardBundles())
        {
            token.ThrowIfCancellationRequested();
            if (await Claim(bundle.Id) is not { Count: > 0 } given) continue;
            await UpdateRewardTrack(token);
            if (!SentGifts.Any(gift => gift.Data.Id == bundle.SourceId && gift.Data.Claimed)) await CreateAndUpdateGiftList();
            if (SentGifts.FirstOrDefault(gift => gift.Data.Id == bundle.SourceId) is not { } arrived) continue;
            if (await _views.ShowViewAsync<TalentScoutToastNotificationView>(EViewKey.TalentScoutToastNotification, token) is { } toast)
                await toast.ShowTaskAsync(arrived.Data.ReceiverUsernameId ?? "", arrived.Texture, AmountOf(TALENT_SCOUT_POINTS, given));
        }
    }
}
