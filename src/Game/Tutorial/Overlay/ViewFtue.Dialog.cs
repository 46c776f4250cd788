using Avalonia;
using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.Tutorial;

public partial class ViewFtue
{
    /// <summary>Seconds after the last letter.</summary>
    const double BRISA_DIALOG_MAX_DURATION = 3;

    /// <summary>What the dialog leaves free around a target, for the hand.</summary>
    const double RoomForHand = 110;

    DialogAnchorType _anchor;
    bool _dimsBehindDialog;

    /// <summary>Counts the time limits: only the latest may hide the dialog.</summary>
    int _dialogLimits;

    public enum DialogAnchorType
    {
        BottomLow = 0,
        BottomHigh = 1,
        Mid = 2,
        Top = 3,
    }

    public bool ShowingBrisaDialog { get; private set; }

    public void ShowBrisaDialog(string term, bool needBackground, bool hasMaxDuration, DialogAnchorType anchorType, bool useCloseButton)
    {
        if (Enum.IsDefined(anchorType)) _anchor = anchorType;
        (ShowingBrisaDialog, _dimsBehindDialog, Dialog.HasCloseButton) = (true, needBackground, useCloseButton);
        Dialog.Say(Terms.Get(term));
        UpdateLayout();
        Refresh();
        if (hasMaxDuration) Detached.Run(HideDialogInTime);
    }

    public void HideBrisaDialog()
    {
        if (!ShowingBrisaDialog) return;
        if (WaitsForClose) ForgetTarget();
        _dialogLimits++;
        ShowingBrisaDialog = false;
        Dialog.Leave();
        Refresh();
    }

    async Task HideDialogInTime()
    {
        var limit = ++_dialogLimits;
        await _frames.UntilPatiently(() => !Dialog.Words.IsWriting, this.LifetimeToken());
        await _frames.Delay(BRISA_DIALOG_MAX_DURATION, this.LifetimeToken());
        if (limit == _dialogLimits) HideBrisaDialog();
    }

    /// <summary>At its anchor, or at the nearest one where it hides nothing that is to be pressed.</summary>
    void PlaceDialog(Rect? target)
    {
        Rect[] places = [.. Anchors.Children.Select(PlaceAt)];
        var wanted = places[(int)_anchor];
        var free = places.OrderBy(place => Math.Abs(place.Y - wanted.Y)).Where(IsFree).FirstOrDefault(wanted);
        _anchor = (DialogAnchorType)Array.IndexOf(places, free);
        Dialog.MoveTo(free.Y);

        bool IsFree(Rect place) => target?.Inflate(RoomForHand).Intersects(place) != true && !(ActionButton.IsVisible && ActionButton.Bounds.Intersects(place));
    }

    /// <summary>A long speech grows away from the edge of the stage.</summary>
    Rect PlaceAt(Control anchor) =>
        anchor.Bounds.WithHeight(Dialog.Bounds.Height).WithY(anchor == Top ? anchor.Bounds.Y : anchor.Bounds.Bottom - Dialog.Bounds.Height);
}
