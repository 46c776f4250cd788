/*
 * Lets a player look over his name and his club's, change either, and go on to play. OnInjected
 * fills the controls and wires the buttons. A change runs from Editor into UserInfoService, which
 * updates PlayerManager first and then publishes an event, so that ShowNames reads the new name.
 * Leaving goes to the main menu while the tutorial is unfinished or its rewards are pending, and
 * otherwise to a link or to a state picked by the tutorial's variant.
 */
using R3;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Account;

/// <summary>Shows a new player who he is. He may change his name and his club's before he goes home.</summary>
public partial class UserInfoView : VelmoraBaseView
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly UserInfoService _names = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly DeepLinkService _links = null!;
    [Inject] readonly FtueService _tutorial = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();

    public UserInfoView() => InitializeComponent();

    protected override void OnInjected()
    {
        ShowNames();
        Crest.Source = _player.ClubCrest;
        Profile.Source = _player.PlayerProfilePicture ?? _player.DefaultProfilePicture;
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        // Editor gets the setter itself, not its result. The setter gives null once the name is
        // stored, else a term such as LoginMenu/Unreachable.
        ChangeUsername.Click += (_, _) => Editor.Show("LoginMenu/Edit_User_Title", RightToLeft.Plain(Username.Text)!, _names.SetUsernameAsync);
        ChangeClub.Click += (_, _) => Editor.Show("LoginMenu/Edit_Club_Title", RightToLeft.Plain(ClubName.Text)!, _names.SetClubNameAsync);
        LetsPlay.Click += (_, _) =>
        {
            // Written to the preferences before the navigation starts, so the flag stays cleared
            // even if that fails.
            _names.IsUnconfirmed = false;
            Detached.Run(GoToMainMenuOrProcessDeeplink);
        };
        _bus.Subscribe<UsernameChangedEvent>(_ => ShowNames()).AddTo(_subscriptions);
        _bus.Subscribe<UpdateClubInfoEvent>(_ => ShowNames()).AddTo(_subscriptions);
        // Without this the bus would go on calling ShowNames for a view whose lifetime is over.
        this.LifetimeToken().Register(_subscriptions.Dispose);
    }

    /// <summary>The screen stays until home takes its place, and the bars come with home.</summary>
    protected override Task OnOpenAsync(CancellationToken token)
    {
        // Cancelling CloseCancellationToken disposes the borrow, so no other code here has to
        // bring the bar back.
        _bars.TopBarVisibility.Borrow(false).RegisterTo(CloseCancellationToken);
        _bars.TabBarVisibility.Borrow(false).RegisterTo(CloseCancellationToken);
        return base.OnOpenAsync(token);
    }

    /// <summary>A newcomer's tutorial and his welcome wait at home, and come before any link.</summary>
    Task GoToMainMenuOrProcessDeeplink() => !_player.GetFtueCompletionStatus() || _rewards.TryGetFtuePendingRewards(out _)
        ? _bus.PublishAsync(new GameStateChangeEvent(EGameState.MainMenu))
        : _links.GoToLinkOr(_tutorial.CurrentVariant == EFtueVariant.A ? EGameState.Squad : EGameState.MainMenu);

    void ShowNames()
    {
        Username.Text = _player.GetUserDetails()?.Username;
        ClubName.Text = _player.GetUserClub()?.Name;
    }
}
