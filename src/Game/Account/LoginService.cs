namespace Velmora.Game;

/// <summary>What the buttons of the sign-in screen do, and where they lead.</summary>
public sealed class LoginService : IDisposable
{
    readonly AuthenticationManager _authentication;
    readonly IPlatformAuthenticationManager _platform;
    readonly BackEndEndpointConfig _endpoints;
    readonly Bus _bus;
    readonly IDisposable _hearing;

    public LoginService(AuthenticationManager authentication, IPlatformAuthenticationManager platform, BackEndEndpointConfig endpoints, Bus bus)
    {
        _authentication = authentication;
        _platform = platform;
        _endpoints = endpoints;
        _bus = bus;
        _hearing = bus.Subscribe<LoginTriggerEvent>(message => LoginTrigger = message.LoginTrigger);
    }

    /// <summary>Why the sign-in screen was opened last.</summary>
    public LoginTrigger LoginTrigger { get; private set; }

    public bool IsGuest => _authentication.IsLoggedInAsGuest;

    /// <summary>The sign-in screen was opened from another one, to which the player may return.</summary>
    public bool CanBack => LoginTrigger is LoginTrigger.SettingLogin or LoginTrigger.PickYourStarFlow;

    /// <summary>One button for each.</summary>
    public IReadOnlyList<IPlatformAuthenticator> Authenticators => _platform.Authenticators;

    /// <summary>The page on which a player makes an account with e-mail and password.</summary>
    public string RegistrationUrl => _endpoints.Current.PlatformUrl + "account/create";

    public Task<LoginResult> GuestButtonAction() => EnterAsync(_authentication.GuestLoginAsync(), "guest");

    public Task<LoginResult> DoEmailLoginAsync(string username, string password) => EnterAsync(_authentication.DoLoginAsync(username, password), "email");

    public Task<LoginResult> PlatformButtonAction(IPlatformAuthenticator service) => EnterAsync(_authentication.AuthenticateAsync(service), service.Connection);

    public void Dispose() => _hearing.Dispose();

    /// <summary>After a success the next screen is on its way; after a failure the present one stays.</summary>
    async Task<LoginResult> EnterAsync(Task<LoginResult> login, string authMethod)
    {
        var result = await login;
        _bus.Publish(new LoginFinishedEvent(authMethod, result.Success));
        if (result.Success) _bus.Publish(new GameStateChangeEvent(GetNextState()));
        return result;
    }

    EGameState GetNextState() =>
        IsGuest || LoginTrigger is LoginTrigger.FtueNewUserFlow or LoginTrigger.PickYourStarFlow ? EGameState.UserInfo : EGameState.MainMenu;
}
