using Velmora.Game.Analytics;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Account;

/// <summary>
/// Knows whether somebody is signed in, and who. Every way of signing in ends the same: the account's token is exchanged for the game token
/// of its player, and his data is loaded.
/// </summary>
public sealed class AuthenticationManager
{
    public const string LastConnection = "PLATFORM_CONNECTION";

    const string RefreshToken = "PLATFORM_REFRESH_TOKEN";
    const string GuestMark = "IS_GUEST";
    const string LoggedOut = "LOGOUT";
    const int Yes = 1, No = -1;

    readonly QueryManager _queries;
    readonly ProviderSignIn _providers;
    readonly PlayerManager _player;
    readonly PreferenceStore _preferences;
    readonly SecureStore _secrets;
    readonly IApplicationErrorService _errors;
    readonly NativeDialog _dialogs;
    readonly Bus _bus;
    int _logOuts;
    LoginTrigger _loginTrigger;

    public AuthenticationManager(
        QueryManager queries, ProviderSignIn providers, PlayerManager player, PreferenceStore preferences, SecureStore secrets,
        IApplicationErrorService errors, NativeDialog dialogs, Bus bus)
    {
        _queries = queries;
        _providers = providers;
        _player = player;
        _preferences = preferences;
        _secrets = secrets;
        _errors = errors;
        _dialogs = dialogs;
        _bus = bus;
        queries.RenewToken = RenewTokenAsync;
        bus.Subscribe<LoginTriggerEvent>(message => _loginTrigger = message.LoginTrigger);
        bus.Subscribe<LogOutEvent>(logOut =>
        {
            if (logOut.IsReplaced) ForgetPreferences(LastConnection, GuestMark, LoggedOut);
            else LogOut();
        });
    }

    public bool IsLoggedIn { get; private set; }

    public bool IsLoggedInAsGuest => IsLoggedIn && WasGuest;

    /// <summary>The player has signed out and not come back since: the game doesn't sign him in by itself.</summary>
    public bool HasLoggedOut => _preferences.GetInt(LoggedOut) == Yes;

    /// <summary>A player has signed in on this machine, and not out since.</summary>
    public bool IsPlayerKnown => _preferences.GetInt(LoggedOut) == No;

    string Connection => _preferences.GetText(LastConnection);

    /// <summary>Earlier versions stored the connection alone.</summary>
    bool WasGuest => _preferences.GetInt(GuestMark, Connection == Connections.Guest ? Yes : No) != No;

    /// <summary>A power cut can take the settings alone. Who then counted as no guest could sign out of his only key, or lose it to a new guest.</summary>
    bool MayBeGuest => WasGuest || Connection == "";

    /// <summary>Signs in like the last time, without asking the player. When the server can't be reached, he hears of it and the start begins anew.</summary>
    public async Task<LoginResult> AutoLoginAsync()
    {
        var (connection, asGuest) = (Connection, WasGuest);
        var result = await LoginWithRefreshTokenAsync();
        if (result is { Success: false, IsUnreachable: false, IsTooNew: false } && connection is Connections.Browser or Connections.GamesPlatform or Connections.SocialNetwork)
            result = await ProviderAuthenticate(connection, isSilent: true);
        // the server no longer knows who has played so far: a guest may begin anew
        if (IsLoggedIn && result is { Success: false, IsUnreachable: false }) EndSession();
        if (!asGuest) _bus.Publish(new LoginResultAnalyticEvent(result.Success, connection, IsFtue: false));
        if (result.IsUnreachable) _errors.Report(new QueryFailedError(Terms.Get("Popups/ErrorDesc"), EGameState.Welcome));
        return result;
    }

    /// <summary>Goes on as the guest whose key is still here; only without one there is a new guest.</summary>
    public async Task<LoginResult> GuestLoginAsync()
    {
        _bus.Publish(new LoginAttemptAnalyticEvent("guest"));
        if (MayBeGuest)
        {
            var known = await LoginWithRefreshTokenAsync();
            if (known.Success || known.IsUnreachable || known.IsTooNew) return known;
        }
        var account = await _queries.Send(new GetAuthUserTokenForGuestQuery());
        if (account.Data != null) _bus.Publish(new BootLoginProgressEvent(0.75f));
        // a guest who was never made counts for the game's own accounts
        return Counted(await LoginAsync(account, Connections.Guest), account.Data == null ? Connections.Email : Connections.Guest);
    }

    /// <summary>A guest's game goes along to an account without a player. Any other account is only entered when the guest leaves his game.</summary>
    public async Task<LoginResult> DoLoginAsync(string username, string password, bool leavesGuest = false, bool isFtue = false)
    {
        _bus.Publish(new LoginAttemptAnalyticEvent("password"));
        var account = await _queries.Send(new GetAuthUserTokenQuery(username, password));
        if (!account.IsReached) _bus.Publish(new EmailLoginFailEvent());
        var result = await LoginAsync(account, Connections.Email, leavesGuest ? null : GetGuest());
        if (account.Data != null) _bus.Publish(new LoginResultAnalyticEvent(result.Success, "password", isFtue));
        return result;
    }

    /// <summary>As with a password, but somebody else vouches for the player.</summary>
    /// <param name="isSilent">The player isn't asked: the provider still knows him, or it fails.</param>
    public async Task<LoginResult> ProviderAuthenticate(string connection, bool isSilent, bool leavesGuest = false)
    {
        if (Connections.AuthMethod(connection) is { } method) _bus.Publish(new LoginAttemptAnalyticEvent(method));
        var account = await _providers.FetchAccessToken(connection, isSilent);
        return Counted(await LoginAsync(account, connection, leavesGuest ? null : GetGuest()), connection);
    }

    /// <summary>After a sign-in that has come to nothing, the provider must not remember the player either.</summary>
    public void ForgetUnusedProvider(string connection)
    {
        if (Connection != connection) _providers.SignOut();
    }

    async Task<LoginResult> LoginWithRefreshTokenAsync()
    {
        if (_secrets.GetText(RefreshToken) is not { Length: > 0 } token) return default;
        var connection = MayBeGuest ? Connections.Guest : Connection;
        var result = await LoginAsync(await _queries.Send(new GetPlatformAccessTokenRefreshedQuery(token)), connection, isRefresh: true);
        // the server knows better
        if (result.Success && WasGuest && _player.GetUserDetails() is { Email.Length: > 0 }) Remember(Connections.Email);
        return Counted(result, connection);
    }

    LoginResult Counted(LoginResult result, string connection)
    {
        _bus.Publish(new AuthAttemptAnalyticEvent(result.Success, connection));
        return result;
    }

    async Task<LoginResult> LoginAsync(BackendAnswer<AccountTokens> account, string connection, Guest? guest = null, bool isRefresh = false)
    {
        var logOuts = _logOuts;
        var result = await ExchangeAsync(account, connection, () => logOuts != _logOuts, guest);
        if (result.IsTooNew) await _dialogs.AskAsync(Terms.Get("LoginMenu/NewerData_Title"), Terms.Get("LoginMenu/NewerData_Desc"), Terms.Get("Common/Ok"));
        if (connection == Connections.Guest && !isRefresh && account.Data != null) _bus.Publish(new BootLoginProgressEvent(0.9f));
        if (!result.Success) return result;
        _queries.ChangePlayer();
        if (!isRefresh) _bus.Publish(new LoginEvent(connection, IsLoggedInAsGuest));
        try
        {
            await _player.Initialize(force: true);
        }
        catch (Exception failure)
        {
            // the tokens are good: the next attempt needs no more than them
            if (failure is InvalidDataException) TinyLog.Error(failure.Message);
            else if (failure is not OperationCanceledException) EngineLog.Exception(failure);
            IsLoggedIn = false;
            return new(false, IsUnreachable: true);
        }
        return result;
    }

    /// <summary>Until this has succeeded, all that is stored of the last player stays: it may be a guest's only key.</summary>
    /// <param name="isLate">Whether the player has signed out, or another one in, while the answers were on their way.</param>
    async Task<LoginResult> ExchangeAsync(BackendAnswer<AccountTokens> account, string connection, Func<bool> isLate, Guest? guest = null)
    {
        LogRefusal(connection, account);
        if (account.Data is not { } tokens) return new(false, IsUnreachable: !account.IsReached, MustWait: account.Errors.Any(error => error.Code == "too_many_attempts"));
        var answer = await _queries.Send(new GetAuthUserTokenFromPlatformTokenQuery(
            tokens.Access, Terms.Language, guest, connection == Connections.Guest, _secrets.GetText(PushNotificationsService.StoredTokenKey)));
        LogRefusal("FetchUserAuthTokenFromPlatformToken", answer);
        if (answer.Data is not { } game || isLate())
            return new(false, IsUnreachable: !answer.IsReached, IsTooNew: answer.Errors.Any(error => error.Code == "newer_data"));
        if (game.OtherClub != null) return new(false, OtherClub: game.OtherClub);

        _queries.AuthToken = game.AuthUserToken;
        if (!string.IsNullOrEmpty(tokens.Refresh)) _secrets.Set(RefreshToken, tokens.Refresh);
        Remember(connection);
        _preferences.Set(LoggedOut, No);
        IsLoggedIn = true;
        return new(true);
    }

    void Remember(string connection)
    {
        _preferences.Set(LastConnection, connection);
        _preferences.Set(GuestMark, connection == Connections.Guest ? Yes : No);
    }

    static void LogRefusal<T>(string step, BackendAnswer<T> answer)
    {
        if (answer.IsRefused) TinyLog.Warning($"Error during {step} : {answer.Reason}");
    }

    /// <summary>The guest who plays now. One who has said that he has an account brings nothing along.</summary>
    Guest? GetGuest() =>
        IsLoggedInAsGuest && _loginTrigger != LoginTrigger.ExistingUserFlow && _player.GetUserDetails() is { } details ? new(details.CoreId, _queries.AuthToken) : null;

    /// <summary>The game token has ended while the game runs. Without a new one the player must sign in again.</summary>
    async Task<bool> RenewTokenAsync()
    {
        if (!IsLoggedIn) return false;
        var session = _queries.Session;
        var account = await _queries.Send(new GetPlatformAccessTokenRefreshedQuery(_secrets.GetText(RefreshToken)));
        var result = await ExchangeAsync(account, Connection, () => session != _queries.Session);
        if (session == _queries.Session && result is { Success: false, IsUnreachable: false })
        {
            EndSession();
            _bus.Publish(new GameStateChangeEvent(EGameState.Welcome));
        }
        return result.Success;
    }

    void EndSession()
    {
        IsLoggedIn = false;
        _queries.AuthToken = "";
        _queries.ChangePlayer();
    }

    void LogOut()
    {
        _logOuts++;
        EndSession();
        _providers.SignOut();
        _secrets.DeleteAll();
        ForgetPreferences();
        _preferences.Set(LoggedOut, Yes);
        _bus.Publish(new LoginTriggerEvent(LoginTrigger.SettingLogout));
        _bus.Publish(new GameStateChangeEvent(EGameState.Login));
    }

    /// <summary>Nothing of the player stays on this machine but his language. The machine keeps its own id, and what may be recorded and shown on it.</summary>
    /// <param name="ofNext">What the next player has stored already.</param>
    void ForgetPreferences(params string[] ofNext) => _preferences.DeleteAll(except:
        [LocalizationService.StoredLanguageKey, QueryManager.DeviceIdKey, ConsentService.AnswersKey, NotificationPermission.StoredKey, .. ofNext]);
}
