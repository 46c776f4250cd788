/*
 * Shows a duel while it is being decided: who acts, both stats, the chance as a number and as a
 * two-sided bar, and the chips of traits and skills. Show clears what an earlier duel left and
 * slides the board in with question marks; SetStat and PlayPercentageReveal then fill them. A
 * bonus chip calls back at its knock, the moment for a caller to give the changed stat and chance.
 * Bar, bounce, dice and outro run on tracks of their own that nobody awaits, so Skip has to stop
 * them.
 */
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Matches;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>What decides a duel: both stats, the chance between them, and the bonuses under the cards.</summary>
public partial class ShortMatchExperienceProbabilityPanel : UserControl
{
    const double IntroLength = 0.4, OutroLength = 0.2, IconLength = 0.85, BounceLength = 0.3;

    /// <summary>When a bonus reaches its card, and when a bounce is at its height.</summary>
    const double StatUpdate = 0.4, Increase = 0.08;

    static readonly IBrush Deciding = CardLook.Find<IBrush>("Flood")!;

    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    readonly ClipTrack _outro = new(), _bounce = new(), _dice = new(), _bar = new();
    bool _isHomeActing;
    /// <summary>
    /// The shares last drawn, from 0 to 1, by role and not by side of the screen. A new bar clip
    /// starts from them, so one that cuts in on another goes on without a jump.
    /// </summary>
    double _actingShare, _opposingShare;

    public ShortMatchExperienceProbabilityPanel() => InitializeComponent();

    /// <summary>The chance counts up in so many steps.</summary>
    public int MinIncrements { get; set; } = 3;

    public int MaxIncrements { get; set; } = 5;

    public int TimeBetweenIncrementInMilliseconds { get; set; } = 30;

    /// <summary>Comes in with the chance still unknown.</summary>
    public Task Show(Duel duel, CancellationToken token)
    {
        // An outro still running would hide the board again at its end, so it has to be stopped
        // before anything is shown.
        Skip();
        // Has to be set before SetShares, which uses it to tell which half of the bar belongs to
        // the acting card.
        _isHomeActing = duel.Acting.IsHome;
        Actor.Text = duel.Acting.Card.Player.ShownName;
        Actor.Classes.Set("own", _isHomeActing);
        EventTitle.SetTerm(duel.Config.ActionLocalizedString);
        HomeStat.SetTerm(ShortMatchExperienceUtils.StatTerm(duel.Home.Stat, isShort: false));
        AwayStat.SetTerm(ShortMatchExperienceUtils.StatTerm(duel.Away.Stat, isShort: false));
        HomeValue.Text = AwayValue.Text = "?";
        Probability.Text = $"??{Terms.Spoken.PercentSign}";
        SetColor(EProbabilityAnimation.Neutral);
        SetShares(0, 0);
        // Skip may have stopped a bounce halfway, so its scale is put back.
        Bounce.Pose();
        IsVisible = true;
        _sounds.Post("AUE_MATCH_EVENTINFO_APPEAR");
        return _frames.PlayClip(IntroLength, time => Slide(time.Arrive(0, IntroLength)), token);
    }

    public void Hide()
    {
        _sounds.Post("AUE_MATCH_DICE_DISAPPEAR");
        // Returns at once; the board stays visible until the clip reaches its end after 0.2
        // seconds.
        _outro.Play(this, token => _frames.PlayClip(OutroLength, time => Slide(1 - time.Share(0, OutroLength)), token, (OutroLength, () => IsVisible = false)));
    }

    /// <summary>Gone at once, with all that it was about to show.</summary>
    public void Skip()
    {
        foreach (var track in (ClipTrack[])[_outro, _bounce, _dice, _bar]) track.Stop();
        TraitHome.IsVisible = SkillHome.IsVisible = TraitAway.IsVisible = SkillAway.IsVisible = IsVisible = false;
    }

    public void SetStat(DuelSide side) => (side.IsHome ? HomeValue : AwayValue).Text = side.Value.ToString();

    /// <summary>
    /// Counts up to the chance in a random number of steps. The text jumps with each step, while
    /// the bar glides after it.
    /// </summary>
    public async Task PlayPercentageReveal(int percentage, CancellationToken token)
    {
        _sounds.Post("AUE_MATCH_SUCCESSMETER_LOOP_START");
        try
        {
            // The upper bound of Next is exclusive, hence the 1: the defaults give 3, 4 or 5
            // steps.
            var steps = Random.Shared.Next(MinIncrements, MaxIncrements + 1);
            for (var step = 1; step <= steps; step++)
            {
                // Whole-number division: 61 in 4 steps shows 15, 30, 45, 60, with 9, 19, 29, 39
                // for the other side. The two needn't add up to 100 on the way, so both are
                // passed.
                SetProbability(step * (percentage / steps), opposing: (100 - percentage) * step / steps);
                PlayBounceAnimation();
                await _frames.Delay(TimeBetweenIncrementInMilliseconds / 1000.0, token);
            }
            // The steps may stop short, at 60 for 61, so the exact chance is set last.
            SetProbability(percentage, opposing: 100 - percentage);
        }
        finally
        {
            // A cancelled delay throws out of the loop above, and the looping sound must end then
            // too.
            _sounds.Post("AUE_MATCH_SUCCESSMETER_LOOP_STOP");
        }
    }

    /// <summary>The chance after a bonus, in the colour of its change.</summary>
    public void SetProbability(int percentage, EProbabilityAnimation change)
    {
        SetColor(change);
        // Only Negative sounds like a loss; Neutral shares the sound of a rise.
        _sounds.Post(change == EProbabilityAnimation.Negative ? "AUE_MATCH_SUCCESSMETER_CHANCE_DECREASE" : "AUE_MATCH_SUCCESSMETER_CHANCE_INCREASE");
        SetProbability(percentage, opposing: 100 - percentage);
    }

    /// <summary>
    /// The scale climbs from 1 to 1.22 in the first 0.08 seconds and is back at 1 after 0.3. The
    /// callback comes at the peak.
    /// </summary>
    public void PlayBounceAnimation(Action? onIncrease = null) => _bounce.Play(this, token => _frames.PlayClip(
        BounceLength, time => Bounce.Pose(scale: 1 + 0.22 * (time.Arrive(0, Increase) - time.Arrive(Increase, BounceLength))), token, (Increase, () => onIncrease?.Invoke())));

    /// <summary>
    /// The condition returns false each time, so the roll has no end of its own and lasts until its
    /// track is stopped.
    /// </summary>
    public void PlayDiceRollAnimation() => _dice.Play(this, token => _frames.Until(() =>
    {
        Dice.Pose(y: -12 * Math.Abs(Math.Sin(_frames.GameTime * 9)), angle: _frames.GameTime * 540);
        return false;
    }, token));

    public void StopDiceRollAnimation()
    {
        _dice.Stop();
        // The roll stops at whatever height and angle it had, so the dice are set straight.
        Dice.Pose();
    }

    /// <summary>
    /// The task ends with the clip after 0.85 seconds, but onStatUpdate already runs at 0.4, so the
    /// numbers can change as the chip knocks.
    /// </summary>
    public Task ShowTraitAsync(TraitConfig trait, int points, bool isHome, Action onStatUpdate, CancellationToken token)
    {
        var chip = isHome ? TraitHome : TraitAway;
        chip.Show(trait, points);
        return PlayIcon(chip, isHome, onStatUpdate, token);
    }

    public Task ShowSkillAsync(Skill skill, int points, bool isHome, Action onStatUpdate, CancellationToken token)
    {
        var chip = isHome ? SkillHome : SkillAway;
        chip.Show(skill, points);
        return PlayIcon(chip, isHome, onStatUpdate, token);
    }

    /// <summary>The chip comes in from its side and knocks at its card.</summary>
    Task PlayIcon(BonusChip chip, bool isHome, Action onStatUpdate, CancellationToken token)
    {
        _sounds.Post("AUE_MATCH_TRAIT_APPEAR");
        return _frames.PlayClip(IconLength, time =>
        {
            // The swing runs from 0.25, when the chip has arrived, to 2 * 0.4 - 0.25 = 0.55. Its
            // middle is thus at 0.4, just when the callback runs.
            var knock = time.Swing(0.25, 2 * StatUpdate - 0.25);
            chip.Pose((isHome ? -700 : 700) * (1 - time.Arrive(0, 0.25)), -50 * knock, 1 + 0.1 * knock);
        }, token, (StatUpdate, onStatUpdate));
    }

    /// <summary>
    /// At 0 the board is 300 lower and clear, at 1 it is in place. The veil and the bonuses only
    /// fade.
    /// </summary>
    void Slide(double way)
    {
        Board.Pose(y: 300 * (1 - way), opacity: way);
        Veil.Opacity = Bonuses.Opacity = way;
    }

    void SetProbability(int percentage, int opposing)
    {
        Probability.Text = $"{percentage}{Terms.Spoken.PercentSign}";
        // Copied before the clip starts, because SetShares overwrites the fields on each frame and
        // the blend needs a fixed start.
        var (fromActing, fromOpposing) = (_actingShare, _opposingShare);
        _bar.Play(this, token => _frames.PlayClip(BounceLength, time =>
        {
            var way = time.Arrive(0, BounceLength);
            SetShares(double.Lerp(fromActing, percentage / 100.0, way), double.Lerp(fromOpposing, opposing / 100.0, way));
        }, token));
    }

    /// <summary>The two sides grow towards each other, and leave a thin cut between them.</summary>
    void SetShares(double acting, double opposing)
    {
        (_actingShare, _opposingShare) = (acting, opposing);
        // Shares of 0.61 and 0.39 become about 0.605 and 0.387; together they take 0.992 of the
        // width.
        HomeShare.RenderTransform = new ScaleTransform(0.992 * (_isHomeActing ? acting : opposing), 1);
        AwayShare.RenderTransform = new ScaleTransform(0.992 * (_isHomeActing ? opposing : acting), 1);
    }

    void SetColor(EProbabilityAnimation change)
    {
        // The config must be loaded before the panel is used, as Show already comes through here.
        var config = ShortMatchExperienceConfig.Instance!;
        Probability.Foreground = change switch
        {
            EProbabilityAnimation.Positive => config.PositiveColor,
            EProbabilityAnimation.Negative => config.NegativeColor,
            _ => Deciding,
        };
    }
}
