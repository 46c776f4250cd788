using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Art;

namespace Velmora.Game;

/// <summary>The card of lists, panels and the pitch, and the face that every card shows. It is kept as a picture while nothing on it changes.</summary>
public partial class Card2DComponent : UserControl, ICardComponent
{
    const double SmallWidth = 470;

    static readonly Geometry[] PipRows = [.. Enumerable.Range(0, GameConstants.Skills.MAX_LEVEL + 1).Select(DrawPips)];

    DateTimeUtil? _time;
    ISceneObjectPool? _pool;
    StaminaMark _staminaMark = StaminaMark.Gauge;
    InjuryMark _injuryMark = InjuryMark.Icon;

    public Card2DComponent()
    {
        InitializeComponent();
        NoPips.Data = PipRows[^1];
    }

    enum StaminaMark { None, Gauge, OnlyLow }

    enum InjuryMark { None, Icon, Outline, Gauge }

    public UserFootballer? FootballerData { get; private set; }
    public CardData? CardData { get; private set; }
    public EPitchAreaType PitchArea { get; set; } = EPitchAreaType.UNSET;

    public ECardActionState ActionState
    {
        get;
        set
        {
            field = value;
            Exchange.IsVisible = value != ECardActionState.Idle;
            Exchange.Classes.Set("done", value == ECardActionState.Subbed);
        }
    }

    public void Inject(DateTimeUtil time) => _time = time;

    public void SetData(UserFootballer footballerData, bool showCollectionIcon = false, bool showXpIcon = true, bool showBoostedStat = true)
    {
        FootballerData = footballerData;
        Show(footballerData.CardData, DataUtil.ToPositionAcronym(footballerData.CardData.PrimaryPitchArea), showCollectionIcon, showXpIcon, showBoostedStat);
    }

    public void SetData(CardData cardData, bool usePlayerRealPosition = false, bool showCollectionIcon = false, bool showXpIcon = true, bool showBoostedStat = true)
    {
        FootballerData = null;
        var position = usePlayerRealPosition ? DataUtil.ToPositionAcronym(cardData.Player.Position) : DataUtil.ToPositionAcronym(cardData.PrimaryPitchArea);
        Show(cardData, position, showCollectionIcon, showXpIcon, showBoostedStat);
    }

    public void ReleaseToPool() => _pool?.Release(this);

    public void ShowOrHideStaminaGauge() => ShowCondition(StaminaMark.Gauge, _injuryMark);

    public void ShowOrHideLowStaminaIcon() => ShowCondition(StaminaMark.OnlyLow, _injuryMark);

    public void ShowOrHideInjuryIcon() => ShowCondition(_staminaMark, InjuryMark.Icon);

    public void ShowOrHideInjuryOutline() => ShowCondition(_staminaMark, InjuryMark.Outline);

    public void ShowOrHideInjuryGauge() => ShowCondition(_staminaMark, InjuryMark.Gauge);

    public void HideStaminaInjuryGauges() => ShowCondition(StaminaMark.None, InjuryMark.None);

    public void ShowOrHideReadyForUpgradeIcon() => IconReadyForUpgrade.IsVisible = FootballerData?.CardData.IsReadyToUpgrade() == true;

    public void ShowLeagueTierIcon(string countryCode, IReadOnlyList<string>? allLeagueIcons = null)
    {
        HideLeagueTierIcon();
        foreach (var code in allLeagueIcons ?? [countryCode])
        {
            var flag = new ImageBrush(Pictures.Flag(code)) { Stretch = Stretch.UniformToFill };
            LeagueTierIcons.Children.Add(new Border { Classes = { "badge" }, Background = flag });
        }
    }

    public void HideLeagueTierIcon() => LeagueTierIcons.Children.Clear();

    public void ActivatePlayerOfTheMatch() => PlayerOfTheMatchCrown.IsVisible = true;

    public void SetHighlight(bool enable) => Classes.Set("chosen", enable);

    public void SetReveal(bool enable) => Classes.Set("revealed", enable);

    public void SetLayering(ELayeringOrder order) => ZIndex = order == ELayeringOrder.Drag ? 1 : -(int)order;

    public void GreyCard() => Classes.Add("grey");

    public void SetFieldPositionText(string text) => FieldPosition.Text = text;

    public void SetRatingOvrText(string text, IBrush? color = null)
    {
        RatingOvr.Text = text;
        if (color != null) RatingOvr.Foreground = color;
    }

    void IPoolable.SetPool(ISceneObjectPool pool) => _pool = pool;

    /// <summary>The next player of this card finds nothing of the last one.</summary>
    void IPoolable.OnReleaseToPool()
    {
        Headshot.ReleaseIcon();
        Classes.RemoveAll(["chosen", "revealed", "grey", "injured"]);
        (_staminaMark, _injuryMark) = (StaminaMark.Gauge, InjuryMark.Icon);
        ActionState = ECardActionState.Idle;
        PitchArea = EPitchAreaType.UNSET;
        PlayerOfTheMatchCrown.IsVisible = false;
        HideLeagueTierIcon();
        SetLayering(ELayeringOrder.Default);
        RenderTransform = null;
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == BoundsProperty) PseudoClasses.Set(":small", Bounds.Width < SmallWidth);
    }

    void Show(CardData card, string position, bool showCollectionIcon, bool showXpIcon, bool showBoostedStat)
    {
        CardData = card;
        var look = CardLook.Of(card.Rarity);
        ShowMaterial(look, CardLook.Find<EditionLook>(card.Template));
        Pips.Data = PipRows[Math.Clamp(card.Level, 1, GameConstants.Skills.MAX_LEVEL)];
        LastName.Text = card.Player.LastName is "" ? card.Player.FirstName : card.Player.LastName;
        FieldPosition.Text = position;
        RatingOvr.Text = card.OverallRating.ToString();
        var boosts = showBoostedStat ? card.BoostStats : null;
        ShowStat(RatingAtt, AttBoost, card.Stats.Attack, boosts?.Attack);
        ShowStat(RatingDef, DefBoost, card.Stats.Defense, boosts?.Defense);
        ShowStat(RatingPos, PosBoost, card.Stats.Possession, boosts?.Possession);
        ShowStat(RatingPre, PreBoost, card.Stats.Pressing, boosts?.Pressing);
        ShowFlag(card.Player);
        ShowSkills(card.SkillStats);
        Headshot.Load(card.HeadshotAssetSource);
        IconReadyForUpgrade.IsVisible = showXpIcon && FootballerData != null && card.IsReadyToUpgrade();
        CollectionIcon.IsVisible = showCollectionIcon && card is { CollectionSetId: null, ApplicableCollectionSetIds.Count: > 0 };
        ShowCondition(_staminaMark, _injuryMark);
    }

    void ShowMaterial(CardLook look, EditionLook? edition)
    {
        Glow.BoxShadow = look.Glow;
        Frame.Fill = look.Frame;
        Inside.Fill = look.Face;
        Beam.Fill = edition?.Beam ?? look.Beam;
        Pattern.Data = PatternSheen.Data = look.Pattern;
        Pattern.Fill = look.PatternFill;
        FrameSheen.Opacity = PatternSheen.Opacity = look.Foil;
        Plate.Fill = look.Plate;
        Stripe.Fill = edition?.Stripe ?? look.Accent;
        Pips.Fill = look.Accent;
        RatingOvr.Foreground = FieldPosition.Foreground = look.Ink;
        LastName.Foreground = look.NameInk;
        Glints.Data = look.Glints;
    }

    /// <summary>What the skills add stands beside the footballer's own number.</summary>
    static void ShowStat(TextBlock value, TextBlock boost, int stat, int? added)
    {
        boost.IsVisible = added > 0;
        value.Text = (added > 0 ? stat - added : stat).ToString();
        boost.Text = $"+{added}";
    }

    void ShowFlag(Player player)
    {
        IconFlag.Source = Flags.Knows(player.CountryCode) ? Pictures.Flag(player.CountryCode) : null;
        if (IconFlag.Source == null) EngineLog.Warning($"flags {player.Country} was not found");
    }

    void ShowSkills(SkillStats skills)
    {
        for (var i = 0; i < Skills.Children.Count; i++)
        {
            // the first level grants none
            var skill = skills.Skills?.ElementAtOrDefault(i + 1)?.ChosenSkill;
            var tile = (Border)Skills.Children[i];
            tile.DataContext = skill;
            tile.IsVisible = skill != null;
            if (skill != null) ((PathIcon)tile.Child!).Data = SkillLook.IconOf(skill.LocKeyName);
        }
    }

    void ShowCondition(StaminaMark staminaMark, InjuryMark injuryMark)
    {
        (_staminaMark, _injuryMark) = (staminaMark, injuryMark);
        var now = _time?.GetServerTime() ?? default;
        var isInjured = FootballerData?.HasInjury(now) == true;
        Classes.Set("injured", isInjured && injuryMark == InjuryMark.Outline);
        InjuryTimer.IsVisible = isInjured && injuryMark == InjuryMark.Outline;
        if (InjuryTimer.IsVisible)
            InjuryTimerText.SetTerm("MarketMenu/TimeLeftDaily", DataUtil.FormattedTimeLeftHourMin(FootballerData!.TimeUntilInjuryExpires(now)));
        Condition.IsVisible = FootballerData != null && (isInjured
            ? injuryMark != InjuryMark.None
            : staminaMark == StaminaMark.Gauge || staminaMark == StaminaMark.OnlyLow && FootballerData.IsLowStaminaThreshold);
        if (!Condition.IsVisible) return;
        var band = StaminaThresholds.FromColor(FootballerData!.StaminaUiColor);
        Condition.Classes.Set("injured", isInjured);
        Condition.Classes.Set("tired", band is StaminaThreshold.MidHigh or StaminaThreshold.MidLow);
        Condition.Classes.Set("spent", band == StaminaThreshold.Low);
        ConditionGauge.SweepAngle = 360 * (!isInjured ? FootballerData.StaminaPercentage : injuryMark == InjuryMark.Gauge ? FootballerData.InjuryTimeLeftPercentage(now) : 0);
    }

    static Geometry DrawPips(int count) =>
        Geometry.Parse(string.Concat(Enumerable.Range(0, count).Select(i => $"M{8 + 54 * i},0 h42 l-8,14 h-42Z ")));
}
