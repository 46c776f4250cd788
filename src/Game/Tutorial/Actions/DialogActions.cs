using Velmora.Game.Backend;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;

namespace Velmora.Game.Tutorial;

/// <summary>Queues a popup, and ends with its last sentence or at a press on the overlay's action button.</summary>
public sealed class DisplayPopup : BaseFtueAction
{
    [Inject] readonly PopupService _popups = null!;

    bool _isAnswered;

    public required PopupAsset Popup { get; init; }
    public bool DisplayBackground { get; init; }
    public bool UseFtueActionButtonToContinue { get; init; }
    public string ActionButtonTerm { get; init; } = "Common/Next";
    public double ShowButtonAfterTime { get; init; }
    public bool DelayBeforeClosingPopup { get; init; }
    public double DelayBeforeClosing { get; init; }

    protected override void StartInternal() => Run(async token =>
    {
        _isAnswered = false;
        token.Register(() => Detached.Run(Close));
        if (DisplayBackground) _popups.SetPopupViewBackgroundVisible(true);
        _popups.AddPopup(Popup, turnsAtPress: !UseFtueActionButtonToContinue);
        if (!UseFtueActionButtonToContinue)
        {
            _popups.SetOnCompletedPopupAction(Answer);
            return;
        }
        await Frames.Delay(ShowButtonAfterTime, token);
        if (Views.Ftue() is { } overlay) overlay.DisplayActionButton(ActionButtonTerm, Answer);
        else Fail();
    });

    void Answer()
    {
        _isAnswered = true;
        Complete();
    }

    async Task Close()
    {
        // the button goes at once: the next action may show it anew while the popup lingers
        if (UseFtueActionButtonToContinue) Views.Ftue()?.HideActionButton();
        else _popups.SetOnCompletedPopupAction(null);
        if (_isAnswered && DelayBeforeClosingPopup) await Frames.Delay(DelayBeforeClosing);
        _popups.Dismiss(Popup);
        if (DisplayBackground) _popups.SetPopupViewBackgroundVisible(false);
    }
}

/// <summary>
/// The guide says a line. With a close button the action lasts until the line has gone; without, the line stays for the next action.
/// A press on its target closes it, too.
/// </summary>
public sealed class ShowBrisaDialog : BaseFtueAction
{
    [Inject] readonly PlayerManager _player = null!;

    ViewFtue? _overlay;

    public required string LocalizedStrings { get; init; }

    /// <summary>The line for a player who didn't pick a star.</summary>
    public string LocalizedStringsNoPYS { get; init; } = "";

    /// <summary>For a line about something that happens meanwhile: it darkens nothing, and goes by itself.</summary>
    public bool InPassing { get; init; }

    public bool UseDialogCloseButton { get; init; }
    public bool ForceCloseViewFtueOnCompletion { get; init; }
    public ViewFtue.DialogAnchorType AnchorType { get; init; }

    protected override void StartInternal()
    {
        var term = _player.PickYouStarFeatureFlagEnabled || LocalizedStringsNoPYS == "" ? LocalizedStrings : LocalizedStringsNoPYS;
        _overlay = Views.Ftue();
        // the line may never be said again, and would keep it in memory
        Token.Register(() => _overlay = null);
        _overlay?.ShowBrisaDialog(term, needBackground: !InPassing, hasMaxDuration: InPassing, AnchorType, UseDialogCloseButton);
        if (Target.Length > 0) _overlay?.ActivateButton(_overlay.HideBrisaDialog);
        TickInternal();
    }

    protected override void TickInternal()
    {
        if (_overlay is not { } overlay || !overlay.IsAlive()) Fail();
        else if (!(UseDialogCloseButton || InPassing) || !overlay.ShowingBrisaDialog)
        {
            if (ForceCloseViewFtueOnCompletion) Detached.Run(() => Views.HideViewAsync(overlay));
            Complete();
        }
    }
}

/// <summary>The guide says in passing the line that the season's screen has left for her.</summary>
public sealed class ShowBrisaDynamicDialog : BaseFtueAction
{
    [Inject] readonly DynamicFtueService _runner = null!;

    protected override void StartInternal()
    {
        if (Views.Ftue() is { } overlay && _runner.CurrentDynamicBrisaDialog is { } term)
        {
            overlay.HideBrisaDialog();
            overlay.ShowBrisaDialog(term, needBackground: false, hasMaxDuration: true, _runner.CurrentDynamicBrisaAnchor, useCloseButton: false);
        }
        Complete();
    }
}

/// <summary>Shows a page about the squad until the player confirms it.</summary>
public sealed class ShowOnboardingSquadView : BaseFtueAction
{
    public OnBoardingSquadView.State OpeningState { get; init; }

    protected override void StartInternal() => CompleteAfter(async token =>
    {
        var info = new OnBoardingSquadView.Info(OpeningState, () => Detached.Run(() => Views.DestroyViewAsync(EViewKey.OnboardingSquad)));
        var page = await Views.ShowViewAsync(EViewKey.OnboardingSquad, info);
        await Frames.UntilPatiently(() => !page.IsAlive(), token);
    });
}

/// <summary>Tells a story, unless the player knows it.</summary>
public sealed class ShowOnboardingStory : BaseFtueAction
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly OnBoardingService _stories = null!;

    public required EOnBoarding OnBoardingID { get; init; }

    /// <summary>The narrator's pages, for a story that has none of its own.</summary>
    public string[] LocalizedStrings { get; init; } = [];

    public string[] LocalizedStringsNoPYS { get; init; } = [];

    protected override void StartInternal() => Run(async token =>
    {
        var pages = !_player.PickYouStarFeatureFlagEnabled && LocalizedStringsNoPYS.Length > 0 ? LocalizedStringsNoPYS : LocalizedStrings;
        if (pages.Length > 0) _stories.SetDynamicNarratorTextsLoc(pages);
        var isHeard = !_stories.CanStartOnBoarding(OnBoardingID);
        await _stories.StartOnBoardingAsync(OnBoardingID, () => isHeard = true);
        token.ThrowIfCancellationRequested();
        if (isHeard) Complete();
        else Fail();
    });
}

/// <summary>Tells the story of the versus event, while one is running whose reward the player hasn't had.</summary>
public sealed class ShowDueloStoryIfNeeded : BaseFtueAction
{
    [Inject] readonly VersusEventService _versus = null!;
    [Inject] readonly OnBoardingService _stories = null!;

    protected override void StartInternal() => CompleteAfter(async token =>
    {
        await _versus.GetLatest();
        token.ThrowIfCancellationRequested();
        if (_versus.GetActiveEvent() is null or { State: VersusEventState.RewardClaimed }) return;
        if (_versus.GetActiveEventConfig()?.OnBoarding is { } story and not EOnBoarding.None) await _stories.StartOnBoardingAsync(story);
    });
}
