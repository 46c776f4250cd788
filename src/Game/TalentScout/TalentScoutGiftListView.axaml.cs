/*
 * Builds both lists of gifts on opening and lets the player share an unclaimed one again. Buttons
 * don't act themselves but tell the service through Tell; its SentGiftsUpdated event then comes
 * back to ShowSharing, which refreshes the buttons without rebuilding the rows.
 */
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.TalentScout;

/// <summary>The gifts that the player has sent, as they were when it opened: those on their way, whose link he can share again, and those that have arrived.</summary>
public partial class TalentScoutGiftListView : VelmoraBaseView
{
    const double SHARE_AGAIN_TIMER = 10;

    [Inject] readonly TalentScoutService _scout = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly Frames _frames = null!;

    public TalentScoutGiftListView() => InitializeComponent();

    protected override void OnInjected()
    {
        Close.Click += (_, _) => _scout.Tell(new(GiftListEventKind.Close));
        ToScout.Click += (_, _) => _scout.Tell(new(GiftListEventKind.Close));
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        // Closing cuts the wait in Share short, so its Reset is not sent; this makes such gifts
        // shareable again.
        foreach (var gift in _scout.SentGifts) gift.CanShareAgain = !gift.Data.Claimed;
        Empty.IsVisible = _scout.SentGifts.Count == 0;
        SentTitle.IsVisible = Fill(Sent, claimed: false);
        ClaimedTitle.IsVisible = Fill(Claimed, claimed: true);
        _scout.SentGiftsUpdated += ShowSharing;
        // Without this each opening would add another handler, and the service would go on calling
        // a closed view.
        CloseCancellationToken.Register(() => _scout.SentGiftsUpdated -= ShowSharing);
        return base.OnOpenAsync(token);
    }

    bool Fill(RecyclingGrid rows, bool claimed)
    {
        List<SentGift> gifts = [.. _scout.SentGifts.Where(gift => gift.Data.Claimed == claimed)];
        rows.Show(gifts, CreateRow, (row, gift) => row.Init(gift));
        return rows.IsVisible = gifts.Count > 0;
    }

    TalentScoutGiftItem CreateRow()
    {
        var row = _instantiator.Instantiate<TalentScoutGiftItem>();
        // The gift is read at the click, as Init gives it to the row only after creation.
        row.ShareAgain.Click += (_, _) => Detached.Run(() => Share(row.Gift!));
        return row;
    }

    async Task Share(SentGift gift)
    {
        _scout.Tell(new(GiftListEventKind.ShareAgain, gift));
        // After 10 seconds Reset follows for the same gift, even if others were shared meanwhile.
        await _frames.Delay(SHARE_AGAIN_TIMER, CloseCancellationToken);
        _scout.Tell(new(GiftListEventKind.Reset, gift));
    }

    void ShowSharing()
    {
        // Claimed rows are passed over, as their share button is hidden.
        foreach (var row in Sent.Children.OfType<TalentScoutGiftItem>()) row.ShowSharing();
    }
}
