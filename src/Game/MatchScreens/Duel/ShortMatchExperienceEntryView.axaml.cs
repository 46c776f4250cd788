using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Matches;
using Velmora.Game.UI;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.MatchScreens;

/// <summary>One moment of a match: the player's card at the left, the opponent's at the right, and what happened between them. It scales to its width.</summary>
public partial class ShortMatchExperienceEntryView : UserControl
{
    /// <summary>From where on the stage the confetti comes.</summary>
    static readonly Point[] Cannons = [new(240, 1800), new(1200, 1800)];

    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;

    bool _hasCelebrated;

    public ShortMatchExperienceEntryView() => InitializeComponent();

    public EventData CurrentEventData { get; private set; } = new();

    /// <summary>Takes the cards and the words of its moment. An entry shows one moment in its life.</summary>
    public void SetState(EventData data)
    {
        CurrentEventData = data;
        Stage.Classes.Add(data.Type.ToString());
        Stage.Classes.Set("own", data.IsHome);
        SetupCard(LeftCard, data.Card1);
        SetupCard(RightCard, data.Card2);
        if (ShortMatchExperienceConfig.Instance?.FindConfigForMatchEventType(data.Type) is not { } config) return;
        EventText.SetTerm(config.EventLocalizedString);
        EventText.Foreground = config.TextColor;
        BannerGround.Background = config.BackgroundColor;
    }

    /// <summary>The form for the list after the match: the moment with its minute, played through quickly and without a sound.</summary>
    public void SetKeyEventState(KeyEventData keyEvent)
    {
        SetState(new EventData { IsHome = keyEvent.IsHome, Time = keyEvent.Time, Type = keyEvent.Type, Card1 = keyEvent.Card1, Card2 = keyEvent.Card2 });
        Minute.Text = $"{keyEvent.Time}'";
        Timer.IsVisible = true;
        Detached.Run(() => _frames.PlayClip(ReplayLength, ShowReplay, this.LifetimeToken()));
    }

    /// <summary>The cards come in and stand against each other.</summary>
    public Task PlayIntro(CancellationToken token)
    {
        _sounds.Post("AUE_MATCH_KEYEVENTS_ANIMATEDSEQUENCE_CARD_APPEAR");
        return _frames.PlayClip(IntroLength, ShowIntro, token, (Meeting, Meet));
    }

    /// <summary>Plays what came of it.</summary>
    public Task ContinueFlow(CancellationToken token) => _frames.PlayClip(OutcomeLength, ShowOutcome, token, (Kick, Act), (Impact, React));

    /// <summary>Shows the end at once. A goal keeps its confetti.</summary>
    public void Skip()
    {
        ShowOutcome(OutcomeLength);
        Celebrate();
        Detached.Run(() => _frames.PlayClip(StampLength, ShowStamp, this.LifetimeToken()));
    }

    /// <summary>The stat of the duel stands in the place of the card's rating.</summary>
    public void SetCardStat(bool isLeft, int value, EFootballerStatType stat, IBrush color)
    {
        var holder = isLeft ? LeftCard : RightCard;
        holder.Classes.Add("fighting");
        holder.Card?.SetFieldPositionText(Terms.Get(ShortMatchExperienceUtils.StatTerm(stat, isShort: true)));
        holder.Card?.SetRatingOvrText(value.ToString(), color);
    }

    public void Shine(bool isLeft) => (isLeft ? LeftCard : RightCard).Card?.StartCardShineAnim();

    public void SetCardsScale(double scale) => Stage.Pose(scale: scale);

    public void SetIconAlpha(double alpha) => IconGroup.Opacity = alpha;

    public void ReleaseCards()
    {
        LeftCard.ReleaseCard();
        RightCard.ReleaseCard();
    }

    static void SetupCard(CardHolderComponent holder, CardData? card)
    {
        // a card alone knows nothing of its footballer's legs
        if (card != null) holder.CreateCard(new UserFootballer { CardData = card }, GameConstants.Cards.BEAUTY_CARD).HideStaminaInjuryGauges();
        holder.Card?.EnableCardBehaviors(false);
    }

    void Meet()
    {
        if (!CurrentEventData.IsDuel) return;
        _sounds.Post("AUE_MATCH_KEYEVENTS_ANIMATEDSEQUENCE_IMPACTFX");
        _sounds.Post("AUE_MATCH_KEYEVENTS_ANIMATEDSEQUENCE_ANTICIPATION_CROWD");
        Burst(Bursts.Sparks, IconGroup);
    }

    void Act() => _sounds.Post(CurrentEventData.Type switch
    {
        MatchEventType.CardYellow or MatchEventType.CardRed => "AUE_MATCH_EVENT_FOUL",
        MatchEventType.Injury => "AUE_MATCH_KEYEVENTS_ANIMATEDSEQUENCE_IMPACTFX",
        MatchEventType.Substitution => "AUE_MATCH_KEYEVENTS_ANIMATEDSEQUENCE_CARD_FLYAWAY",
        _ => "AUE_MATCH_EVENT_SHOT",
    });

    /// <summary>The crowd is on the player's side.</summary>
    void React()
    {
        var (type, isHome) = (CurrentEventData.Type, CurrentEventData.IsHome);
        string[] sounds = type switch
        {
            MatchEventType.Goal => isHome ? ["AUE_MATCH_EVENT_GOAL", "AUE_MATCH_CROWD_GOAL"] : ["AUE_MATCH_KEYEVENTS_ANIMATEDSEQUENCE_BIGTEXTAPPEAR", "AUE_ENV_MATCH_CROWD_LOST"],
            MatchEventType.Save => ["AUE_MATCH_EVENT_DEFENSIVEINTERVENTION", isHome ? "AUE_ENV_MATCH_CROWD_CLAPPING" : "AUE_MATCH_CROWD_DEFINT"],
            MatchEventType.Miss => ["AUE_MATCH_EVENT_MISSOUT", isHome ? "AUE_MATCH_CROWD_MISSOUT" : "AUE_ENV_MATCH_CROWD_CLAPPING"],
            MatchEventType.CardYellow => ["AUE_MATCH_EVENT_CARDYELLOW", "AUE_MATCH_CROWD_CARDYELLOW"],
            MatchEventType.CardRed => ["AUE_MATCH_EVENT_CARDRED", "AUE_MATCH_CROWD_CARDRED"],
            MatchEventType.Injury => ["AUE_MATCH_EVENT_INJURY"],
            _ => ["AUE_MATCH_EVENT_SUBSTITUTION", "AUE_MATCH_CROWD_PASS"],
        };
        foreach (var sound in sounds) _sounds.Post(sound);
        _haptics.PlayHaptic(type == MatchEventType.Substitution ? "Haptic_SME2_Substitution" : "hap_transient_strength_80_20ms");
        if (type is MatchEventType.Goal or MatchEventType.Save or MatchEventType.Substitution) Shine(isLeft: isHome && type != MatchEventType.Substitution);
        if (type is MatchEventType.Goal or MatchEventType.Save) Burst(Bursts.Sparks, Ball);
        Celebrate();
    }

    void Celebrate()
    {
        if (_hasCelebrated || CurrentEventData is not { Type: MatchEventType.Goal, IsHome: true }) return;
        _hasCelebrated = true;
        foreach (var cannon in Cannons) Particles.Play(Bursts.Confetti with { Count = 110, Life = 3, Speed = 4800 }, cannon);
    }

    void Burst(ParticleBurst burst, Control from) => Particles.Play(burst, from.TranslatePoint(new Rect(from.Bounds.Size).Center, Particles) ?? default);
}
