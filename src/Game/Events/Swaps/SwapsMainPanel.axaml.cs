/*
 * Runs the filling of one swap, from opening the panel to closing it. Open loads what it needs,
 * drops placed cards that are used elsewhere, then fills the slots, filters and drawer. Adding and
 * removing both go through Exchange, which blocks other changes, waits for the service and redraws
 * from its data. Two fields steer this: _swap tells whether the panel is open, and
 * _canAddOrRemoveCard whether an exchange is running. Code that continues after an await reads
 * _swap again, because the panel may have closed meanwhile.
 */
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Data;
using Avalonia.Media;
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Social;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>Where the player fills one swap: its slots above, his spare cards in a drawer below. The server says when it is ready.</summary>
public partial class SwapsMainPanel : UserControl, IInjected
{
    static readonly TimeSpan ShrinkTime = TimeSpan.FromSeconds(0.15);

    [Inject] readonly SwapsService _swaps = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly SocialService _social = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>None while the panel is closed.</summary>
    SwapDataConfig? _swap;

    List<CardData> _cardsFromPlayerProfile = [];
    Animator _animator = null!;
    /// <summary>
    /// False while an exchange runs. Clicks on cards and updates of the drawer are then ignored.
    /// </summary>
    bool _canAddOrRemoveCard = true;

    public SwapsMainPanel()
    {
        InitializeComponent();
        FilterUI.Init(Candidates);
        Candidates.Display = new(ShowCollectionIcon: false, ShowStaminaIcon: false, ShowBoostedStat: true);
        Candidates.CardClicked += footballer => Detached.Run(() => AddPlayerToSlot(footballer));
        Slots.CardClicked += OnSlotCardClicked;
        RequirementFilters.FiltersChanged += ApplyRequirementFilters;
        Expand.Click += (_, _) => IsExpanded = !IsExpanded;
        ShowRequirements.Click += (_, _) => ShowTooltip(ReqTooltip);
        ShowHelp.Click += (_, _) => ShowTooltip(MatchTooltip);
        CloseTooltip.Click += (_, _) => Tooltip.IsVisible = false;
    }

    /// <summary>
    /// There is no field behind this: the state is read from About, so About and Slots must be
    /// shown and hidden together.
    /// </summary>
    bool IsExpanded
    {
        get => !About.IsVisible;
        set
        {
            About.IsVisible = Slots.IsVisible = !value;
            ExpandArrow.Classes.Set("reverse", value);
        }
    }

    public void OnInjected()
    {
        _animator = new(this, _frames);
        _bus.Subscribe<PlayerReserveUpdatedEvent>(_ => RefreshDrawer()).RegisterTo(this.LifetimeToken());
    }

    /// <summary>Fills the panel, after the cards that have found another use meanwhile have left the swap.</summary>
    /// <param name="token">Ends when the player no longer waits for it.</param>
    public async Task Open(SwapDataConfig swap, CancellationToken token)
    {
        // When no profile comes back, the list from the previous opening stays in use, or the
        // empty one at first.
        if (await _social.GetPlayerProfile(_player.GetUserDetails()!.CoreId) is { } profile) _cardsFromPlayerProfile = profile.TopCards;
        token.ThrowIfCancellationRequested();
        // Comes before the slots are filled, so that they show only what is left in the swap.
        await RemovePlacedCardsIfUsedElsewhere(swap.Swap);
        token.ThrowIfCancellationRequested();
        (_swap, IsExpanded) = (swap, false);
        InitSwapInfos(swap.Swap);
        Slots.Init(swap);
        // This chooses the first filter without raising FiltersChanged, which is why the filters
        // are handed to FilterUI by hand below. Slots.Init has to come before ShowProgress, which
        // puts cards into those slots.
        RequirementFilters.CreateRequirements(swap);
        ShowProgress(swap);
        // the weakest first: those are the ones to part with
        Candidates.Sorting = new(IsPrimaryReverse: true);
        FilterUI.SetFilterAdditive(CardFilter.GetRequirementFilters(RequirementFilters.ActiveFilters));
        await Candidates.Init(SpareCards());
    }

    /// <summary>Another card has come to lie under the pointer, or the reward.</summary>
    public void IgnoreSecondClick()
    {
        Candidates.Cards.IgnorePresses(_frames, Haste.DoubleClick);
        ReadyReward.IgnorePresses(_frames, Haste.DoubleClick);
    }

    /// <summary>
    /// Clearing _swap also stops late work: an exchange that ends afterwards skips its redraw, and
    /// reserve updates no longer fill the drawer. A second call does nothing.
    /// </summary>
    public void CloseMainPanel()
    {
        if (_swap == null) return;
        (_swap, Tooltip.IsVisible) = (null, false);
        FilterUI.Close();
        Candidates.UpdateCardData([]);
        Candidates.Clear();
        Slots.ClearSlots();
    }

    public async Task RemovePlayerFromSlot(string userCardId)
    {
        if (_swap is { } swap) await Exchange(() => _swaps.RemovePlayerFromSlot(swap.Swap, userCardId));
    }

    async Task RemovePlacedCardsIfUsedElsewhere(ScheduledSwap swap)
    {
        foreach (var card in _swaps.GetCardsFromSpecificSwaps(swap.Id).Where(IsUsedElsewhere)) await _swaps.RemovePlayerFromSlot(swap, card.UserCardId!);
    }

    /// <summary>
    /// One of three uses is enough: a collection set, a squad, or the top cards of the player's
    /// profile. A card without a known footballer skips the squad test only.
    /// </summary>
    bool IsUsedElsewhere(CardData card) =>
        card.CollectionSetId != null
        || _swaps.GetUserFootballerFromPlacedCards(card) is { } footballer && _player.IsFootballerInAnySquad(footballer.FootballerId)
        || _cardsFromPlayerProfile.Exists(shown => shown.UserCardId == card.UserCardId);

    /// <summary>
    /// Cards in sets and squads are left out by the reserve call; those placed in any swap or shown
    /// on the profile are then taken out by UserCardId. ExceptBy also yields each id once.
    /// </summary>
    List<UserFootballer> SpareCards() =>
    [
        .. _player.GetFootballerReserve(excludePlacedInSet: true, excludeAnySquad: true)
            .ExceptBy(_swaps.GetCardsFromAllSwaps().Concat(_cardsFromPlayerProfile).Select(card => card.UserCardId), footballer => footballer.CardData.UserCardId),
    ];

    void InitSwapInfos(ScheduledSwap swap)
    {
        if (swap.Rewards.Count == 0) TinyLog.Warning("No rewards available for this swap.");
        Header.Init(swap.TitleTerm);
        Description.SetTerm(swap.DescriptionTerm, ("AMOUNT_VALUE", swap.NumberOfCards));
        CardCount.SetTerm("Swaps/CardsNeeded", ("PARAM_VALUE", swap.NumberOfCards));
        Reward.Init(swap, _swaps.CurrentSpecificPlayerCardData);
        ReadyReward.Init(swap, _swaps.CurrentSpecificPlayerCardData);
    }

    /// <summary>A swap that is ready shows its reward in the place of the drawer.</summary>
    void ShowProgress(SwapDataConfig swap)
    {
        Slots.Show(_swaps.GetCardsFromSpecificSwaps(swap.Swap.Id));
        // Full slots are not enough: the service must also list no unmet requirement. A swap that
        // it doesn't return as active counts as not ready.
        var isReady = Slots.AllSlotsFulfilled && _swaps.GetActiveSwapById(swap.Swap.Id) is { UnmetRequirements: [] };
        MakeSwap.IsEnabled = ReadyReward.IsVisible = isReady;
        Drawer.IsVisible = !isReady;
        // A ready swap folds the drawer back so that the slots are seen; otherwise the player's
        // choice stays.
        IsExpanded &= !isReady;
        // Ready, full but unmet, or still filling: with 4 of 11 cards placed the last text
        // applies, with the counts 4 and 11.
        MakeSwapText.SetTerm(
            isReady ? "Swaps/BTN/Swap" : Slots.AllSlotsFulfilled ? "Swaps/BTN/Unmet" : "Swaps/BTN/Placed", ("COUNT_VALUE", Slots.FilledCount), ("AMOUNT_VALUE", swap.Swap.NumberOfCards));
    }

    void ApplyRequirementFilters()
    {
        FilterUI.SetFilterAdditive(CardFilter.GetRequirementFilters(RequirementFilters.ActiveFilters));
        FilterUI.FilterCollection();
    }

    void ShowTooltip(Control tooltip)
    {
        (ReqTooltip.IsVisible, MatchTooltip.IsVisible, Tooltip.IsVisible) = (tooltip == ReqTooltip, tooltip == MatchTooltip, true);
        // Worked out at each showing, so the rows match the cards placed by then.
        if (ReqTooltip.IsVisible) Breakdown.SetupRequirements(checkMet: true);
    }

    void OnSlotCardClicked(SwapsSlotCardSelected slot)
    {
        if (_canAddOrRemoveCard) _bus.Publish(slot);
    }

    async Task AddPlayerToSlot(UserFootballer footballer)
    {
        // A press while the drawer is still scrolling is not taken as a choice.
        if (_swap is not { } swap || !_canAddOrRemoveCard || !Candidates.ScrollVelocityIsZero) return;
        if (Slots.AllSlotsFulfilled)
        {
            _toasts.ShowNotification(new(ToastNotificationType.Info, "Swaps/Toast/Slots_Full", Delay: SwapsService.ToastSeconds));
            return;
        }
        // The card appears before the service is asked. If the service then doesn't list it,
        // ShowProgress at the end of Exchange takes it out again.
        Slots.AddToSlot(footballer.CardData);
        await Exchange(async () =>
        {
            // The request is started but not yet awaited, so it runs while the card shrinks
            // instead of after it.
            var adding = _swaps.AddPlayerToSlot(swap.Swap, footballer.CardData);
            await TakeFromDrawer(footballer);
            if (await adding) IsExpanded = false;
        });
    }

    async Task TakeFromDrawer(UserFootballer footballer)
    {
        // A card may have no widget at the moment; it then leaves the list without shrinking.
        if (Candidates.CardWidgets.FirstOrDefault(card => card.FootballerData == footballer)?.SceneObject is { } widget)
        {
            var scale = new ScaleTransform();
            // The scale is set at animation priority and withdrawn when this block ends, so the
            // widget doesn't stay at a hundredth of its size.
            using var shrinking = widget.SetValue(RenderTransformProperty, scale, BindingPriority.Animation);
            await _animator.PlayAsync("placing", ShrinkTime, share => scale.ScaleX = scale.ScaleY = double.Lerp(1, 0.01, new CubicEaseIn().Ease(share)), _frames);
        }
        if (_swap != null) Candidates.UpdateCardData([.. Candidates.AllCards.Where(other => other != footballer)]);
    }

    /// <summary>One at a time. Whatever comes of it, the panel then shows what the service knows.</summary>
    async Task Exchange(Func<Task> exchange)
    {
        // ShowProgress turns MakeSwap on again if the swap is still ready.
        _canAddOrRemoveCard = MakeSwap.IsEnabled = false;
        try
        {
            await exchange();
        }
        finally
        {
            // Done in finally so that a failed exchange doesn't lock the panel. It must also
            // precede RefreshDrawer, which does nothing while this is false.
            _canAddOrRemoveCard = true;
        }
        if (_swap is not { } swap) return;
        ShowProgress(swap);
        RequirementFilters.RefreshRequirements(swap);
        RefreshDrawer();
        IgnoreSecondClick();
    }

    /// <summary>A card that is on its way to a slot has left the drawer before the service knows.</summary>
    void RefreshDrawer()
    {
        if (_swap != null && _canAddOrRemoveCard) Candidates.UpdateCardData(SpareCards());
    }
}
