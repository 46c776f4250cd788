namespace Velmora.Game;

/// <summary>The player's home: his ground, his best cards in its light, and whatever waits for him.</summary>
public partial class HomeView : VelmoraBaseView
{
    PlayerManager _player = null!;

    public HomeView() => InitializeComponent();

    /// <summary>Nothing here can be pressed before everything that greets the player is over.</summary>
    public bool ReadyToPlay { get => Playfield.IsHitTestVisible; set => Playfield.IsHitTestVisible = value; }

    public void Inject(PlayerManager player, IGameStateService states)
    {
        _player = player;
        Cards.Click += (_, _) => Detached.Run(() => states.SetStateAsync(EGameState.Collection));
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        ReadyToPlay = false;
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        ShowBestCards();
        return base.OnOpenAsync(token);
    }

    void ShowBestCards()
    {
        Card3DComponent[] places = [Best, Second, Third];
        var cards = _player.UserFootballers.OrderByDescending(footballer => footballer.CardData.OverallRating).ToList();
        for (var i = 0; i < places.Length; i++)
        {
            places[i].IsVisible = i < cards.Count;
            if (i < cards.Count) places[i].SetData(cards[i]);
        }
    }
}
