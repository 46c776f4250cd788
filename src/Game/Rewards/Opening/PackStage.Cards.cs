/*
 * Plays what happens to a single card, named by its place in _cards: Reveal shows it, Linger
 * leaves time to look, and PutAside moves it to the row. Reveal runs suspense, turn, celebration
 * and settling in that order, each step starting from the pose the last one left. The steps go
 * through Play, so Hurry can end them, while LetShine runs on by itself until PutAside raises
 * _putAside. RevealStyle scales nearly all lengths and strengths, so a common card passes quickly
 * and without rays.
 */
using Avalonia;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Rewards;

/// <summary>A card's moment: the ground goes dark, its lamps come on one by one, it turns, and the light breaks loose.</summary>
public partial class PackStage
{
    /// <summary>
    /// Width that the cards put aside share between them.
    /// </summary>
    const double RowWidth = 1300;
    const double RestingLamps = 0.6;

    static readonly Point Middle = new(720, 1080);
    static readonly CardPose InLight = new(default);

    /// <summary>Where the rockets of a legendary card burst.</summary>
    static readonly Point[] Rockets = [new(190, 420), new(1290, 760), new(300, 1900), new(1240, 380), new(1150, 1930), new(150, 1100)];

    static readonly Point[] Cannons = [new(160, 2300), new(1280, 2300)];

    /// <summary>Counts the cards that have left the light: what still plays for an earlier one keeps its hands off.</summary>
    int _putAside;

    /// <summary>Ends when the face can be read. The light plays on for a while.</summary>
    public async Task Reveal(int place)
    {
        // Cleared once for the whole reveal: a Hurry during the suspense also cuts the turn and
        // the settling to zero length.
        _isHurried = false;
        var card = _cards[place];
        // Lifts the card above those still waiting in the stack.
        card.ZIndex = 1;
        await BuildSuspense(card);
        await TurnOver(card);
        Celebrate(card);
        await Settle(card);
        card.Shine();
        Detached.Run(() => LetShine(card.Style));
    }

    /// <summary>Leaves the card to be looked at; a hurried player has seen enough.</summary>
    public Task Linger(int place)
    {
        _isHurried = false;
        // The pose does nothing, the step only passes time: 0.7 feasts for a common card, 2.2 for
        // a legendary one.
        return Play("linger", Durations.Feast * (0.7 + 1.5 * _cards[place].Style.Rays), _ => { });
    }

    /// <summary>The card joins those that were seen before, in a row beneath.</summary>
    public Task PutAside(int place)
    {
        _isHurried = false;
        // Raised before the fade below, or LetShine would go on turning the light and sweeping the
        // lamps of a card that is leaving.
        _putAside++;
        var (card, style) = (_cards[place], _cards[place].Style);
        // Five cards make a row of four with the full step of 300; ten make a row of nine with a
        // step of about 144. Max keeps a single card from dividing by zero.
        var step = Math.Min(300, RowWidth / Math.Max(1, _cards.Count - 1));
        // The row has room for all cards but one and is centred: with five cards, places 0 to 3
        // lie at -450, -150, 150 and 450. Each card fills nine tenths of its step.
        var inRow = new CardPose(new((place - (_cards.Count - 2) / 2.0) * step, 960), step * 0.9 / card.Width);
        card.IsHitTestVisible = false;
        _sounds.Post("AUE_POE_CARDSDISAPPEAR");
        return Play("aside", Durations.Move * 1.2, share =>
        {
            card.Pose = InLight.Towards(inRow, InOut.Ease(share));
            Headline.Opacity = 1 - share;
            Light.Show(style.Color, GlowOf(style) * (1 - share), style.Rays * (1 - share));
            Lamps.Show(style.Lamps, style.Color, RestingLamps * (1 - share));
        });
    }

    /// <summary>
    /// Each deeper card lies a little further right and down, leaning to alternate sides: 1.2
    /// degrees at place 1, -2.4 at place 2.
    /// </summary>
    static CardPose InStack(int place) => new(new(place * 7, place * 5), 0.86, place == 0 ? 0 : place % 2 == 0 ? -1.2 * place : 1.2 * place);

    static double GlowOf(RevealStyle style) => 0.45 + 0.5 * style.Rays;

    async Task BuildSuspense(CardRevealComponent card)
    {
        var (style, start, lit) = (card.Style, card.Pose, 0);
        // Zero stands for no drum roll, so the finally block stops only one that was started, also
        // when Play throws because the stage is gone.
        var drums = style.Spins > 0 ? _sounds.Post("AUE_POE_DRUMROLL") : 0;
        try
        {
            await Play("suspense", Durations.Feast * style.Suspense, share =>
            {
                // Six lamps come on at 1/7, 2/7 and so on up to 6/7, leaving a pause before the
                // turn. At share 1 the product is 7, which Min holds at six. The loop catches up
                // when a frame jumps past several.
                for (; lit < Math.Min(style.Lamps, (int)(share * (style.Lamps + 1))); lit++) LightLamp(lit, style);
                var tremble = style.Rays * share * share;
                // The card reaches the middle within the first 30 percent; the trembling grows
                // with the square of the share and is nil for a common card.
                card.Pose = start.Towards(new(new(14 * tremble * Math.Sin(share * 140), 0), 0.94, 1.2 * tremble * Math.Sin(share * 90)), Out.Ease(share.Share(0, 0.3)));
                card.Heat(style.Lamps > 0 ? share : 0);
                Darken(double.Lerp(RestingDarkness, 1, style.Rays * share.Share(0, 0.2)));
                Lamps.Show(lit, style.Color, 1);
                Lamps.Sweep(1 - In.Ease(share), 7 * share * style.Suspense);
                Light.Show(style.Color, 0.6 * GlowOf(style) * share * share, 0);
            });
        }
        finally
        {
            if (drums != 0) _sounds.Stop(drums);
        }
    }

    void LightLamp(int lamp, RevealStyle style)
    {
        // Hurry sets the flag before it skips, so lamps caught up in the last frame light without
        // a burst of sounds.
        if (_isHurried) return;
        _sounds.Post($"AUE_POE_FLOODLIGHT_{lamp + 1}");
        Particles.Play(Bursts.Light with { Colors = [style.Color, Colors.White], Life = 0.8 }, Lamps.TranslatePoint(Floodlights.PlaceOf(lamp), Particles) ?? Middle, Middle);
    }

    /// <summary>Faster and faster, up to the edge on which neither side is seen.</summary>
    Task TurnOver(CardRevealComponent card)
    {
        var (spins, start) = (card.Style.Spins, card.Pose);
        return Play("turn", Durations.Move * (0.7 + 1.1 * spins), share =>
        {
            // Squaring the share makes the turn speed up until it stops at the edge, where Settle
            // takes over.
            card.Turn(EdgeOf(spins) * share * share, spins);
            card.Pose = start.Towards(new(default, 1.04 + 0.1 * card.Style.Rays), share);
            card.Whiten(card.Style.Rays * In.Ease(share));
        });
    }

    /// <summary>
    /// The whole way is a half turn plus the spins, and the edge lies 90 degrees before its end:
    /// 0.5 without spins, about 0.83 with one, about 0.93 with three.
    /// </summary>
    static double EdgeOf(int spins) => 1 - 90.0 / (180 + 360 * spins);

    void Celebrate(CardRevealComponent card)
    {
        var style = card.Style;
        _sounds.Post(style.Sound);
        _haptics.PlayHaptic(style.Haptic);
        Title.SetTerm(style.NameTerm);
        Title.Foreground = Wave.Stroke = style.Brush;
        Feast.Play(SparksOf(style) with { Count = 50 + (int)(170 * style.Rays), Speed = 3400 + 2200 * style.Rays, Size = 52 }, Middle);
        if (card.HasVfx) Feast.Celebrate(_sounds, card.CardData, Middle, isRevealed: true);
        if (style == RevealStyle.Legendary) _sounds.Post("AUE_UI_REWARD_CLAIMMYSTERYCARD_OPEN_CROWD");
        // Confetti is only for styles that spin, Rare and Legendary.
        if (style.Spins == 0) return;
        var confetti = Bursts.Confetti with { Colors = [style.Color, style.Color, Colors.White], Count = 30 + 50 * style.Spins, Speed = 5600, Spread = 44 };
        foreach (var cannon in Cannons) Feast.Play(confetti, cannon);
    }

    async Task Settle(CardRevealComponent card)
    {
        var (style, start) = (card.Style, card.Pose);
        await Play("settle", Durations.Reveal * (0.7 + style.Rays), share =>
        {
            var rest = 1 - share;
            // Goes on from the edge where TurnOver stopped and shows the face by half time; both
            // must use the same EdgeOf or the card jumps.
            card.Turn(double.Lerp(EdgeOf(style.Spins), 1, Out.Ease(share.Share(0, 0.5))), style.Spins);
            card.Pose = start.Towards(InLight, Land.Ease(share));
            card.Whiten(style.Rays * Math.Pow(rest, 5));
            Headline.Opacity = share.Share(0.1, 0.3);
            // A legendary name shrinks from 2.4 to 1.3 times its size, a common one from 1 to 0.7.
            _titleSize.ScaleX = _titleSize.ScaleY = double.Lerp(1 + 1.4 * style.Rays, 0.7 + 0.6 * style.Rays, Out.Ease(share.Share(0.1, 0.6)));
            Light.Show(style.Color, GlowOf(style), style.Rays * share.Share(0, 0.3));
            Lamps.Show(style.Lamps, style.Color, double.Lerp(1, RestingLamps, share));
            // For a legendary card the ground brightens from full darkness to 0.55; for a common
            // one it stays at 0.8.
            Darken(double.Lerp(RestingDarkness - 0.25 * style.Rays, 1, style.Rays * rest));
            ShowImpact(style.Spins > 0 ? style.Rays : 0, share);
        });
    }

    /// <summary>One flash, a ring that runs outwards, and the ground shakes.</summary>
    void ShowImpact(double force, double share)
    {
        // Falls to zero at the end, which hides flash and ring and brings the ground back to its
        // place.
        var rest = force * (1 - share);
        Lightning.IsVisible = Wave.IsVisible = rest > 0;
        ((Brush)Lightning.Fill!).Opacity = 0.8 * Math.Pow(rest, 4);
        Wave.Opacity = rest;
        _waveSize.ScaleX = _waveSize.ScaleY = 1 + 2.4 * Out.Ease(share);
        (_quake.X, _quake.Y) = (22 * rest * rest * Math.Sin(share * 50), 16 * rest * rest * Math.Cos(share * 41));
    }

    /// <summary>The rays turn and come to rest; over a legendary card rockets burst meanwhile.</summary>
    async Task LetShine(RevealStyle style)
    {
        if (style.Rays == 0) return;
        var (turn, rockets, own) = (Light.Turn, 0, _putAside);
        // Runs outside the animator, so neither Hurry nor the next step ends it; the lifetime
        // token does.
        await _frames.TweenAsync(0, 1, Durations.Feast * 5 * style.Rays, share =>
        {
            if (own != _putAside) return;
            Light.Turn = turn + 50 * style.Rays * Out.Ease(share);
            Lamps.Sweep(Math.Sin(Math.PI * Math.Sqrt(share)), 12 * share * style.Rays);
            // Rockets are due every 0.08 of the share, the sixth at 0.4, and at most one starts
            // per frame.
            if (style != RevealStyle.Legendary || rockets == Rockets.Length || share < 0.08 * rockets) return;
            _sounds.Post($"AUE_DAILYREWARD_FIREWORK_0{rockets % 3 + 1}");
            Feast.Play(SparksOf(style) with { Count = 110, Size = 56, Speed = 1700, Gravity = 500, Life = 1.4 }, Rockets[rockets++]);
        }, token: this.LifetimeToken());
    }

    void Darken(double darkness) => ((Brush)Darkness.Fill!).Opacity = darkness;
}
