/*
 * Draws a footballer card from a UserFootballer or from bare CardData; both SetData methods end in
 * the private Show, which fills every part. Most public switches only change a remembered field
 * and then have the row of marks, the condition or the outline drawn anew from all such fields.
 * Show sets the action state and the upgrade mark itself, so callers change these after SetData. A
 * pooled card is reset in OnReleaseToPool. Apart from that, layout passes and frame ticks keep the
 * cached picture at a fitting resolution.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Interactivity;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Collection;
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
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly CollectionService _collection = null!;

    readonly BitmapCache _picture = new();
    ISceneObjectPool? _pool;
    /// <summary>
    /// What the user of the card wants to see, kept when new data comes; ShowCondition weighs it
    /// against the footballer's real condition.
    /// </summary>
    StaminaMark _staminaMark = StaminaMark.Gauge;
    InjuryMark _injuryMark = InjuryMark.Icon;
    IReadOnlyList<CardMark> _leagueMarks = [];
    CardMark? _setsMark;
    CardDetails? _details;
    TextBlock? _subbing;
    SwitchStatsBehaviors? _switchStats;
    EditionLook? _edition;
    IDisposable? _watch;
    /// <summary>
    /// The scale at the last tick, by which FitAtRest sees whether the card is still growing or
    /// shrinking.
    /// </summary>
    double _scale;
    bool _hasBehaviors = true;
    bool _showsBoosts, _ovrIsBoosted, _isSwapped, _isSentOff, _isPlayerOfTheMatch, _isReadyForUpgrade, _isChosen, _isRevealed;

    public Card2DComponent()
    {
        InitializeComponent();
        Face.CacheMode = _picture;
        // After a layout pass the picture is fitted at once; changes by a transform alone are left
        // to FitAtRest.
        LayoutUpdated += (_, _) => FitPicture(Scale());
        // Tunnelling lets the card see the press before its children do, so none of them can keep
        // it away by handling it.
        AddHandler(PointerPressedEvent, (_, _) => StopSwitchingStats(), RoutingStrategies.Tunnel);
    }

    enum StaminaMark { None, Gauge, OnlyLow }

    enum InjuryMark { None, Icon, Outline, Gauge }

    /// <summary>How small the card may get, of what its picture has room for, until the picture follows.</summary>
    protected double LeastShare { get; init; } = 1;

    /// <summary>
    /// Also true before the first layout, when the width is 0, so no details are made until the
    /// card has proved wide enough.
    /// </summary>
    bool IsSmall => Bounds.Width < SmallWidth;

    public UserFootballer? FootballerData { get; private set; }
    public CardData? CardData { get; private set; }
    public EPitchAreaType PitchArea { get; set; } = EPitchAreaType.UNSET;

    public ECardActionState ActionState
    {
        get;
        set
        {
            field = value;
            ShowActionState();
        }
    }

    public void SetData(UserFootballer footballerData, bool showCollectionIcon = false, bool showXpIcon = true, bool showBoostedStat = true)
    {
        // Set before Show, which reads it for the upgrade mark, the stamina and the injury.
        FootballerData = footballerData;
        Show(footballerData.CardData, DataUtil.ToPositionAcronym(footballerData.CardData.PrimaryPitchArea), showCollectionIcon, showXpIcon, showBoostedStat);
    }

    public void SetData(CardData cardData, bool usePlayerRealPosition = false, bool showCollectionIcon = false, bool showXpIcon = true, bool showBoostedStat = true)
    {
        // Bare card data has no stamina, injury or upgrade state. Without this a reused card would
        // go on showing those of the footballer before.
        FootballerData = null;
        var position = usePlayerRealPosition ? DataUtil.ToPositionAcronym(cardData.Player.Position) : DataUtil.ToPositionAcronym(cardData.PrimaryPitchArea);
        Show(cardData, position, showCollectionIcon, showXpIcon, showBoostedStat);
    }

    /// <summary>
    /// A card that came from no pool has none to go back to, and nothing happens.
    /// </summary>
    public void ReleaseToPool() => _pool?.Release(this);

    /// <summary>
    /// This method and the next four each change one of the two choices, or both, and hand on the
    /// other as it is, so they can be called in any order.
    /// </summary>
    public void ShowOrHideStaminaGauge() => ShowCondition(StaminaMark.Gauge, _injuryMark);

    public void ShowOrHideLowStaminaIcon() => ShowCondition(StaminaMark.OnlyLow, _injuryMark);

    public void ShowOrHideInjuryIcon() => ShowCondition(_staminaMark, InjuryMark.Icon);

    public void ShowOrHideInjuryOutline() => ShowCondition(_staminaMark, InjuryMark.Outline);

    public void ShowOrHideInjuryGauge() => ShowCondition(_staminaMark, InjuryMark.Gauge);

    public void HideStaminaInjuryGauges() => ShowCondition(StaminaMark.None, InjuryMark.None);

    public void ShowOrHideReadyForUpgradeIcon() => ShowMark(ref _isReadyForUpgrade, FootballerData?.CardData.IsReadyToUpgrade() == true);

    public void ShowLeagueTierIcon(string countryCode, IReadOnlyList<string>? allLeagueIcons = null)
    {
        // False sorts before true and equal keys keep their order, so the youth and veterans
        // leagues go last: youth, A, veterans, B becomes A, B, youth, veterans. A given list
        // replaces the single code.
        var codes = (allLeagueIcons ?? [countryCode]).OrderBy(code => code is GameConstants.League.YOUTH_LEAGUE_COUNTRY_CODE or GameConstants.League.VETERANS_LEAGUE_COUNTRY_CODE);
        _leagueMarks = [.. codes.Select(code => new CardMark { Picture = Pictures.TierCrest(code, tier: -1, size: 128) })];
        ShowMarks();
    }

    public void HideLeagueTierIcon()
    {
        _leagueMarks = [];
        ShowMarks();
    }

    public void ActivatePlayerOfTheMatch() => ShowMark(ref _isPlayerOfTheMatch, true);

    public void ShowCollectionIcon() => ShowSetsMark(CardData != null && _collection != null ? CollectionCountIcon.For(CardData, _collection, onCard: true) : null);

    public void HideCollectionIcon() => ShowSetsMark(null);

    public void OnSwapReady() => ShowMark(ref _isSwapped, true);

    public void OnRemoveSwap() => ShowMark(ref _isSwapped, false);

    public void EnableCardBehaviors(bool isEnabled)
    {
        // A turn of the stats that is already running is ended too, not only the next one
        // prevented.
        _hasBehaviors = isEnabled;
        StopSwitchingStats();
    }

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

    /// <summary>
    /// The greater the value of the order, the deeper the card lies: 2 gives -2. Only a dragged
    /// card gets 1.
    /// </summary>
    public void SetLayering(ELayeringOrder order) => ZIndex = order == ELayeringOrder.Drag ? 1 : -(int)order;

    public void GreyCard() => SetGrey(true);

    public void MarkSentOff()
    {
        GreyCard();
        ShowMark(ref _isSentOff, true);
    }

    public void SetFieldPositionText(string text)
    {
        FieldPosition.Text = text;
        FieldPosition.Classes.Set("long", text.Length > 2);
    }

    public void SetRatingOvrText(string text, IBrush? color = null)
    {
        RatingOvr.Text = text;
        // The text no longer is the card's own rating. The field has to be cleared with the arrow,
        // or the next change of size would bring the arrow back.
        Front.HasBoostArrow = _ovrIsBoosted = false;
        if (color != null) RatingOvr.Foreground = color;
    }

    void IPoolable.SetPool(ISceneObjectPool pool) => _pool = pool;

    /// <summary>Whoever uses the card next finds nothing of this use.</summary>
    void IPoolable.OnReleaseToPool()
    {
        Headshot.ReleaseIcon();
        (_staminaMark, _injuryMark, _leagueMarks) = (StaminaMark.Gauge, InjuryMark.Icon, []);
        // Only the fields are cleared here; the marks and the outline are drawn anew when Show
        // runs for the next use.
        _isPlayerOfTheMatch = _isSwapped = _isSentOff = _isChosen = _isRevealed = false;
        // Goes through the property, whose setter hides the banner.
        ActionState = ECardActionState.Idle;
        PitchArea = EPitchAreaType.UNSET;
        SetDropShadow(true);
        SetGrey(false);
        EnableCardBehaviors(true);
        Classes.RemoveAll(["idle", "frozen", "shine"]);
        SetLayering(ELayeringOrder.Default);
        RenderTransform = null;
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == BoundsProperty) ShowOrHideDetails();
    }

    /// <summary>What grows or shrinks by a transform has no layout at its end.</summary>
    protected override void OnAttachedToVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnAttachedToVisualTree(e);
        _watch = _frames?.OnTick(FitAtRest);
    }

    protected override void OnDetachedFromVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnDetachedFromVisualTree(e);
        // Otherwise the tick would go on calling a card that is no longer on screen.
        _watch?.Dispose();
    }

    /// <summary>A small card has no room for its stats: they take turns with the name while the pointer rests on it.</summary>
    protected override void OnPointerEntered(PointerEventArgs e)
    {
        base.OnPointerEntered(e);
        if (!_hasBehaviors || !IsSmall || _frames == null) return;
        _switchStats ??= new(_frames, SetExtended);
        Detached.Run(_switchStats.Play);
    }

    protected override void OnPointerExited(PointerEventArgs e)
    {
        base.OnPointerExited(e);
        StopSwitchingStats();
    }

    void StopSwitchingStats()
    {
        _switchStats?.Dispose();
        // The next visit of the pointer makes a new one, since this one is disposed of.
        _switchStats = null;
    }

    void SetExtended(bool isExtended)
    {
        // The class comes first, because ShowOrHideDetails reads it to decide whether a small card
        // shows details.
        Classes.Set("extended", isExtended);
        ShowOrHideDetails();
    }

    void SetGrey(bool isGrey)
    {
        Front.IsGrey = isGrey;
        Classes.Set("grey", isGrey);
    }

    void Show(CardData card, string position, bool showCollectionIcon, bool showXpIcon, bool showBoostedStat)
    {
        CardData = card;
        _showsBoosts = showBoostedStat;
        var look = CardLook.Of(card);
        // Without boost stats the comparison with null is false.
        _ovrIsBoosted = showBoostedStat && card.BoostStats?.OverallRating > 0;
        _edition = EditionLook.Of(card);
        Ground.Show(look, _edition);
        Front.Show(look, _edition, card.Level);
        // The arrow is for small cards; a large one has its details to tell of boosts.
        Front.HasBoostArrow = _ovrIsBoosted && IsSmall;
        Headshot.Load(card.HeadshotAssetSource);
        RatingOvr.Text = card.OverallRating.ToString();
        SetFieldPositionText(position);
        RatingOvr.Foreground = _ovrIsBoosted ? look.BoostInk : look.Ink;
        FieldPosition.Foreground = look.Ink;
        LastName.Text = card.Player.ShownName;
        LastName.Foreground = look.NameInk;
        ActionState = ECardActionState.Idle;
        ShowDetails();
        // Must be set before the collection icon is shown or hidden, since either call draws the
        // whole row of marks, this one included.
        _isReadyForUpgrade = showXpIcon && FootballerData != null && card.IsReadyToUpgrade();
        if (showCollectionIcon) ShowCollectionIcon();
        else HideCollectionIcon();
        // The choices stay the same, but the new footballer may be injured or tired where the last
        // was not.
        ShowCondition(_staminaMark, _injuryMark);
    }

    /// <summary>Only a card that shows its details ever makes them.</summary>
    void ShowOrHideDetails()
    {
        var hasDetails = !IsSmall || Classes.Contains("extended");
        Classes.Set("small", IsSmall);
        Front.HasBoostArrow = _ovrIsBoosted && IsSmall;
        // Inserted just before Condition, so the condition is drawn on top. Made invisible on
        // purpose: the next line returns when nothing changes, and a visible one would never be
        // filled.
        if (_details == null && hasDetails) Face.Children.Insert(Face.Children.IndexOf(Condition), _details = new CardDetails { IsVisible = false });
        if (_details == null || _details.IsVisible == hasDetails) return;
        _details.IsVisible = hasDetails;
        ShowDetails();
    }

    void ShowDetails()
    {
        // A small card whose details are shown in turn with the name gets them without boosts.
        if (_details?.IsVisible == true && CardData != null) _details.Show(CardData, _edition!, _showsBoosts && !IsSmall);
    }

    void ShowActionState()
    {
        var isShown = ActionState != ECardActionState.Idle;
        // The banner is made when a card first leaves Idle, and afterwards only shown and hidden.
        if (isShown && _subbing == null) Face.Children.Add(_subbing = new() { Classes = { "banner" }, Width = 480, [Canvas.TopProperty] = 380.0 });
        _subbing?.IsVisible = isShown;
        // Every state but Idle needs a term under its own name.
        if (isShown) _subbing!.SetTerm($"CardData/{ActionState}");
    }

    /// <summary>The picture has as many pixels as the card covers: sharp in a large window, cheap in a list.</summary>
    void FitPicture(double scale)
    {
        // From a picture at 1, a scale of 1.2 raises it and 0.995 changes nothing. With LeastShare
        // 1, 0.8 lowers it; with 0.5 it is kept down to 0.49. Scale 0 means that the card is in no
        // window, and the picture stays.
        if (scale > _picture.RenderAtScale + 0.01 || scale > 0 && scale < _picture.RenderAtScale * LeastShare - 0.01) _picture.RenderAtScale = scale;
    }

    void FitAtRest()
    {
        var before = _scale;
        _scale = Scale();
        // Two ticks with the same scale mean rest. Fitting during the movement would draw the
        // picture anew at nearly every frame.
        if (_scale == before) FitPicture(_scale);
    }

    /// <summary>Pixels to a unit of the card.</summary>
    double Scale() =>
        TopLevel.GetTopLevel(this) is { } window && Face.TransformToVisual(window) is { } way ? new Vector(way.M11, way.M12).Length * window.RenderScaling : 0;

    void ShowMark(ref bool mark, bool isShown)
    {
        mark = isShown;
        ShowMarks();
    }

    void ShowSetsMark(CardMark? mark)
    {
        _setsMark = mark;
        ShowMarks();
    }

    void ShowMarks()
    {
        // Built anew from the fields each time, so one mark can come or go without regard to the
        // others; the order of these lines is their order in the row.
        List<CardMark> marks = [];
        if (_isSwapped) marks.Add(Mark("IconSwapped"));
        if (_isSentOff) marks.Add(Mark("IconSentOff"));
        if (_isPlayerOfTheMatch) marks.Add(Mark("PlayerOfTheMatchCrown"));
        if (_isReadyForUpgrade) marks.Add(Mark("IconReadyForUpgrade"));
        if (_setsMark != null) marks.Add(_setsMark);
        marks.AddRange(_leagueMarks);
        Marks.Show(marks);
    }

    void ShowCondition(StaminaMark staminaMark, InjuryMark injuryMark)
    {
        (_staminaMark, _injuryMark) = (staminaMark, injuryMark);
        var now = _time?.GetServerTime() ?? default;
        var isInjured = FootballerData?.HasInjury(now) == true;
        // An injury goes before stamina: an injured card with InjuryMark.None shows nothing here,
        // even if the stamina gauge is wanted. OnlyLow shows stamina just below the threshold for
        // low stamina.
        Condition.IsVisible = FootballerData != null && (isInjured
            ? injuryMark != InjuryMark.None
            : staminaMark == StaminaMark.Gauge || staminaMark == StaminaMark.OnlyLow && FootballerData.IsLowStaminaThreshold);
        // Only the gauge is given the share of time left; icon and outline pass 0.
        if (isInjured) Condition.ShowInjury(injuryMark == InjuryMark.Gauge ? FootballerData!.InjuryTimeLeftPercentage(now) : 0);
        else if (FootballerData != null) Condition.ShowStamina(FootballerData.StaminaPercentage, StaminaThresholds.FromColor(FootballerData.StaminaUiColor));
        InjuryTimer.IsVisible = isInjured && injuryMark == InjuryMark.Outline;
        if (InjuryTimer.IsVisible) InjuryTimer.SetTerm("MarketMenu/TimeLeftDaily", DataUtil.FormattedTimeLeftHourMin(FootballerData!.TimeUntilInjuryExpires(now)));
        // Comes last, because the outline depends on whether the injury timer has just become
        // visible.
        ShowOutline();
    }

    /// <summary>
    /// One outline at a time: chosen goes before revealed, and revealed before injured.
    /// </summary>
    void ShowOutline() => Front.Outline = _isChosen ? Chalk : _isRevealed ? Flood : InjuryTimer.IsVisible ? Bad : null;

    static CardMark Mark(string key) => CardLook.Find<CardMark>(key)!;
}
