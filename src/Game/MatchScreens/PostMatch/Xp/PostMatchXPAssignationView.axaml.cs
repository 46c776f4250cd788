/*
 * Runs the whole XP scene as one task: InitFromQuery resets the view and starts Play, which sums
 * up the XP in the ring, moves the ring away, fills the pitch, hands out the XP and crowns the
 * best card. A skip cancels nothing. It sets _isSkipped, and the waits that go through Unskipped
 * then end at once, so each step still takes place and leaves its final state. Only stopping
 * _sequence ends a run early.
 */
using Avalonia;
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>What the eleven have earned: summed up, sent to each card on the pitch, and the best of them crowned. It doesn't close itself.</summary>
public partial class PostMatchXPAssignationView : VelmoraBaseView
{
    const double RadialFillLength = 1, MakeWayLength = 0.6, LineEntrance = 0.3;

    /// <summary>Where the ring stands, below the pitch, while the XP flies.</summary>
    const double RadialWay = 1170, RadialScale = 0.44;

    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>
    /// The summary line has a track of its own, so its entrance plays while the sequence goes on.
    /// </summary>
    readonly ClipTrack _sequence = new(), _line = new();
    MatchXpDistributions _distribution = new();
    /// <summary>
    /// The team's earnings and the bonuses shown so far; SendXpToCards counts the ring down from
    /// it.
    /// </summary>
    int _totalXPGained;
    /// <summary>
    /// Stays set until the next InitFromQuery.
    /// </summary>
    bool _isSkipped;

    public PostMatchXPAssignationView()
    {
        InitializeComponent();
        Skip.Click += (_, _) => OnSkipButtonClicked();
        SkipArea.OnTap += _ => OnSkipButtonClicked();
    }

    /// <summary>
    /// A name that isn't listed gets the hat-trick title.
    /// </summary>
    public static string GetHighlightTerm(string bonusName) => bonusName switch
    {
        "highlight_comeback" => "PostMatch/Highlight_Comeback_Title",
        "highlight_differentlevel" => "PostMatch/Highlight_DifferentLevel_Title",
        "highlight_leaguesapart" => "PostMatch/Highlight_LeaguesApart_Title",
        _ => "PostMatch/Highlight_Hattrick_Title",
    };

    /// <summary>Starts from the beginning, whatever was shown before.</summary>
    public void InitFromQuery(MatchXpDistributions distribution)
    {
        // The old run reads the fields between its waits, so it has to end before they change.
        _sequence.Stop();
        (_distribution, _totalXPGained, _isSkipped) = (distribution, 0, false);
        SummaryLine.IsVisible = FlyingXp.IsVisible = Waiting.IsVisible = false;
        SkipArea.IgnorePresses(_frames);
        Skip.IsVisible = true;
        // Without earnings the ring is hidden and the heading speaks of the limit, but the
        // sequence runs all the same.
        Radial.IsVisible = distribution.TotalTeamXpEarnings > 0;
        HeadingText.SetTerm(Radial.IsVisible ? "PostMatch/CardXP" : "PostMatch/XpLimit");
        PlayerOfTheMatch.Clear();
        ClearPitch();
        // Time 0 puts ring and heading back in the middle of the scene and makes the shade full.
        MakeWay(0);
        _sequence.Play(this, Play);
    }

    public void OnSkipButtonClicked()
    {
        _isSkipped = true;
        FlyingXp.IsVisible = Skip.IsVisible = false;
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _sequence.Stop();
        return base.OnCloseAsync(isInstant, token);
    }

    async Task Play(CancellationToken token)
    {
        // The bar comes back when the block is left, also when the run is stopped midway.
        using (_bars.TopBarVisibility.Borrow(false))
        {
            // the server tells how the cards are by now while the XP is summed up
            var refresh = Pitch.RefreshFootballers();
            await ShowSummary(token);
            // MakeWay is done after 0.6 seconds and the rest of the clip is a pause. A skip
            // doesn't shorten it.
            await _frames.PlayClip(1, MakeWay, token);
            await BuildPitchContent(refresh, token);
            await _frames.Delay(0.5, token);
            await SendXpToCards(token);
            // Empties the ring even if the cards got less than the total.
            Radial.Show(0, 0);
            await Linger(1, token);
            ShowPlayerOfTheMatch();
            // This second holds after a skip too, so that the crowned card is seen; the next one
            // can be skipped.
            await _frames.Delay(1, token);
            await Linger(1, token);
        }
        _bars.TopBarVisibility.Value = true;
        _bus.Publish(new PostMatchXpAssignationEndedEvent());
        // Waiting appears only if the view is still open after this delay, since closing stops the
        // sequence.
        await _frames.Delay(Durations.Reveal.TotalSeconds, token);
        Waiting.IsVisible = true;
    }

    async Task ShowSummary(CancellationToken token)
    {
        // The number is cut to a whole one: of 75 XP, half a share shows 37, and the full share
        // shows all 75.
        await Unskipped(RadialFillLength, share => Radial.Show((int)(_distribution.TotalTeamXpEarnings * share), share), token);
        // The total was 0 until here, so the number in the ring stays the same and only the pop,
        // the burst and the sound are new.
        AddToTotal(_distribution.TotalTeamXpEarnings);
        await Linger(1, token);
        // A bonus below 1 gets no line and doesn't count.
        foreach (var bonus in _distribution.BonusXpList.Where(bonus => bonus.Amount >= 1))
        {
            ShowSummaryLine(bonus);
            AddToTotal(bonus.Amount);
            await Linger(1, token);
            SummaryLine.IsVisible = false;
            await Linger(0.5, token);
        }
    }

    void ShowSummaryLine(BonusXp bonus)
    {
        SummaryName.SetTerm(GetHighlightTerm(bonus.BonusName));
        SummaryAmount.Text = $"+{bonus.Amount}";
        SummaryLine.IsVisible = true;
        _line.Play(this, stop => _frames.PlayClip(LineEntrance, time => SummaryLine.Pose(y: 140 * (1 - time.Land(0, LineEntrance)), opacity: time.Share(0, 0.1)), stop));
    }

    void AddToTotal(int xp)
    {
        // The total is raised and shown in one step: after 200, a bonus of 50 shows 250 in a full
        // ring.
        Radial.Show(_totalXPGained += xp, 1);
        Radial.Pop();
        // After a skip the burst is left out, but the sound still plays for each amount.
        if (xp > 0 && !_isSkipped) Particles.Play(Bursts.Xp with { Count = 50, Speed = 2400 }, MiddleOf(Radial));
        _sounds.Post("AUE_POSTMATCH_CARDSXP_EXTRAXP");
    }

    /// <summary>The ring goes down, and the light goes on over the pitch.</summary>
    void MakeWay(double time)
    {
        // At a share of 1 the ring stands 1170 lower at 0.44 of its size, and the shade is gone.
        var share = time.Arrive(0, MakeWayLength);
        Radial.Pose(y: RadialWay * share, scale: double.Lerp(1, RadialScale, share));
        Heading.Pose(y: -370 * share, scale: 1 - 0.3 * share);
        Shade.Opacity = 1 - share;
    }

    void ShowPlayerOfTheMatch()
    {
        Skip.IsVisible = false;
        // With no card on the pitch, or no footballer on the chosen one, nobody is crowned and the
        // sequence goes on.
        if (FindStarPlayer() is not { Card.FootballerData: { } footballer } star) return;
        Heading.Opacity = Radial.Opacity = 0;
        PlayerOfTheMatch.Crown(footballer, MiddleOf(star));
        star.Card.ActivatePlayerOfTheMatch();
        Particles.Play(Bursts.Confetti with { Count = 90 }, new(Bounds.Width / 2, Bounds.Height * 0.7));
        _sounds.Post("AUE_POSTMATCH_CARDSXP_PLAYEROFMATCH_LAST");
        _haptics.PlayHaptic(AudrelHapticExtentions.HAPTICEVENTS.HAPTIC_POSTMATCH_CARDSXP_PLAYEROFMATCH);
    }

    /// <summary>Where the server names none that is on the pitch, the last card there.</summary>
    PitchCard? FindStarPlayer()
    {
        if (Pitch.Cards is not [.., var last]) return null;
        // A star named by the server but missing on the pitch gives the last card without an
        // error; only when none is named is one logged.
        if (_distribution.CardList.Find(entry => entry.Earnings.StarPlayer) is { } star) return FindCard(star) ?? last;
        TinyLog.Error("ERROR : Could not find the card from MatchXpDistributions");
        return last;
    }

    Task Linger(double seconds, CancellationToken token) => Unskipped(seconds, _ => { }, token);

    /// <summary>Shows shares from 0 to 1; a skip leads to the last at once.</summary>
    async Task Unskipped(double seconds, Action<double> show, CancellationToken token)
    {
        var start = _frames.GameTime;
        // The first call comes before any wait, so after a skip the final state is shown without
        // losing a frame.
        if (!Show()) await _frames.Until(Show, token);

        bool Show()
        {
            // The flag is read at each call, so a skip during the wait ends it with a share of 1.
            var share = _isSkipped ? 1 : (_frames.GameTime - start).Share(0, seconds);
            show(share);
            return share >= 1;
        }
    }

    /// <summary>
    /// Gives the point (0, 0) when the control can't be related to Particles, as when it isn't in
    /// the same visual tree.
    /// </summary>
    Point MiddleOf(Control control) => control.TranslatePoint(new Rect(control.Bounds.Size).Center, Particles) ?? default;
}
