using Avalonia.Controls;

namespace Velmora.Game;

/// <summary>The player's home: his ground, his eleven, his best cards in the light, and a column of tiles on either side for what goes on in the game.</summary>
public partial class HomeView : VelmoraBaseView
{
    const double SecondsBetweenCards = 0.08;
    const double SecondsBetweenTiles = 0.15;

    readonly Bag _subscriptions = new();

    PlayerManager _player = null!;
    ClubProgressionService _clubProgression = null!;
    Frames _frames = null!;
    Bus _bus = null!;

    public HomeView() => InitializeComponent();

    /// <summary>Nothing here can be pressed before everything that greets the player is over.</summary>
    public bool ReadyToPlay { get => Playfield.IsHitTestVisible; set => Playfield.IsHitTestVisible = value; }

    public void Inject(PlayerManager player, ClubProgressionService clubProgression, IGameStateService states, IViewService<EViewKey, EViewLayer> views, Frames frames, Bus bus)
    {
        _player = player;
        _clubProgression = clubProgression;
        _frames = frames;
        _bus = bus;
        Lead(Squad, EGameState.Squad);
        Lead(ClubProgression, EGameState.ClubProgression);
        Lead(Cards, EGameState.Collection);
        Training.Click += (_, _) => Detached.Run(() => views.ShowViewAsync(EViewKey.Training, new TrainingViewInfo()));

        void Lead(Button button, EGameState state) => button.Click += (_, _) => Detached.Run(() => states.SetStateAsync(state));
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        ReadyToPlay = false;
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        Eleven.ShowSquad();
        ShowClubProgression();
        ShowCards();
        _bus.Subscribe<CardUpgradedEvent>(_ => ShowCards()).AddTo(_subscriptions);
        await base.OnOpenAsync(token);
        Detached.Run(DealCards);
        Detached.Run(() => PlayCascadeIn(LeftContainer));
        Detached.Run(() => PlayCascadeIn(RightContainer));
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _subscriptions.Dispose();
        return base.OnCloseAsync(isInstant, token);
    }

    void ShowClubProgression()
    {
        var next = _clubProgression.NextLevel;
        ClubProgression.IsVisible = next != null;
        if (next == null) return;
        var missing = next.TotalNeededSupporters - _clubProgression.UserClubProgression!.SupportersCount;
        NextLevel.SetTerm("HomeMenu/NextClubLevel", ("0", missing), ("1", next.Id + 1));
        Supporters.Value = _clubProgression.GetCompletedCsRatioToLevelUp();
        if (next.Rewards is [var reward, ..]) (NextReward.Icon, NextReward.Text) = RewardUtils.GetRewardPreview(reward);
    }

    void ShowCards()
    {
        var cards = _player.UserFootballers.OrderByDescending(footballer => footballer.CardData.OverallRating).ToList();
        foreach (var (place, card) in new[] { Best, Second, Third }.Zip(cards)) place.SetData(card);
        var ready = _player.GetFootballerSquad().Count(footballer => footballer.CardData.IsReadyToUpgrade());
        Training.IsVisible = ready > 0;
        ReadyCount.SetTerm("HomeMenu/ReadyToUpgrade", ("0", ready));
        CardCount.SetTerm("CardList/Cards", ("PARAM_VALUE", cards.Count));
    }

    async Task DealCards()
    {
        foreach (var card in new[] { Best, Second, Third })
        {
            card.Parent!.Classes.Add("dealt");
            await _frames.Delay(SecondsBetweenCards, CloseCancellationToken);
        }
        await _frames.Delay(Durations.Reveal.TotalSeconds, CloseCancellationToken);
        Best.StartCardShineAnim();
    }

    async Task PlayCascadeIn(Panel tiles)
    {
        foreach (var tile in tiles.Children.OfType<HomeWidget>().Where(tile => tile.IsActive))
        {
            Detached.Run(tile.PlayIn);
            await _frames.Delay(SecondsBetweenTiles, CloseCancellationToken);
        }
    }
}
