using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Account;

/// <summary>What the buttons of the sign-in screen do, and where they lead.</summary>
public sealed class LoginService : IDisposable
{
    readonly AuthenticationManager _authentication;
    readonly PlayerManager _player;
    readonly BackEndEndpointConfig _endpoints;
    readonly NativeDialog _dialogs;
    readonly DeepLinkService _links;
    readonly Bus _bus;
    readonly IDisposable _hearing;

    public LoginService(AuthenticationManager authentication, PlayerManager player, BackEndEndpointConfig endpoints, NativeDialog dialogs, DeepLinkService links, Bus bus)
    {
        _authentication = authentication;
        _player = player;
        _endpoints = endpoints;
        _dialogs = dialogs;
        _links = links;
        _bus = bus;
        _hearing = bus.Subscribe<LoginTriggerEvent>(message => LoginTrigger = message.LoginTrigger);
    }

    /// <summary>Why the sign-in screen was opened last.</summary>
    public LoginTrigger LoginTrigger { get; private set; }

    public bool IsGuest => _authentication.IsLoggedInAsGuest;

    /// <summary>The sign-in screen was opened from another one, to which the player may return.</summary>
    public bool CanBack => LoginTrigger is LoginTrigger.SettingLogin or LoginTrigger.PickYourStarFlow;

    /// <summary>Where he returns to. A sign-in that broke off while the player's data was loading has left nothing of the old one: it is begun anew.</summary>
    public EGameState BackState => _authentication.IsLoggedIn ? EGameState.Settings : EGameState.Welcome;

    /// <summary>The page on which a player makes an account with e-mail and password.</summary>
    public string RegistrationUrl => _endpoints.Current.PlatformUrl + "account/create";

    public Task<LoginResult> GuestButtonAction() => EnterAsync(_authentication.GuestLoginAsync(), "guest");

    public async Task<LoginResult> DoEmailLoginAsync(string username, string password)
    {
        var result = await EnterAsync(_authentication.DoLoginAsync(username, password), "email");
        return result.OtherClub is { } club && await LeavesGuestFor(club)
            ? await EnterAsync(_authentication.DoLoginAsync(username, password, leavesGuest: true), "email")
            : result;
    }

    public void Dispose() => _hearing.Dispose();

    /// <summary>After a success the next screen is on its way; after a failure the present one stays.</summary>
    async Task<LoginResult> EnterAsync(Task<LoginResult> login, string authMethod)
    {
        var result = await login;
        _bus.Publish(new LoginFinishedEvent(authMethod, result.Success));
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
        if (IsGuest || LoginTrigger is LoginTrigger.FtueNewUserFlow or LoginTrigger.PickYourStarFlow) return _bus.PublishAsync(new GameStateChangeEvent(EGameState.UserInfo));
        if (LoginTrigger is LoginTrigger.SettingLogin or LoginTrigger.SettingLogout) return _bus.PublishAsync(new GameStateChangeEvent(EGameState.MainMenu));
        return _links.GoToLinkOr(EGameState.MainMenu);
    }
}
