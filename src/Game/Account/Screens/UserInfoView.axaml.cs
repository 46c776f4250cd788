namespace Velmora.Game;

/// <summary>Shows a new player who he is. He may change his name and his club's before he goes home.</summary>
public partial class UserInfoView : VelmoraBaseView
{
    readonly Bag _subscriptions = new();
    PlayerManager _player = null!;

    public UserInfoView() => InitializeComponent();

    public void Inject(PlayerManager player, UserInfoService names, Bus bus)
    {
        _player = player;
        ShowNames();
        Crest.Source = player.ClubCrest;
        Profile.Source = player.PlayerProfilePicture ?? player.DefaultProfilePicture;
        Ground.Club = player.GetUserClub()?.CrestId ?? "";
        ChangeUsername.Click += (_, _) => Editor.Show("LoginMenu/Edit_User_Title", Username.Text!, names.SetUsernameAsync);
        ChangeClub.Click += (_, _) => Editor.Show("LoginMenu/Edit_Club_Title", ClubName.Text!, names.SetClubNameAsync);
        LetsPlay.Click += (_, _) => bus.Publish(new GameStateChangeEvent(EGameState.MainMenu));
        bus.Subscribe<UsernameChangedEvent>(_ => ShowNames()).AddTo(_subscriptions);
        bus.Subscribe<UpdateClubInfoEvent>(_ => ShowNames()).AddTo(_subscriptions);
        this.LifetimeToken().Register(_subscriptions.Dispose);
    }

    void ShowNames()
    {
        Username.Text = _player.GetUserDetails()?.Username;
        ClubName.Text = _player.GetUserClub()?.Name;
    }
}
