using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.Tutorial;

namespace Velmora.Game.Account;

/// <summary>What the buttons of the sign-in screen do, and where they lead.</summary>
public sealed class LoginService : IDisposable
{
    const string Guest = "guest";

    readonly AuthenticationManager _authentication;
    readonly PlayerManager _player;
    readonly BackEndEndpointConfig _endpoints;
    readonly NativeDialog _dialogs;
    readonly DeepLinkService _links;
    readonly FtueService _tutorial;
    readonly Bus _bus;
    readonly IDisposable _hearing;

    public LoginService(
        AuthenticationManager authentication, PlayerManager player, BackEndEndpointConfig endpoints, NativeDialog dialogs, DeepLinkService links, FtueService tutorial, Bus bus)
    {
        _authentication = authentication;
        _player = player;
        _endpoints = endpoints;
        _dialogs = dialogs;
        _links = links;
        _tutorial = tutorial;
        _bus = bus;
        _hearing = bus.Subscribe<LoginTriggerEvent>(message => LoginTrigger = message.LoginTrigger);
    }

    /// <summary>Why the sign-in screen was opened last.</summary>
    public LoginTrigger LoginTrigger { get; private set; }

    public bool IsGuest => _authentication.IsLoggedInAsGuest;

    /// <summary>This machine knew nobody.</summary>
    public bool IsNewPlayer => LoginTrigger is LoginTrigger.FtueNewUserFlow or LoginTrigger.PickYourStarFlow;

    /// <summary>Nobody was signed in here, and the account's player has the tutorial before him.</summary>
    bool IsNewAccount => LoginTrigger is LoginTrigger.Default or LoginTrigger.SettingLogout && !_player.GetFtueCompletionStatus();

    /// <summary>The sign-in screen was opened from another one, to which the player may return.</summary>
    public bool CanBack => LoginTrigger is LoginTrigger.ExistingUserFlow or LoginTrigger.SettingLogin or LoginTrigger.PickYourStarFlow;

    /// <summary>Where he returns to. A sign-in that broke off while the player's data was loading has left nothing of the old one: it is begun anew.</summary>
    public EGameState BackState => _authentication.IsLoggedIn && LoginTrigger != LoginTrigger.ExistingUserFlow ? EGameState.Settings : EGameState.Welcome;

    /// <summary>The page on which a player makes an account with e-mail and password.</summary>
    public string RegistrationUrl => _endpoints.Current.PlatformUrl + "account/create";

    public Task<LoginResult> GuestButtonAction() => EnterAsync(_authentication.GuestLoginAsync(), Guest);

    public Task<LoginResult> DoEmailLoginAsync(string username, string password) =>
        EnterAccountAsync(leavesGuest => _authentication.DoLoginAsync(username, password, leavesGuest, _tutorial.IsStarted), "email");

    /// <param name="connection">A provider's, of <see cref="Connections"/>.</param>
    public async Task<LoginResult> ProviderButtonAction(string connection)
    {
        // who leaves his guest has just signed in, and isn't sent to the provider again
        var result = await EnterAccountAsync(
            leavesGuest => _authentication.ProviderAuthenticate(connection, isSilent: leavesGuest, leavesGuest), Connections.AuthMethod(connection) ?? connection);
        _authentication.ForgetUnusedProvider(connection);
        return result;
    }

    public void Dispose() => _hearing.Dispose();

    /// <param name="login">Takes whether the guest leaves his club.</param>
    async Task<LoginResult> EnterAccountAsync(Func<bool, Task<LoginResult>> login, string authMethod)
    {
        var result = await EnterAsync(login(false), authMethod);
        return result.OtherClub is { } club && await LeavesGuestFor(club) ? await EnterAsync(login(true), authMethod) : result;
    }

    /// <summary>After a success the next screen is on its way; after a failure the present one stays.</summary>
    async Task<LoginResult> EnterAsync(Task<LoginResult> login, string authMethod)
    {
        var result = await login;
        _bus.Publish(new LoginFinishedEvent(authMethod, result.Success));
        if (authMethod != Guest) _bus.Publish(new LoginResultAnalyticEvent(result.Success, authMethod, _tutorial.IsStarted));
        if (result.Success) Detached.Run(GoOn);
        return result;
    }

    /// <summary>A guest's club has no other key than this machine's: who signs in elsewhere never sees it again.</summary>
    async Task<bool> LeavesGuestFor(string club) => await _dialogs.AskAsync(
        Terms.Get("LoginMenu/OtherClub_Title"),
        Terms.Get("LoginMenu/OtherClub_Desc", ("ACCOUNT", club), ("GUEST", _player.GetUserClub()?.Name)),
        Terms.Get("LoginMenu/BTN/KeepClub"), Terms.Get("LoginMenu/BTN/LeaveClub")) == 1;

    Task GoOn()
    {
        if (IsGuest || IsNewPlayer || IsNewAccount) return _bus.PublishAsync(new GameStateChangeEvent(EGameState.UserInfo));
        if (LoginTrigger is LoginTrigger.SettingLogin or LoginTrigger.SettingLogout) return _bus.PublishAsync(new GameStateChangeEvent(EGameState.MainMenu));
        return _links.GoToLinkOr(EGameState.MainMenu);
    }
}
