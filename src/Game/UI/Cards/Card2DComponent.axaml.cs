using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>The card of lists, panels and the pitch, and the face that every card shows. It is kept as a picture while nothing on it changes.</summary>
public partial class Card2DComponent : Viewbox, ICardComponent
{
    const double SmallWidth = 470;

    static readonly IBrush Chalk = CardLook.Find<IBrush>("Chalk")!;
    static readonly IBrush Flood = CardLook.Find<IBrush>("Flood")!;
    static readonly IBrush Bad = CardLook.Find<IBrush>("Bad")!;

    [Inject] readonly DateTimeUtil _time = null!;

    readonly BitmapCache _picture = new();
    ISceneObjectPool? _pool;
    StaminaMark _staminaMark = StaminaMark.Gauge;
    InjuryMark _injuryMark = InjuryMark.Icon;
    IReadOnlyList<CardMark> _leagueMarks = [];
    CardDetails? _details;
    bool _showsBoosts, _isPlayerOfTheMatch, _isReadyForUpgrade, _isWantedBySet, _isChosen, _isRevealed;

    public Card2DComponent()
    {
        InitializeComponent();
        Face.CacheMode = _picture;
        LayoutUpdated += (_, _) => FitPicture();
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
            ShowMarks();
        }
    }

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

    public void ShowOrHideReadyForUpgradeIcon()
    {
        _isReadyForUpgrade = FootballerData?.CardData.IsReadyToUpgrade() == true;
        ShowMarks();
    }

    public void ShowLeagueTierIcon(string countryCode, IReadOnlyList<string>? allLeagueIcons = null)
    {
        _leagueMarks = [.. (allLeagueIcons ?? [countryCode]).Select(code => new CardMark { Picture = DataUtil.CountryCodeToFlag(code) })];
        ShowMarks();
    }

    public void HideLeagueTierIcon()
    {
        _leagueMarks = [];
        ShowMarks();
    }

    public void ActivatePlayerOfTheMatch()
    {
        _isPlayerOfTheMatch = true;
        ShowMarks();
    }

    public void OnSwapReady() => ActionState = ECardActionState.Subbing;

    public void OnRemoveSwap() => ActionState = ECardActionState.Idle;

    public void SetDropShadow(bool enable) => Ground.HasShadow = enable;

    public void SetHighlight(bool enable)
    {
        _isChosen = enable;
        ShowOutline();
    }

    public void SetReveal(bool enable)
    {
        _isRevealed = enable;
        ShowOutline();
    }

    public void SetLayering(ELayeringOrder order) => ZIndex = order == ELayeringOrder.Drag ? 1 : -(int)order;

    public void GreyCard() => Classes.Add("grey");

    public void SetFieldPositionText(string text) => FieldPosition.Text = text;

    public void SetRatingOvrText(string text, IBrush? color = null)
    {
        RatingOvr.Text = text;
        if (color != null) RatingOvr.Foreground = color;
    }

    void IPoolable.SetPool(ISceneObjectPool pool) => _pool = pool;

    /// <summary>Whoever uses the card next finds nothing of this use.</summary>
    void IPoolable.OnReleaseToPool()
    {
        Headshot.ReleaseIcon();
        (_staminaMark, _injuryMark, _leagueMarks) = (StaminaMark.Gauge, InjuryMark.Icon, []);
        _isPlayerOfTheMatch = _isChosen = _isRevealed = false;
        ActionState = ECardActionState.Idle;
        PitchArea = EPitchAreaType.UNSET;
        SetDropShadow(true);
        Classes.Remove("grey");
        SetLayering(ELayeringOrder.Default);
        RenderTransform = null;
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == BoundsProperty) ShowOrHideDetails();
    }

    void Show(CardData card, string position, bool showCollectionIcon, bool showXpIcon, bool showBoostedStat)
    {
        CardData = card;
        _showsBoosts = showBoostedStat;
        var look = CardLook.Of(card.Rarity);
        var edition = CardLook.Find<EditionLook>(card.Template);
        Ground.Show(look, edition);
        Front.Show(look, edition, card.Level);
        Headshot.Load(card.HeadshotAssetSource);
        RatingOvr.Text = card.OverallRating.ToString();
        FieldPosition.Text = position;
        RatingOvr.Foreground = FieldPosition.Foreground = look.Ink;
        LastName.Text = card.Player.ShownName;
        LastName.Foreground = look.NameInk;
        if (_details?.IsVisible == true) _details.Show(card, showBoostedStat);
        _isReadyForUpgrade = showXpIcon && FootballerData != null && card.IsReadyToUpgrade();
        _isWantedBySet = showCollectionIcon && card is { CollectionSetId: null, ApplicableCollectionSetIds.Count: > 0 };
        ShowMarks();
        ShowCondition(_staminaMark, _injuryMark);
    }

    /// <summary>Only a card that is large enough ever makes its details.</summary>
    void ShowOrHideDetails()
    {
        var isSmall = Bounds.Width < SmallWidth;
        Classes.Set("small", isSmall);
        if (_details == null && !isSmall) Face.Children.Insert(Face.Children.IndexOf(Condition), _details = new CardDetails { IsVisible = false });
        if (_details == null || _details.IsVisible == !isSmall) return;
        _details.IsVisible = !isSmall;
        if (!isSmall && CardData != null) _details.Show(CardData, _showsBoosts);
    }

    /// <summary>The picture has as many pixels as the card covers: sharp in a large window, cheap in a list.</summary>
    void FitPicture()
    {
        if (TopLevel.GetTopLevel(this) is not { } window || Face.TransformToVisual(window) is not { } way) return;
        var scale = new Vector(way.M11, way.M12).Length * window.RenderScaling;
        if (Math.Abs(scale - _picture.RenderAtScale) > 0.01) _picture.RenderAtScale = scale;
    }

    void ShowMarks()
    {
        List<CardMark> marks = [];
        if (ActionState != ECardActionState.Idle) marks.Add(Mark(ActionState.ToString()));
        if (_isPlayerOfTheMatch) marks.Add(Mark("PlayerOfTheMatchCrown"));
        if (_isReadyForUpgrade) marks.Add(Mark("IconReadyForUpgrade"));
        if (_isWantedBySet) marks.Add(Mark("CollectionIcon"));
        marks.AddRange(_leagueMarks);
        Marks.Show(marks);
    }

    void ShowCondition(StaminaMark staminaMark, InjuryMark injuryMark)
    {
        (_staminaMark, _injuryMark) = (staminaMark, injuryMark);
        var now = _time?.GetServerTime() ?? default;
        var isInjured = FootballerData?.HasInjury(now) == true;
        Condition.IsVisible = FootballerData != null && (isInjured
            ? injuryMark != InjuryMark.None
            : staminaMark == StaminaMark.Gauge || staminaMark == StaminaMark.OnlyLow && FootballerData.IsLowStaminaThreshold);
        if (isInjured) Condition.ShowInjury(injuryMark == InjuryMark.Gauge ? FootballerData!.InjuryTimeLeftPercentage(now) : 0);
        else if (FootballerData != null) Condition.ShowStamina(FootballerData.StaminaPercentage, StaminaThresholds.FromColor(FootballerData.StaminaUiColor));
        InjuryTimer.IsVisible = isInjured && injuryMark == InjuryMark.Outline;
        if (InjuryTimer.IsVisible) InjuryTimer.SetTerm("MarketMenu/TimeLeftDaily", DataUtil.FormattedTimeLeftHourMin(FootballerData!.TimeUntilInjuryExpires(now)));
        ShowOutline();
    }

    void ShowOutline() => Front.Outline = _isChosen ? Chalk : _isRevealed ? Flood : InjuryTimer.IsVisible ? Bad : null;

    static CardMark Mark(string key) => CardLook.Find<CardMark>(key)!;
}
