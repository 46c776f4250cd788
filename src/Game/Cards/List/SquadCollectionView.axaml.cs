/*
 * Ties the card list to its filter sheet, the tab bar and the game's events while the view is
 * open. Opening subscribes, fills the list from the player's reserve and then gives it the focus;
 * later events pass through ShowCards, which hands over the reserve anew. Closing shuts the sheet
 * first and empties the list last.
 */
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Collection;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <param name="CrossBoardButtonInteractable">The album is one press away.</param>
public sealed record SquadCollectionInfo(bool CrossBoardButtonInteractable);

/// <summary>All cards of the player.</summary>
public partial class SquadCollectionView : VelmoraBaseView<SquadCollectionInfo>
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    IDisposable? _tabBar;

    public SquadCollectionView()
    {
        InitializeComponent();
        Tabs.Init(isInCollection: true, CrossBoard);
        Filters.Init(Collection);
        Filters.Toggled += isOpen =>
        {
            // The tab bar's hiding is borrowed while the sheet is open, and disposing the loan
            // when it closes gives it back.
            if (isOpen) _tabBar = _bars.TabBarVisibility.Borrow(false);
            else _tabBar?.Dispose();
        };
        Collection.CardClicked += Inspect;
    }

    protected override Task OnInitializeAsync(SquadCollectionInfo args, CancellationToken token)
    {
        Tabs.IsVisible = args.CrossBoardButtonInteractable;
        return Task.CompletedTask;
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_COLLECTION);
        _sounds.Post("AUE_UI_GLOBAL_TEXTAPPEAR");
        // These subscriptions are bound to the closing token, so that they don't outlive this
        // opening and refresh a list that has been cleared.
        _bus.Subscribe<RefreshUserFootballerData>(_ => ShowCards()).RegisterTo(CloseCancellationToken);
        _bus.Subscribe<PlayerReserveUpdatedEvent>(_ => ShowCards()).RegisterTo(CloseCancellationToken);
        _bus.Subscribe<RenewedEvent>(_ => ShowCards()).RegisterTo(CloseCancellationToken);
        await Collection.Init(_player.GetFootballerReserve());
        await base.OnOpenAsync(token);
        Collection.FocusCards();
    }

    protected override async Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        // An open sheet raises Toggled(false) here, which gives back the tab bar; a closed one
        // does nothing.
        Filters.Close();
        await base.OnCloseAsync(isInstant, token);
        // Waits for the base closing, so that the cards stay in the list until it is done. The
        // filter is forgotten too, but not the order.
        Collection.Clear();
        _sounds.UnloadBank(AudrelAudioExtensions.BANKS.SB_COLLECTION);
    }

    /// <summary>As they are now. The album may pay with a pack after the player has come here.</summary>
    void ShowCards() => Collection.UpdateCardData(_player.GetFootballerReserve());

    void Inspect(UserFootballer card) => _bus.Publish(new ShowCardInspectorEvent(card, CloseCallback: ShowCards, ShowBoostedStat: Collection.Display.ShowBoostedStat));
}
