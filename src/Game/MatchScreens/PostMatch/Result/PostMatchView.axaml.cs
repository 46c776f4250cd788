/*
 * Leads from the full-time banner to the result and on to the buttons. Initializing takes over the
 * timeline and hides it, and opening only subscribes: the banner starts when
 * LoadStateCompletedEvent comes. The end of its clip shows and plays the timeline, whose
 * ResultAnimFinished brings up the buttons. The buttons themselves only publish messages on the
 * bus.
 */
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>Full time, then the result, then the ways on. A press hurries each of the two.</summary>
public partial class PostMatchView : VelmoraBaseView<PostMatchResultArgs>
{
    const double BannerLeaves = 1.1, FullTimeLength = 1.35, ButtonsRise = 0.3;

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly FtueService _tutorial = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly ClipTrack _clips = new();
    readonly Bag _subscriptions = new();
    /// <summary>
    /// Null until OnInitializeAsync has run; the methods after it rely on it.
    /// </summary>
    PostMatchTimeline _result = null!;

    public PostMatchView()
    {
        InitializeComponent();
        SkipArea.OnTap += _ => Hurry();
        KeyEvents.Click += (_, _) => OnKeyEvent();
        Next.Click += (_, _) => Detached.Run(() => Next.WhileBusy(() => _bus.PublishAsync(new PostMatchResultNextEvent())));
    }

    protected override Task OnInitializeAsync(PostMatchResultArgs args, CancellationToken token)
    {
        // A timeline from an earlier showing is destroyed before the new one takes its place.
        ResultHolder.Child?.Destroy();
        ResultHolder.Child = _result = args.Anim;
        _result.IsVisible = false;
        _result.ResultUI.Initialize(args);
        _result.ResultAnimFinished += ShowButtons;
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        return Task.CompletedTask;
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        await base.OnOpenAsync(token);
        // The key events can't be opened while the tutorial is started.
        KeyEvents.IsEnabled = !_tutorial.IsStarted;
        Buttons.IsVisible = false;
        _bus.Subscribe<LoadStateCompletedEvent>(_ => PlayFullTime()).AddTo(_subscriptions);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _subscriptions.Dispose();
        _clips.Stop();
        _result.Stop();
        return base.OnCloseAsync(isInstant, token);
    }

    void PlayFullTime()
    {
        // The first event is enough; a later one would start the banner again over the result.
        _subscriptions.Dispose();
        _sounds.Post("AUE_POSTMATCH_GLOBAL_ANIMATEDSEQUENCE_FULLTIME");
        SkipArea.IsEnabled = true;
        SkipArea.IgnorePresses(_frames);
        _clips.Play(this, stop => _frames.PlayClip(FullTimeLength, ShowFullTime, stop, (FullTimeLength, OnFullTimeFinished)));
    }

    /// <summary>
    /// The first part goes from -1 to 0 as the banner comes in, the square adds 0 to 1 from 1.1
    /// seconds on, so it leaves on the other side.
    /// </summary>
    void ShowFullTime(double time) => FullTime.Slide(time.Arrive(0, 0.35) - 1 + Math.Pow(time.Share(BannerLeaves, FullTimeLength), 2));

    void OnFullTimeFinished()
    {
        EngineLog.Log("OnFullTimeFinished");
        FullTime.IsVisible = false;
        _result.IsVisible = true;
        _result.Play();
    }

    void Hurry()
    {
        // The timeline is hidden until full time is over, so its visibility tells which of the two
        // stages a press hurries.
        if (_result.IsVisible)
        {
            _result.Skip();
            return;
        }
        // Stopped first, or the mark at the clip's end would call OnFullTimeFinished a second
        // time.
        _clips.Stop();
        OnFullTimeFinished();
    }

    void ShowButtons()
    {
        // The result stands complete, so a press has nothing left to hurry.
        SkipArea.IsEnabled = false;
        Buttons.IsVisible = true;
        _clips.Play(this, stop => _frames.PlayClip(ButtonsRise, time => Buttons.Pose(y: 120 * (1 - time.Arrive(0, ButtonsRise)), opacity: time.Share(0, ButtonsRise)), stop));
    }

    void OnKeyEvent()
    {
        _bus.Publish(new PostMatchResultKeyEventsEvent());
        _bus.Publish(new KeyEventClickedAnalyticEvent());
    }
}
