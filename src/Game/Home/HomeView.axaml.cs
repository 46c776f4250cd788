using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Daily;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Home;

/// <summary>The player has come home.</summary>
public readonly record struct MainMenuViewOpened;

/// <summary>The player's home: his ground, his eleven, his best cards in the light, and a column of tiles on either side for what goes on in the game.</summary>
public partial class HomeView : VelmoraBaseView
{
    /// <summary>Seconds that the sounds of the screen stay ready after it.</summary>
    const int LastSounds = 4;

    const double SecondsBetweenCards = 0.08;
    const double SecondsBetweenTiles = 0.15;

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly ClubProgressionService _clubProgression = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();

    /// <summary>The best first.</summary>
    List<UserFootballer> _cards = [];

    public HomeView() => InitializeComponent();

    /// <summary>Nothing here can be pressed before everything that greets the player is over.</summary>
    public bool ReadyToPlay { get => Playfield.IsHitTestVisible; set => Playfield.IsHitTestVisible = value; }

    Card3DComponent[] BestCards => [Best, Second, Third];

    protected override void OnInjected()
    {
        Lead(Squad, EGameState.Squad);
        Lead(ClubProgression, EGameState.ClubProgression);
        Lead(Cards, EGameState.Collection);
        foreach (var card in BestCards)
            card.Tapped += (_, _) => Detached.Run(() => _views.ShowViewAsync(EViewKey.CardInspector, Inspect(card.FootballerData!)));
        Training.Click += (_, _) => Detached.Run(() => _views.ShowViewAsync(EViewKey.Training, new TrainingViewInfo()));

        void Lead(Button button, EGameState state) => button.Click += (_, _) => Detached.Run(() => _states.SetStateAsync(state));
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        ReadyToPlay = false;
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        Eleven.Stamina.IsVisible = _player.Experiments.StaminaEnabled;
        Eleven.ShowSquad();
        ShowClubProgression();
        ShowCards();
        VersusWidget.Init();
        _bus.Subscribe<PlayerSquadUpdatedEvent>(_ => Eleven.ShowSquad()).AddTo(_subscriptions);
        _bus.Subscribe<NewClubSupportersEvent>(_ => ShowClubProgression()).AddTo(_subscriptions);
        _bus.Subscribe<CardUpgradedEvent>(_ => ShowCards()).AddTo(_subscriptions);
        _bus.Subscribe<PlayerReserveUpdatedEvent>(_ => ShowCards()).AddTo(_subscriptions);
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_HOMESCREEN);
        await base.OnOpenAsync(token);
        if (!IsOpen) return;
        _sounds.Post("AUE_ENV_HOMESCREEN_AMB_START");
        Detached.Run(DealCards);
        ShowTiles();
        _bus.Subscribe<OnContainerUpdateRequested>(_ => ShowTiles()).AddTo(_subscriptions);
        _bus.Publish(new MainMenuViewOpened());
        if (_player.GetFtueCompletionStatus()) _player.ForceDisableNotifications = false;
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _subscriptions.Dispose();
        _sounds.Post("AUE_ENV_HOMESCREEN_AMB_STOP");
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_HOMESCREEN, LastSounds);
        return base.OnCloseAsync(isInstant, token);
    }

    void ShowClubProgression()
    {
        var next = _clubProgression.NextLevel;
        ClubProgression.IsVisible = next != null;
        if (next == null) return;
        var missing = next.TotalNeededSupporters - _clubProgression.UserClubProgression!.SupportersCount;
        NextLevel.SetTerm("HomeMenu/NextClubLevel", ("0", DataUtil.ToAmountText(missing)), ("1", next.Id + 1));
        Supporters.Value = _clubProgression.GetCompletedCsRatioToLevelUp();
        var reward = _rewards.GetRewardPreview(next);
        NextReward.Icon = reward?.Sprite?.Image;
        NextReward.Text = reward is { Amount: > 0, RewardType: not RewardKinds.LeagueUnlock } ? DataUtil.ToAmountText(reward.Amount) : "";
    }

    void ShowCards()
    {
        if (_player.GetPlayerSquad() is { NeedToBeRefreshed: true }) Detached.Run(() => _player.FetchAndCachePlayerSquad());
        _cards = [.. _player.UserFootballers.OrderByDescending(footballer => footballer.CardData.OverallRating)];
        foreach (var (place, card) in BestCards.Zip(_cards)) place.SetData(card);
        var ready = _player.GetFootballerSquad().Count(footballer => footballer.CardData.IsReadyToUpgrade());
        Training.IsVisible = ready > 0;
        ReadyCount.SetTerm("HomeMenu/ReadyToUpgrade", ("0", ready));
        CardCount.SetTerm("CardList/Cards", ("PARAM_VALUE", _cards.Count));
    }

    CardInspectorViewInfo Inspect(UserFootballer card) => new(card)
    {
        Cards = _cards,
        OnCloseCallback = () =>
        {
            if (IsOpen) ShowCards();
        },
    };

    async Task DealCards()
    {
        foreach (var card in BestCards)
        {
            card.Parent!.Classes.Add("dealt");
            await _frames.Delay(SecondsBetweenCards, CloseCancellationToken);
        }
        await _frames.Delay(Durations.Reveal.TotalSeconds, CloseCancellationToken);
        Best.StartCardShineAnim();
    }

    void ShowTiles()
    {
        Detached.Run(() => PlayCascadeIn(LeftContainer));
        Detached.Run(() => PlayCascadeIn(RightContainer));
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
