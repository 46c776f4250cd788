using Velmora.Art;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.Matches;
using Velmora.Game.PlayerStore;
using static Velmora.Game.Matches.MatchWebSocketMessages;
using EventData = Velmora.Game.MatchScreens.ShortMatchExperienceEntryView.EventData;

namespace Velmora.Game.MatchScreens;

/// <summary>Plays one half, moment by moment: the ball travels, the commentary speaks, two cards meet. Each half needs a view of its own.</summary>
public partial class ShortMatchExperienceView : VelmoraBaseView
{
    const float MatchMinutes = 90;
    const double StripesPerSlot = 4;

    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ShortMatchService _match = null!;

    readonly Queue<EventData> _events = [];
    Action<string>? _onHomeScored, _onAwayScored;
    EventData? _currentEventData;

    /// <summary>None until the cards of the current event are there.</summary>
    ShortMatchExperienceEntryView? _entry;

    public ShortMatchExperienceView()
    {
        InitializeComponent();
        Settings = (ShortMatchExperienceSettings)Resources["Settings"]!;
        Feed.Moved += slots => Grass.Way = slots * StripesPerSlot;
        SkipArea.OnTap += place => OnSkipTap(place);
    }

    public ShortMatchExperienceSettings Settings { get; }

    public ESequenceState CurrentState
    {
        get;
        private set
        {
            field = value;
            Waiting.IsVisible = value == ESequenceState.WaitingEntry;
            Hint.IsVisible = CanSkip && !IsInjuryShown;
        }
    }

    public void AddEvent(EventData data)
    {
        if (data.Type is not (MatchEventType.FirstHalfStart or MatchEventType.SecondHalfStart)) _events.Enqueue(data);
    }

    /// <summary>Each goal is told once, with its minute.</summary>
    public void AddListeners(Action<string>? onHomeScored, Action<string>? onAwayScored) => (_onHomeScored, _onAwayScored) = (onHomeScored, onAwayScored);

    public void Reset() => Feed.Reset();

    /// <summary>Leaves only the ground while the player replaces an injured card.</summary>
    public void ToggleObjsOnInjuryEvent(bool isActive) => Play.IsVisible = isActive;

    /// <summary>Ends with the half's last event; breaks off with the view.</summary>
    public Task PlayHalfTimeSequence(bool isSecondHalfTime) => PlayHalf(isSecondHalfTime, CloseCancellationToken);

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        Ground.Club = ChooseBackground() ?? _player.GetUserClub()?.CrestId ?? "";
        await base.OnOpenAsync(token);
        _events.Clear();
    }

    /// <summary>Drawn by the match's id, so that both halves are played on the same ground.</summary>
    string? ChooseBackground() =>
        Settings.BackgroundsPerDivision.Find(entry => entry.DivisionName == _player.GetUserGlobalRanking()?.Division)?.Backgrounds is { Count: > 0 } grounds
            ? new Dice(_match.ShortMatchData.MatchId).Pick([.. grounds])
            : null;

    async Task PlayHalf(bool isSecondHalf, CancellationToken token)
    {
        if (isSecondHalf) _sounds.Post("AUE_ENV_MATCH_CROWD_STEADY_STOP");
        try
        {
            var data = await KickOff(isSecondHalf, token);
            while (!data.IsHalfEnd)
            {
                await Present(data, token);
                data = await MoveToNextEntry(token);
            }
        }
        finally
        {
            // also when the match is left in the middle
            _sounds.Post("AUE_ENV_MATCH_CROWD_KEYEVENTS_BLEND_STOP");
        }
        _sounds.Post("AUE_POSTMATCH_KEYEVENTS_ANIMATEDSEQUENCE_FULLTIME");
        if (!isSecondHalf) _sounds.Post("AUE_ENV_MATCH_CROWD_STEADY_START");
        CurrentState = ESequenceState.SequenceComplete;
    }

    async Task<EventData> KickOff(bool isSecondHalf, CancellationToken token)
    {
        CurrentState = ESequenceState.MovingToNextEntry;
        Feed.Begin(isSecondHalf);
        var kick = _frames.GameTime + Settings.KickoffAnimationDurationMS / 1000.0;
        await _frames.Until(() => _frames.GameTime >= kick || Feed.IsHurried, token);
        _sounds.Post("AUE_POSTMATCH_KEYEVENTS_ANIMATEDSEQUENCE_BALLKICK");
        var data = await TakeEvent(token);
        _sounds.Post("AUE_ENV_MATCH_CROWD_KEYEVENTS_BLEND");
        Mark(data);
        await Feed.Kick(Settings.BallAnimationDuration, token);
        CurrentState = ESequenceState.Entry;
        return data;
    }

    async Task<EventData> MoveToNextEntry(CancellationToken token)
    {
        Feed.CompleteSlot();
        var data = await TakeEvent(token);
        _sounds.SetParameter("RTPC_ENV_MATCH_CROWDINTENSITY_HOME", data.HomeIntensity);
        _sounds.SetParameter("RTPC_ENV_MATCH_CROWDINTENSITY_AWAY", data.AwayIntensity);
        _sounds.Post("AUE_MATCH_EVENT_PASS");
        Narration.FadeOut();
        Feed.AddSlot();
        Mark(data);
        await Feed.Scroll(Settings.BallAnimationDuration, token);
        return data;
    }

    async Task<EventData> TakeEvent(CancellationToken token)
    {
        _entry = null;
        if (_events.Count == 0)
        {
            CurrentState = ESequenceState.WaitingEntry;
            await _frames.Until(() => _events.Count > 0, token);
        }
        CurrentState = ESequenceState.MovingToNextEntry;
        return _currentEventData = _events.Dequeue();
    }

    void Mark(EventData data)
    {
        if (data.IsHalfEnd)
        {
            Feed.AddEndMarker();
            return;
        }
        var timestamp = Feed.AddTimestamp();
        timestamp.SetText($"{data.Time}'");
        timestamp.SetFillAmount(data.Time / MatchMinutes);
    }

    /// <summary>One moment, watched to its end or skipped at any point. Both roads pass the one place where a goal is told.</summary>
    async Task Present(EventData data, CancellationToken token)
    {
        using var skip = _skip = CancellationTokenSource.CreateLinkedTokenSource(token);
        try
        {
            await Narrate(data, skip.Token);
            await PlayEntry(data, skip.Token);
        }
        catch (OperationCanceledException) when (!token.IsCancellationRequested)
        {
        }
        if (data.Type == MatchEventType.Goal) (data.IsHome ? _onHomeScored : _onAwayScored)?.Invoke(data.Time.ToString());
        if (skip.IsCancellationRequested) await FinishSkipped(data, token);
    }

    /// <summary>Whoever has skipped once gets no more commentary in this match.</summary>
    async Task Narrate(EventData data, CancellationToken token)
    {
        if (_match.SkipCount > 0 || data.Narrative.FirstOrDefault() is not { Length: > 0 } line) return;
        CurrentState = ESequenceState.Narrative;
        _sounds.Post("AUE_MATCH_TEXTAPPEAR");
        Narration.PlayIntro(line);
        try
        {
            await Wait(Settings.FirstNarrativeDurationMS, token);
        }
        finally
        {
            Narration.PlayOutro();
        }
    }

    async Task PlayEntry(EventData data, CancellationToken token)
    {
        var entry = CreateEntry(data);
        CurrentState = ESequenceState.CardsIntro;
        if (Settings.AutoSkipAfterFirstSkip && _match.SkipCount > 0)
        {
            await SkipByItself(entry, data, token);
            return;
        }
        await entry.PlayIntro(token);
        if (data.IsDuel) await ShowProbabilityFlow(entry, data, token);
        await entry.ContinueFlow(token);
        if (data.IsOwnInjury) await ReplaceInjured(data, token);
    }

    ShortMatchExperienceEntryView CreateEntry(EventData data)
    {
        _entry = Feed.AddEntry();
        _entry.SetState(data);
        return _entry;
    }

    /// <summary>Play stands still until the player has closed the inspector, or it is clear that none opens.</summary>
    async Task ReplaceInjured(EventData data, CancellationToken token)
    {
        if (data.Card1 == null) return;
        var closed = new TaskCompletionSource();
        await _bus.PublishAsync(new ShowCardInspectorEvent(new UserFootballer { CardData = data.Card1 }, CloseCallback: GoOn, CancelCallback: GoOn), token);
        await closed.Task.WaitAsync(token);

        void GoOn() => closed.TrySetResult();
    }

    Task Wait(int milliseconds, CancellationToken token) => _frames.Delay(milliseconds / 1000.0, token);
}
