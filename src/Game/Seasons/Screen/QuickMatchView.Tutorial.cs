using Velmora.Game.App;
using Velmora.Game.Tutorial;

namespace Velmora.Game.Seasons;

/// <summary>What the tutorial's league has besides: a story before its first match, the guide's lines, and a hand that shows how to hurry.</summary>
public partial class QuickMatchView
{
    const int FTUE_FIRST_SEASON_MATCH_COUNT = 5, FTUE_SHOW_HAND_IN_MATCH_NUMBER = 3, FTUE_SHOW_HAND_AFTER_SEASON = 2;
    const double DelayAfterStory = 1;

    [Inject] readonly DynamicFtueService _tutorial = null!;
    [Inject] readonly FtueBrisaInMatchDialogConfigAsset _dialogs = null!;

    /// <summary>The first match isn't shown before the tutorial has told its story.</summary>
    bool _waitsForStory;

    bool IsTutorialLeague => _leagues.SelectedLeagueId == GameConstants.Ftue.FTUE_LEAGUE_ID;

    bool IsGuided => IsTutorialLeague && _tutorial.CurrentVariant != EFtueVariant.Default;

    bool IsGuideSpeaking => _views.Ftue()?.ShowingBrisaDialog == true;

    void PrepareTutorialMatch()
    {
        if (IsTutorialLeague && _flow.Visit is { PlayedMatches: FTUE_SHOW_HAND_IN_MATCH_NUMBER, TutorialSeason: FTUE_SHOW_HAND_AFTER_SEASON }) Hand.Show(true);
        if (!IsGuided || _flow.Visit is not { TutorialSeason: 0, MatchIndex: 0, MatchCount: FTUE_FIRST_SEASON_MATCH_COUNT }) return;
        _waitsForStory = true;
        _bus.Publish(new FtueLeagueMatchStartedPromptEvent());
    }

    async Task WaitForTutorialStory()
    {
        if (!_waitsForStory) return;
        await Until(() => !_waitsForStory);
        await _frames.Delay(DelayAfterStory, _token);
    }

    async Task ShowMatchDialog(Goals score)
    {
        var goal = score.Own + score.Opponent + 1;
        if (!IsGuided || _dialogs.GetSeasonMatchesDialogData(_flow.Visit.TutorialSeason + 1, _flow.Visit.PlayedMatches, goal) is not { } dialog) return;
        if (goal > 1) await WaitForGuide();
        // below the scorer's card
        if (!_skipMatch) ShowDialog(dialog, ViewFtue.DialogAnchorType.BottomHigh);
    }

    /// <summary>Goals and the final whistle come faster than she speaks.</summary>
    Task WaitForGuide() => Until(() => _skipMatch || !IsGuideSpeaking);

    void ShowPackDialog()
    {
        if (IsGuided && !_player.GetFtueCompletionStatus() && _flow.Visit is { } visit) ShowDialog(_dialogs.GetPackOpeningDialogData(visit.TutorialSeason + 1), ViewFtue.DialogAnchorType.BottomLow);
    }

    /// <summary>What the guide has said of the match would lie over its result and its prizes, and what she has said of a card goes with it.</summary>
    void HideDialog() => _views.Ftue()?.HideBrisaDialog();

    void ShowDialog(FtueBrisaInMatchDialogConfigAsset.DialogData? dialog, ViewFtue.DialogAnchorType anchor)
    {
        if (dialog == null) return;
        var hasOtherLine = !_player.PickYouStarFeatureFlagEnabled && !string.IsNullOrEmpty(dialog.DialogLocalizedStringNoPYS);
        _tutorial.SetCurrentDynamicBrisaDialog(hasOtherLine ? dialog.DialogLocalizedStringNoPYS : dialog.DialogLocalizedString, anchor);
        _bus.Publish(new ShowBrisaDynamicDialogEvent(dialog.IsLastOne));
    }
}
