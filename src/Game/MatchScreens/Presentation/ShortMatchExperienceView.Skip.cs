using Avalonia;
using Velmora.Game.App;
using static Velmora.Game.Matches.MatchWebSocketMessages;
using EventData = Velmora.Game.MatchScreens.ShortMatchExperienceEntryView.EventData;

namespace Velmora.Game.MatchScreens;

/// <summary>What a press does: it takes a moment to its end, and speeds up a ball that is on its way.</summary>
public partial class ShortMatchExperienceView
{
    const int InjuryPauseMS = 1000;

    [Inject] readonly HapticManager _haptics = null!;

    /// <summary>Ends what the current moment is showing.</summary>
    CancellationTokenSource? _skip;

    public bool CanSkip => CurrentState is not
        (ESequenceState.None or ESequenceState.MovingToNextEntry or ESequenceState.SequenceComplete or ESequenceState.WaitingEntry or ESequenceState.Skipping);

    /// <summary>Nobody presses an injury away by mistake.</summary>
    bool IsInjuryShown => CurrentState == ESequenceState.CardsIntro && _currentEventData?.Type == MatchEventType.Injury;

    void OnSkipTap(Point place)
    {
        if (CurrentState is ESequenceState.MovingToNextEntry or ESequenceState.Skipping) Feed.Hurry();
        if (!CanSkip || IsInjuryShown) return;
        _match.SkipCount++;
        SkipFeedback.Tap(place);
        Skip();
    }

    void Skip()
    {
        var data = _currentEventData!;
        _sounds.Post("AUE_MATCH_SKIPEVENT");
        _haptics.StopAllPlayingHaptics();
        if (CrowdSound(data.Type) is { } crowd) _sounds.Post(crowd);
        if (_match.SkipCount == 1) _match.SendSkip(data.Id);
        CurrentState = ESequenceState.Skipping;
        _skip!.Cancel();
    }

    /// <summary>An injury of the player's side still gets its answer first.</summary>
    async Task SkipByItself(ShortMatchExperienceEntryView entry, EventData data, CancellationToken token)
    {
        if (data.IsOwnInjury)
        {
            entry.Skip();
            _sounds.Post("AUE_MATCH_EVENT_INJURY");
            await Wait(InjuryPauseMS, token);
            await ReplaceInjured(data, token);
        }
        Skip();
    }

    async Task FinishSkipped(EventData data, CancellationToken token)
    {
        var wasNarrated = _entry == null;
        ProbabilityPanel.Skip();
        (_entry ?? CreateEntry(data)).Skip();
        if (wasNarrated && data.IsOwnInjury) await ReplaceInjured(data, token);
        await Wait(Settings.FinalSkipDelayMS, token);
    }

    static string? CrowdSound(MatchEventType type) => type switch
    {
        MatchEventType.CardYellow => "AUE_MATCH_CROWD_CARDYELLOW",
        MatchEventType.CardRed => "AUE_MATCH_CROWD_CARDRED",
        MatchEventType.Goal => "AUE_MATCH_CROWD_GOAL",
        MatchEventType.Save => "AUE_ENV_MATCH_CROWD_CLAPPING",
        MatchEventType.Miss => "AUE_MATCH_CROWD_MISSOUT",
        _ => null,
    };
}
