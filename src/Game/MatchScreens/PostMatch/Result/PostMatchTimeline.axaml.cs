/*
 * Stages the result of a match in one clip whose time alone sets every pose through Show, while
 * sounds, sparks and the call of the result hang on marks in that clip. Play runs the clip and
 * then Finish; Skip goes to the last pose, makes the call and enters the same Finish. Finish
 * reports the end and repeats the tail until its token stops it.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>The two clubs meet, their goals come down, the result is called. From then on light passes over it, time and again.</summary>
public partial class PostMatchTimeline : Panel
{
    /// <summary>
    /// Seconds from the start of the clip. The goals fall from 0.6 to 0.85 and the title from 1.2
    /// to 1.4, so both land on their mark.
    /// </summary>
    const double Meeting = 0.3, Scores = 0.85, Verdict = 1.4, Length = 2.1;
    /// <summary>
    /// The light comes again every 4.1 seconds, 1.6 of movement and 2.5 of rest.
    /// </summary>
    const double TailLength = 1.6, TailRest = 2.5;

    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    readonly ClipTrack _track = new();
    /// <summary>
    /// Both the clip's mark and Skip lead to Call; this keeps the sounds and the confetti to one
    /// time.
    /// </summary>
    bool _isCalled;

    public PostMatchTimeline() => InitializeComponent();

    /// <summary>All stands in its place.</summary>
    public event Action? ResultAnimFinished;

    public PostMatchAnim Anim { get; init; } = new();

    public PostMatchResultUI ResultUI => Clubs;

    public void Play()
    {
        Title.SetTerm(Anim.TitleTerm);
        _sounds.Post("AUE_POSTMATCH_GLOBAL_ANIMATEDSEQUENCE_PAPERTEAR");
        _track.Play(this, async stop =>
        {
            await _frames.PlayClip(Length, Show, stop, (Meeting, Meet), (Scores, () => _sounds.Post(Anim.ScoreSound)), (Verdict, Call));
            await Finish(stop);
        });
    }

    /// <summary>A hurried result is celebrated all the same.</summary>
    public void Skip()
    {
        Show(Length);
        Call();
        _track.Play(this, Finish);
    }

    public void Stop() => _track.Stop();

    async Task Finish(CancellationToken token)
    {
        // Raised before the loop, because the loop has no end of its own and nothing after it
        // would run.
        ResultAnimFinished?.Invoke();
        while (true)
        {
            await _frames.PlayClip(TailLength, ShowTail, token, (0.1, Firework), (0.5, Firework));
            await _frames.Delay(TailRest, token);
        }
    }

    void Show(double time)
    {
        Clubs.Show(arrival: time.Share(0, Meeting), goals: time.Share(Scores - 0.25, Scores), verdict: time.Land(Verdict, Verdict + 0.4));
        Clubs.Pose(y: 18 * time.Shake(Meeting, Meeting + 0.25) + 14 * time.Shake(Scores, Scores + 0.25));
        // At a fall of 0.5 the title is 2.05 times its size and half visible; at 1 it has its own
        // size and is opaque.
        var fall = time.Share(Verdict - 0.2, Verdict);
        Banner.Pose(y: 20 * time.Shake(Verdict, Verdict + 0.35), scale: 1 + 1.4 * (1 - fall * fall), angle: -4, opacity: fall);
        Light.Opacity = time.Arrive(Verdict - 0.1, Verdict + 0.4);
        Rays.Pose(scale: 0.4 + 0.6 * time.Arrive(Verdict, Length));
        Sheen.Opacity = 0;
    }

    void ShowTail(double time)
    {
        // Goes from -1000 to 1000 in the first half of the tail and waits there for the second.
        Sheen.Pose(2000 * time.Share(0, TailLength / 2) - 1000);
        // A turn of one Period ends on the picture it began with, so the next round starts without
        // a jump.
        Rays.Pose(angle: Sunburst.Period * time.Arrive(0, TailLength));
    }

    void Meet()
    {
        _sounds.Post("AUE_POSTMATCH_GLOBAL_ANIMATEDSEQUENCE_SCORESTART");
        Particles.Play(Bursts.Sparks, Clubs.Bounds.Center);
    }

    void Call()
    {
        if (_isCalled) return;
        _isCalled = true;
        foreach (var sound in Anim.TitleSounds) _sounds.Post(sound);
        if (!Anim.IsCelebrated) return;
        Particles.Play(Bursts.Confetti, new(Bounds.Width * 0.15, Bounds.Height * 0.7));
        Particles.Play(Bursts.Confetti, new(Bounds.Width * 0.85, Bounds.Height * 0.7));
    }

    void Firework()
    {
        if (Anim.IsCelebrated) Particles.Play(Bursts.Sparks, new(Bounds.Width * (0.1 + 0.8 * Random.Shared.NextDouble()), Banner.Bounds.Top));
    }
}
