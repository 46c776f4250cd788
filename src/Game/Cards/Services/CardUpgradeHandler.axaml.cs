using Avalonia;
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>
/// Shows how a card rises: it gathers light while the server decides, turns over, and stands there as the next level with all that it has won.
/// A press goes to the end, another one goes on.
/// </summary>
public partial class CardUpgradeHandler : UserControl, IInjected
{
    static readonly TimeSpan TimeToRead = TimeSpan.FromSeconds(3);

    const double LargestRise = 70;

    /// <summary>The part of the light that doesn't need the server's word.</summary>
    const double FirstLight = 0.6;

    /// <summary>From where on the stage the light comes.</summary>
    static readonly Point[] Lamps = [new(60, 500), new(1380, 500), new(0, 1200), new(1440, 1200), new(60, 1900), new(1380, 1900)];

    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;

    readonly ScaleTransform _size = new();
    readonly Rotate3DTransform _turn = new() { Depth = 2400 };
    readonly TranslateTransform _rise = new();

    Animator _animator = null!;
    CancellationTokenSource _skip = null!;
    double _start;
    double _nextLight;

    public CardUpgradeHandler()
    {
        InitializeComponent();
        SkipArea.OnTap += _ => Skip();
        Hero.RenderTransform = new TransformGroup { Children = { _size, _turn, _rise } };
        GatherLight(0);
    }

    Point Middle => Hero.TranslatePoint(new Point(Hero.Bounds.Width / 2, Hero.Bounds.Height / 2), Particles) ?? default;

    public void OnInjected()
    {
        _animator = new Animator(this, _frames);
        _skip = CancellationTokenSource.CreateLinkedTokenSource(this.LifetimeToken());
    }

    /// <summary>Ends when the player has seen the new card, or at once when there is none.</summary>
    /// <param name="upgrade">Asks the server. When it says yes, the footballer has his new card.</param>
    public async Task<bool> PlayUpgrade(UserFootballer footballer, Func<Task<bool>> upgrade)
    {
        _start = _nextLight = _frames.GameTime;
        ShowCard(footballer);
        var before = Card.CardData!;
        _sounds.SetState(AudioIds.SWITCHES.AUDIOSWITCH_CARDUPGRADE, SoundOf(before));
        var edition = EditionLook.OfUpgrade(before.Template);
        Glow.Fill = edition.Beam ?? Glow.Fill;
        var light = Play(Durations.Feast, share => GatherLight(FirstLight * share), new CubicEaseIn());
        using (_frames.OnAnimate(LightLamps))
            if (!await upgrade())
                return false;
        await light;
        await Play(Durations.Move, share => GatherLight(FirstLight + (1 - FirstLight) * share));
        await Play(Durations.Reveal / 2, share => _turn.AngleY = 90 * share);
        var after = footballer.CardData;
        ShowCard(footballer);
        ShowStats(before, after, 0);
        // the card stays as it was when its new numbers could not be fetched
        var level = Math.Max(after.Level, before.Level + 1);
        Level.Text = $"{Terms.Get("Common/LVL")} {level}";
        Classes.Add("risen");
        PlayLevelUp(level, edition);
        await Play(Durations.Reveal, TurnBack, new CubicEaseOut());
        Card.StartCardShineAnim();
        await Play(Durations.Reveal, share => ShowStats(before, after, share), new CubicEaseOut());
        ShowSkill(after);
        await _animator.PlayAsync("read", TimeToRead);
        return true;
    }

    /// <summary>Stats are whole here, as in the row beneath, which tells what the new level has added.</summary>
    void ShowCard(UserFootballer footballer) => Card.SetData(footballer, showXpIcon: false, showBoostedStat: false);

    /// <summary>Moves something from 0 to 1.</summary>
    async Task Play(TimeSpan length, Action<double> move, Easing? easing = null)
    {
        try
        {
            await _frames.TweenAsync(0, 1, length, move, easing, _skip.Token);
        }
        catch (OperationCanceledException) when (this.IsAlive())
        {
            move(1);
        }
    }

    /// <summary>Again and again, for a server that takes its time.</summary>
    void LightLamps()
    {
        if (_frames.GameTime < _nextLight || !IsArrangeValid) return;
        _nextLight += Durations.Feast.TotalSeconds;
        foreach (var lamp in Lamps) Particles.Play(Bursts.Light, lamp, Middle);
    }

    void GatherLight(double light)
    {
        _size.ScaleX = _size.ScaleY = 1 + 0.08 * light;
        _rise.Y = -LargestRise * light;
        Glow.Opacity = 0.3 + 0.7 * light;
        Flash.Opacity = Math.Pow(light, 6);
    }

    void TurnBack(double share)
    {
        _turn.AngleY = -90 * (1 - share);
        _size.ScaleX = _size.ScaleY = 1.08 - 0.08 * share;
        _rise.Y = -LargestRise * (1 - share);
        Flash.Opacity = 1 - share;
    }

    public static string SoundOf(CardData card) => card.Edition switch
    {
        "Halloween Ball" => "HALLOWEEN",
        "Duelo Boxing Day 2024" => "BOXINGDAY",
        "Winter Warriors 2025" => "WINTERWARRIORS",
        _ => EditionLook.TryFindEdition(card.Template)?.UpgradeSound ?? "REGULAR",
    };

    void PlayLevelUp(int level, EditionLook edition)
    {
        _sounds.Post($"AUE_CARDPROGRESSION_LEVEL_{level}");
        _haptics.PlayHaptic($"hap_cardProgression_level{level}");
        Particles.Play(edition.Effect ?? Bursts.Sparks, Middle);
        if (level == GameConstants.Skills.MAX_LEVEL) Particles.Play(Bursts.Confetti, Middle);
    }

    /// <summary>The numbers on their way from the old level to the new one.</summary>
    void ShowStats(CardData before, CardData after, double share)
    {
        Card.SetRatingOvrText(Count(before.OverallRating, after.OverallRating).ToString());
        Show(Attack, before.Stats.Attack, after.Stats.Attack);
        Show(Defense, before.Stats.Defense, after.Stats.Defense);
        Show(Possession, before.Stats.Possession, after.Stats.Possession);
        Show(Pressing, before.Stats.Pressing, after.Stats.Pressing);

        int Count(int from, int to) => (int)Math.Round(from + (to - from) * share);

        void Show(SquadStat stat, int from, int to)
        {
            if (share == 0) stat.Set(from);
            else stat.Preview(Count(from, to), isMainValueSwap: true, isAffecting: true);
        }
    }

    void ShowSkill(CardData card)
    {
        var skill = card.SkillStats.Skills?.Find(option => option.Level == card.Level)?.ChosenSkill;
        NewSkill.IsVisible = skill != null;
        if (skill == null) return;
        SkillIcon.SetSkill(skill);
        SkillName.SetTerm($"CardData/{skill.LocKeyName}");
        SkillDescription.SetTerm($"CardData/{skill.LocKeyDescription}");
        Classes.Add("won");
        _sounds.Post("AUE_CARD_SKILL_PICK_END");
    }

    void Skip()
    {
        // it may still belong to the button that began the upgrade
        if (_frames.GameTime < _start + Haste.Pause) return;
        _animator.Skip();
        _skip.Cancel();
    }
}
