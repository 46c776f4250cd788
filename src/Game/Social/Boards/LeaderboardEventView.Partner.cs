/*
 * Runs the pages for sharing, entering and confirming a partner's code, which share one text box.
 * InitCode fills the box and ChangeState remembers the state that is left, so that Back can return
 * to it. Search and Confirm go through Ask, which lets one request run at a time. An accepted
 * partnership makes the view fetch the event again and show it anew.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Social;

/// <summary>The pages on which two become partners: one gives his code, the other enters it and says yes.</summary>
public partial class LeaderboardEventView
{
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly NativeShareService _share = null!;
    [Inject] readonly DesktopService _desktop = null!;

    /// <summary>Where Back leads.</summary>
    readonly Stack<EViewState> _lastState = [];
    /// <summary>
    /// Ends the wait for a search. Back and ShowLatest cancel it, and InitConfirmCode makes a fresh
    /// one for each search, since a cancelled source can't be used again.
    /// </summary>
    CancellationTokenSource _search = new();
    string? _partnerName;
    /// <summary>
    /// Shared by Search and Confirm, so neither can start while the other waits.
    /// </summary>
    bool _isAsking;

    string EnteredCode => Code.Text?.Trim() ?? "";

    void WirePartnerPages()
    {
        Invite.Click += (_, _) => InitCode(EViewState.SharePage, _event.Leaderboard!.InviteCode);
        EnterCode.Click += (_, _) => InitCode(EViewState.EnterCode, "");
        EnterCodeLocked.Click += (_, _) => InitCode(EViewState.EnterCode, "");
        Back.Click += (_, _) => OnBackClicked();
        Cancel.Click += (_, _) => OnBackClicked();
        CopyCode.Click += (_, _) => Detached.Run(OnCopyClicked);
        ShareCode.Click += (_, _) => Detached.Run(OnShareClicked);
        Search.Click += (_, _) => Detached.Run(() => Ask(Search, InitConfirmCode));
        Confirm.Click += (_, _) => Detached.Run(() => Ask(Confirm, OnConfirmClicked));
    }

    void ShowPage()
    {
        ShareCode.IsVisible = CopyCode.IsVisible = Code.IsReadOnly = State == EViewState.SharePage;
        Search.IsVisible = State == EViewState.EnterCode;
        Confirm.IsVisible = Cancel.IsVisible = State == EViewState.ConfirmCode;
        // On the confirm page Cancel takes the place of Back. The box is hidden there but keeps
        // its text, which OnConfirmClicked reads as the code.
        Code.IsVisible = Back.IsVisible = !Confirm.IsVisible;
        PageText.SetTerm($"Social/Event/Description/{(Confirm.IsVisible ? "ConfirmPartner" : Search.IsVisible ? "EnterCode" : "ShareCode")}", ("PARAM_VALUE", _partnerName));
        // Controls that have just become visible are laid out first, so that the focus can go to
        // one of them.
        UpdateLayout();
        (Search.IsVisible ? Code : Confirm.IsVisible ? Confirm : (Control)ShareCode).Focus();
    }

    void InitCode(EViewState page, string code)
    {
        Code.Text = code;
        ChangeState(page);
    }

    void ChangeState(EViewState state)
    {
        // From NoPartner by EnterCode to ConfirmCode the stack holds NoPartner, then EnterCode.
        // The first Back shows EnterCode, the second NoPartner. Back calls Show directly and so
        // pushes nothing.
        _lastState.Push(State);
        Show(state);
    }

    void OnBackClicked()
    {
        _search.Cancel();
        if (_lastState.TryPop(out var last)) Show(last);
        // Follow passes over most news while a page is open. Asking again now lets it show what
        // was passed over, if Back has left the pages.
        Detached.Run(() => QueryManager.Quietly(LookForPartner));
    }

    async Task OnCopyClicked()
    {
        await _desktop.CopyToClipboard(EnteredCode);
        _toasts.ShowNotification(new(ToastNotificationType.Info, "Social/Event/Description/CodeCopied", Delay: 2));
        _bus.Publish(new LeaderboardEventPartnerCodeSharedAnalyticEvent("Copy code", _leaderboards.HoursLeft));
    }

    async Task OnShareClicked()
    {
        if (_config.FindEventData(_event) is not { } data) return;
        _bus.Publish(new LeaderboardEventPartnerCodeSharedAnalyticEvent("Share", _leaderboards.HoursLeft));
        await _share.ShareTextAsync($"{Terms.Get("Social/Event/Share", ("PARAM_VALUE", Terms.Get(data.Title)))} {_event.Leaderboard!.InviteCode}", title: "");
    }

    /// <summary>One question at a time.</summary>
    async Task Ask(Button pressed, Func<Task> question)
    {
        if (_isAsking) return;
        _isAsking = true;
        try
        {
            await pressed.WhileBusy(question);
        }
        finally
        {
            _isAsking = false;
        }
    }

    /// <summary>Whoever goes back or elsewhere meanwhile doesn't hear the answer.</summary>
    async Task InitConfirmCode()
    {
        var code = EnteredCode;
        _search = CancellationTokenSource.CreateLinkedTokenSource(CloseCancellationToken);
        // The token ends the waiting here, not the request itself. After a cancel the lines below
        // don't run, so no page opens over the one the player went to.
        _partnerName = await _leaderboards.SearchForPlayerInvite(code, _event.Event!.Id).WaitAsync(_search.Token);
        // he is asked about the code that was found, whatever he has typed meanwhile
        if (string.IsNullOrEmpty(_partnerName)) Fail("Social/Event/Error/PartnerNotFound");
        else InitCode(EViewState.ConfirmCode, code);
    }

    /// <summary>A yes that is on its way can't be taken back.</summary>
    async Task OnConfirmClicked()
    {
        // Cancel is enabled again in the finally block, also when the request or the refresh after
        // it throws.
        Cancel.IsEnabled = false;
        try
        {
            if (await _leaderboards.AcceptPartnership(EnteredCode, _event.Event!.Id)) await RefreshLeaderboard();
            else Fail("MarketMenu/GeneralError");
        }
        finally
        {
            Cancel.IsEnabled = true;
        }
    }

    async Task RefreshLeaderboard()
    {
        await _leaderboards.FetchActiveLeaderboardEvent();
        if (IsOpen) ShowLatest();
    }

    /// <summary>
    /// Gives false so that a caller with a bool result can show the error and return in one
    /// statement, as TryClaim does.
    /// </summary>
    bool Fail(string term)
    {
        _toasts.ShowNotification(new(ToastNotificationType.Error, term));
        return false;
    }
}
