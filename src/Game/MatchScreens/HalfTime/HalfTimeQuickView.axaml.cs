/*
 * Fills the pause at the start of half time with the score, a backdrop and a whistle. Opening
 * starts one clip of 2.2 seconds, and IsAnimFinished turns true at its end or at a tap, whichever
 * is first. A tap only sets that flag; it doesn't stop the clip.
 */
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Matches;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>The banner between the first half and the changes, with the score so far. A press ends it.</summary>
public partial class HalfTimeQuickView : VelmoraBaseView
{
    const double Length = 2.2;

    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ShortMatchService _match = null!;

    readonly ClipTrack _banner = new();

    public HalfTimeQuickView()
    {
        InitializeComponent();
        SkipArea.OnTap += _ => IsAnimFinished = true;
    }

    public bool IsAnimFinished { get; private set; }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        var (own, opponent) = ScorelineSide.Of(_match, _player);
        Board.Initialize(own, opponent);
        // Only being behind is negative; a draw at 1:1 gets the positive ground. The ground loads
        // on its own, so opening doesn't wait for it.
        Detached.Run(() => Backdrop.UpdateTexture(own.Score < opponent.Score ? Mood.Negative : Mood.Positive));
        _sounds.Post("AUE_MATCH_EVENT_HALFWHISTLE");
        // Cleared before the clip starts, or a view opened again would count as finished.
        IsAnimFinished = false;
        SkipArea.IgnorePresses(_frames);
        _banner.Play(this, stop => _frames.PlayClip(Length, Show, stop, (Length, () => IsAnimFinished = true)));
        return base.OnOpenAsync(token);
    }

    /// <summary>It ends standing, since the next screen may take a moment.</summary>
    void Show(double time)
    {
        Backdrop.Show(time / Length);
        Banner.Slide(time.Arrive(0, 0.35) - 1);
        Board.Pose(y: 120 * (1 - time.Land(0.15, 0.55)), opacity: time.Share(0.15, 0.35));
    }
}
