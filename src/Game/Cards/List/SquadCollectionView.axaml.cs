namespace Velmora.Game;

/// <summary>All cards of the player.</summary>
public partial class SquadCollectionView : VelmoraBaseView
{
    IViewService _views = null!;
    PlayerManager _player = null!;
    BarsService _bars = null!;
    SoundPlayer _sounds = null!;

    public SquadCollectionView()
    {
        InitializeComponent();
        Filters.Init(Collection);
        Filters.Toggled += isOpen => _bars.TabBarVisibility.Value = !isOpen;
        Collection.CardClicked += card => Detached.Run(() => Inspect(card));
    }

    public void Inject(IViewService views, PlayerManager player, BarsService bars, SoundPlayer sounds) =>
        (_views, _player, _bars, _sounds) = (views, player, bars, sounds);

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_COLLECTION);
        await Collection.Init(_player.GetFootballerReserve());
        await base.OnOpenAsync(token);
        Collection.FocusCards();
    }

    protected override async Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        Filters.Close();
        await base.OnCloseAsync(isInstant, token);
        Collection.Clear();
        _sounds.UnloadBank(AudrelAudioExtensions.BANKS.SB_COLLECTION);
    }

    Task Inspect(UserFootballer card) => _views.ShowViewAsync(EViewKey.CardInspector, new CardInspectorViewInfo(card)
    {
        Cards = Collection.CollectionList,
        ShowBoostedStat = false,
        OnCloseCallback = () => Collection.UpdateCardData(_player.GetFootballerReserve()),
    });
}
