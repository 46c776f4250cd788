/*
 * Generates one to nine copied cards from the chosen or random settings and lets one of them be
 * selected and upgraded. The setting buttons hold their choice in their own Content, which
 * Generate reads through Read. Each card is made by Spawn and placed in a GymCardSelection;
 * Upgrade passes the selected card to the upgrade panel and then redraws its place. ShowButtons
 * must follow changes to the selection or to _isGenerating, because it alone sets which buttons
 * are shown and enabled.
 */
using Avalonia.Controls;
using Avalonia.Input;
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;
using Velmora.Game.UI;
using static Velmora.Game.App.GameConstants.Skills;

namespace Velmora.Game.DevTools;

/// <summary>Lets developers look at cards of any rarity, edition and level, and at their upgrade. All of them are copies.</summary>
public partial class CardGenerationView : VelmoraBaseView
{
    const string AnyOption = "Random";
    const int AnyLevel = -1, MostCards = 9;

    static readonly string[] Rarities = ["Regular", "Limited"];
    static readonly string[] CardTypes = [GameConstants.Cards.BEAUTY_CARD, GameConstants.Cards.LITE_CARD];

    [Inject] readonly QueryManager _queries = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    /// <summary>
    /// These places are made once and reused; a batch of two or more fills the first _number of
    /// them, while a single card uses SingleCard instead.
    /// </summary>
    readonly List<GymCardSelection> _places = [.. Enumerable.Range(0, MostCards).Select(_ => new GymCardSelection())];
    readonly Bag _loans = new();

    int _number = 1, _level = FIRST_LEVEL;
    bool _isGenerating;
    /// <summary>
    /// The card type drawn for the last batch, used again when an upgraded card is redrawn while
    /// the type setting is random.
    /// </summary>
    string _batchType = GameConstants.Cards.BEAUTY_CARD;
    GymCardSelection? _selected;
    List<UserFootballer>? _footballers;
    CardSpinner _spinner = null!;

    public CardGenerationView()
    {
        InitializeComponent();
        MultipleCards.Children.AddRange(_places);
        // The upgrade panel hides and shows this content itself, so it needs the reference before
        // the first upgrade.
        Upgrades.GymCardsContent = GymCardsContent;
    }

    IEnumerable<GymCardSelection> AllPlaces => _places.Append(SingleCard);

    protected override void OnInjected()
    {
        _spinner = new(SingleCard, _frames);
        // Pressing the selected card again clears the selection.
        foreach (var place in AllPlaces) place.Clicked += clicked => Select(clicked == _selected ? null : clicked);
        Back.Click += (_, _) => Detached.Run(OnClose);
        Rarity.Click += (_, _) => ShowOptions(Rarity, Rarities);
        CardType.Click += (_, _) => ShowOptions(CardType, CardTypes);
        CardTemplate.Click += (_, _) => ShowOptions(CardTemplate, EditionLook.Names);
        FewerCards.Click += (_, _) => IncrementNumberToGenerate(-1);
        MoreCards.Click += (_, _) => IncrementNumberToGenerate(1);
        LowerLevel.Click += (_, _) => IncrementLevel(-1);
        HigherLevel.Click += (_, _) => IncrementLevel(1);
        GenerateChosen.Click += (_, _) => Detached.Run(() => Generate(random: false));
        GenerateRandom.Click += (_, _) => Detached.Run(() => Generate(random: true));
        UpgradeOnce.Click += (_, _) => Detached.Run(() => Upgrade(toMaximum: false));
        UpgradeToMax.Click += (_, _) => Detached.Run(() => Upgrade(toMaximum: true));
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _loans.Add(_bars.TopBarVisibility.Borrow(false));
        _loans.Add(_bars.TabBarVisibility.Borrow(false));
        // Skip(1) passes over the first state received, so the view closes only when the game
        // state changes later.
        _loans.Add(_states.CurrentStateRp.DistinctUntilChanged().Skip(1).Subscribe(_ => Detached.Run(() => _views.DestroyViewAsync(this))));
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_COLLECTION);
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        // Gives back both bars and ends the state subscription, all of which were added on
        // opening.
        _loans.Dispose();
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_COLLECTION, 5);
        return base.OnCloseAsync(isInstant, token);
    }

    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        // The spinner is asked even if the key was already handled, and |= keeps that earlier
        // mark.
        e.Handled |= _spinner.TryPush(e.Key);
    }

    static T Draw<T>(IReadOnlyList<T> options) => options[Random.Shared.Next(options.Count)];

    /// <summary>
    /// A setting whose content is missing, not text or "Random" gets a fresh draw, and so does each
    /// setting when random is true.
    /// </summary>
    static string Read(Button setting, IReadOnlyList<string> options, bool random) => !random && setting.Content is string chosen and not AnyOption ? chosen : Draw(options);

    async Task OnClose()
    {
        await _views.DestroyViewAsync(this);
        await _views.ShowViewAsync(EViewKey.MainMenu);
    }

    void ShowOptions(Button setting, IEnumerable<string> options)
    {
        Options.Children.Clear();
        foreach (var option in options.Append(AnyOption))
        {
            var button = new Button { Classes = { "chip" }, Content = option };
            // The choice is stored as the setting button's content, so renaming an option also
            // changes the value that generation receives.
            button.Click += (_, _) => (OptionsPanel.IsVisible, setting.Content) = (false, option);
            Options.Children.Add(button);
        }
        OptionsPanel.IsVisible = true;
    }

    void IncrementNumberToGenerate(int change) => SetNumber(Math.Clamp(_number + change, 1, MostCards));

    void SetNumber(int number) => (_number, Number.Text) = (number, $"{number}");

    void IncrementLevel(int change)
    {
        // AnyLevel counts as 0 here, so a step up from it gives 1 and a step down gives -1, which
        // is below FIRST_LEVEL and stays AnyLevel. The top is capped at MAX_LEVEL.
        var level = Math.Min(Math.Max(_level, 0) + change, MAX_LEVEL);
        (_level, Level.Text) = level < FIRST_LEVEL ? (AnyLevel, "*") : (level, $"{level}");
    }

    async Task Generate(bool random)
    {
        if (_isGenerating) return;
        _isGenerating = true;
        // Deselecting comes before the release, while the old card is still there to have its
        // reveal undone. As _isGenerating is already set, this also disables both button groups.
        Select(null);
        foreach (var place in AllPlaces) place.ReleaseCard();
        // The player's cards are fetched once and kept; if no list came back, the next batch asks
        // again.
        _footballers ??= (await _queries.Send(new GetAllUserDataQuery())).Data?.Footballers?.UserFootballers;
        // The view may have been closed during the request.
        if (!this.IsAlive()) return;
        _batchType = Read(CardType, CardTypes, random);
        // The upper bound of Next is exclusive, hence the + 1 to make nine cards possible.
        if (random) SetNumber(Random.Shared.Next(1, MostCards + 1));
        (SingleCard.IsVisible, MultipleCards.IsVisible, OptionsPanel.IsVisible) = (_number == 1, _number > 1, false);
        // Drawn once, so a batch from the chosen settings shares one edition even when that
        // setting is "Random". Rarity and a random level are drawn for each card in Spawn.
        var template = Read(CardTemplate, EditionLook.Names, random);
        foreach (var place in _number == 1 ? [SingleCard] : _places[.._number]) Spawn(place, random ? Draw(EditionLook.Names) : template, random);
        _isGenerating = false;
        ShowButtons();
    }

    void Spawn(GymCardSelection place, string template, bool random)
    {
        // Caught for each card, so one that fails leaves its own place empty and the rest of the
        // batch still appears.
        try
        {
            var level = random || _level == AnyLevel ? Random.Shared.Next(FIRST_LEVEL, MAX_LEVEL + 1) : _level;
            var card = CreateCopy(Read(Rarity, Rarities, random), level, template);
            place.SetCard(card, _batchType);
            _sounds.SetState(AudioIds.SWITCHES.AUDIOSWITCH_CARDUPGRADE, CardUpgradeHandler.SoundOf(card));
        }
        catch (Exception failure)
        {
            place.ReleaseCard();
            EngineLog.Exception(failure);
            _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError", Delay: 4));
        }
    }

    /// <param name="template">One that has no look of its own is an ordinary season's.</param>
    CardData CreateCopy(string rarity, int level, string template)
    {
        // With no fetched cards, because the request failed or the player has none, a mock card is
        // the source.
        var source = _footballers is { Count: > 0 } ? Draw(_footballers).CardData : Draw(DebugCardMocks.GetCards());
        var card = source.CopyAs(EditionLook.TryFindEdition(template) == null ? EditionLook.Fallback : template);
        (card.Rarity, card.Level, card.Edition) = (rarity == "Limited" ? "LIMITED" : "COMMON", level, template);
        // Makes the skills fit the new level. With FIRST_LEVEL at 1 and level 3, the options of
        // levels 2 and 3 get their first skill, and those of level 1 and of 4 upwards are cleared.
        foreach (var option in card.SkillStats.Skills ?? []) option.Activate(option.Level > FIRST_LEVEL && option.Level <= level);
        return card;
    }

    void Select(GymCardSelection? place)
    {
        // Done before _selected changes, or the old card would stay revealed.
        _selected?.Card?.SetReveal(false);
        _selected = place;
        _selected?.Card?.SetReveal(true);
        ShowButtons();
    }

    /// <summary>
    /// With no selection the level is null and the comparison is false, so upgrading is disabled,
    /// as it is at MAX_LEVEL.
    /// </summary>
    void ShowButtons()
    {
        (UpgradeButtons.IsVisible, GenerateButtons.IsVisible) = (_selected != null, _selected == null);
        (UpgradeButtons.IsEnabled, GenerateButtons.IsEnabled) = (!_isGenerating && _selected?.CardData?.Level < MAX_LEVEL, !_isGenerating);
    }

    async Task Upgrade(bool toMaximum)
    {
        // The upgrade panel stays visible until its animation ends, which blocks a second upgrade
        // until then.
        if (_selected is not { CardData: { } card } place || Upgrades.IsVisible) return;
        // The card was changed in place, but its picture must be built again. That also takes up a
        // card type chosen since the batch was made.
        place.SetCard(await Upgrades.UpgradeGymCard(card, toMaximum), CardType.Content is string chosen and not AnyOption ? chosen : _batchType);
        Select(place);
    }
}
