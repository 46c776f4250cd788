/*
 * Checks who the player is after signing in, signing out, failures and restarts. Before each test
 * a GameServer is started in a fresh folder and one account is created on it. Start then makes
 * Machines, each a client with a folder of its own for preferences and secrets. A second Machine
 * on the same folder acts as the game after a restart, and one on another folder as a different
 * computer. Whether two of them hold the same player is told by CoreId.
 */
using Avalonia.Headless.XUnit;
using Newtonsoft.Json;
using R3;
using Velmora.Server;

namespace Velmora.Tests;

public sealed class SignInTests : IAsyncLifetime
{
    const string Email = "keeper@game.test";
    const string Password = "three sticks";

    /// <summary>
    /// Holds the server's data and the folders of the computers. xUnit makes a new instance for
    /// each test and each row of a theory, so nothing is carried from one to the next.
    /// </summary>
    readonly string _folder = Directory.CreateTempSubdirectory("velmora-").FullName;
    GameServer _server = null!;

    /// <summary>
    /// Creates the account by the web form and not through a client, so no guest is tied to it when
    /// a test begins. A refused form fails here and not later as a puzzling login.
    /// </summary>
    public async ValueTask InitializeAsync()
    {
        _server = await GameServer.StartAsync(new GameServerOptions(Path.Combine(_folder, "server")));
        using var browser = new HttpClient();
        var page = new FormUrlEncodedContent(new Dictionary<string, string> { ["email"] = Email, ["password"] = Password });
        (await browser.PostAsync(_server.Address + "/account/create", page)).EnsureSuccessStatusCode();
    }

    public async ValueTask DisposeAsync()
    {
        // The server goes first, because its data lies in the folder that is deleted next.
        await _server.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    [AvaloniaFact]
    public async Task A_guest_comes_back_the_next_day()
    {
        using var first = Start();
        // Nothing is stored yet, so the automatic login has no key to use. It must say no and not
        // make a guest by itself.
        Assert.False((await first.Authentication.AutoLoginAsync()).Success);
        Assert.True((await first.Login.GuestButtonAction()).Success);
        Assert.Equal([EGameState.UserInfo], first.States);

        using var next = Start();
        Assert.True((await next.Authentication.AutoLoginAsync()).Success);
        Assert.True(next.Login.IsGuest);
        Assert.Equal(first.Player!.CoreId, next.Player!.CoreId);
    }

    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Lost_settings_make_nobody_another_player(bool isGuest)
    {
        using var first = Start();
        await (isGuest ? first.Login.GuestButtonAction() : first.Login.DoEmailLoginAsync(Email, Password));

        // Both ways in are tried after the loss. Even the guest button has to bring back the
        // player whose key is stored, also when that is the holder of an account.
        foreach (var login in new Func<Machine, Task<LoginResult>>[] { next => next.Authentication.AutoLoginAsync(), next => next.Login.GuestButtonAction() })
        {
            // Only the preferences go. The secrets stay in their own file, and from them the
            // player is found again.
            File.Delete(first.Folder.File("preferences.json"));
            using var next = Start();
            Assert.True((await login(next)).Success);
            Assert.Equal((first.Player!.CoreId, isGuest), (next.Player!.CoreId, next.Login.IsGuest));
        }
    }

    [AvaloniaFact]
    public async Task A_guest_takes_his_game_along_to_an_account_also_when_the_first_try_fails_half_way()
    {
        using var machine = Start();
        await machine.Login.GuestButtonAction();
        var guest = machine.Player!.CoreId;

        // the password is right, but the game never hears that the account has taken the guest over
        machine.LostAnswers = "authenticate";
        Assert.Equal(new LoginResult(false, IsUnreachable: true), await machine.Login.DoEmailLoginAsync(Email, Password));
        Assert.True(machine.Login.IsGuest);
        // A restart in the middle of the failed move: the guest's old key must still work,
        // although the server has already joined him to the account.
        using (var restarted = Start())
        {
            Assert.True((await restarted.Authentication.AutoLoginAsync()).Success);
            Assert.Equal(guest, restarted.Player!.CoreId);
        }

        machine.LostAnswers = null;
        // The second try meets an account that already has this guest. It must succeed with the
        // same CoreId and not start another player.
        Assert.True((await machine.Login.DoEmailLoginAsync(Email, Password)).Success);
        Assert.False(machine.Login.IsGuest);
        Assert.Equal((guest, Email), (machine.Player!.CoreId, machine.Player.Email));

        // This computer has nothing stored, so the guest's game can only come from the account on
        // the server.
        using var other = Start("other");
        await other.Login.DoEmailLoginAsync(Email, Password);
        Assert.Equal(guest, other.Player!.CoreId);
    }

    [AvaloniaFact]
    public async Task Who_says_that_he_has_an_account_brings_no_guest_along_and_can_go_back_to_the_start()
    {
        using var machine = Start();
        await machine.Login.GuestButtonAction();
        var guest = machine.Player!.CoreId;
        // This trigger marks the login as that of somebody with an account. The same call to
        // DoEmailLoginAsync then leaves the guest behind, and the way back leads to Welcome.
        machine.Get<Bus>().Publish(new LoginTriggerEvent(LoginTrigger.ExistingUserFlow));
        Assert.Equal((true, EGameState.Welcome), (machine.Login.CanBack, machine.Login.BackState));

        Assert.True((await machine.Login.DoEmailLoginAsync(Email, Password)).Success);

        Assert.NotEqual(guest, machine.Player!.CoreId);
        Assert.Equal(EGameState.MainMenu, machine.States[^1]);
    }

    [AvaloniaFact]
    public async Task A_wrong_password_leaves_the_guest_his_key()
    {
        using var machine = Start();
        await machine.Login.GuestButtonAction();
        var guest = machine.Player!.CoreId;

        // The result is default, and not the IsUnreachable one that a lost answer gives. The
        // restart below shows that the guest's key was not overwritten by the attempt.
        Assert.Equal(default, await machine.Login.DoEmailLoginAsync(Email, "guessed"));

        using var next = Start();
        await next.Authentication.AutoLoginAsync();
        Assert.Equal(guest, next.Player!.CoreId);
    }

    [AvaloniaTheory]
    [InlineData(0)]
    [InlineData(1)]
    public async Task A_guest_decides_whether_he_leaves_his_club_for_that_of_an_account(int answer)
    {
        // The account is played elsewhere first, so that it has a player and a club of its own.
        // Only then is there something to decide between.
        using var elsewhere = Start("elsewhere");
        await elsewhere.Login.DoEmailLoginAsync(Email, Password);
        using var machine = Start();
        await machine.Login.GuestButtonAction();
        var (guest, club) = (machine.Player!.CoreId, machine.Get<PlayerManager>().GetUserClub()!.Name);
        // Forgets the states from the guest's sign-in, so that the list below shows only what this
        // login has caused.
        machine.States.Clear();
        machine.Get<UserInfoService>().IsUnconfirmed = true;
        machine.Get<Bus>().Publish(new LoginTriggerEvent(LoginTrigger.SettingLogin));

        // Not awaited yet, because the login waits for the answer to the dialog. Awaiting it here
        // would never end.
        var login = machine.Login.DoEmailLoginAsync(Email, Password);
        var dialogs = machine.Get<NativeDialog>();
        var question = (await dialogs.Current.FirstAsync(dialog => dialog != null))!.Message;
        Assert.Contains(club, question);
        Assert.Contains(elsewhere.Get<PlayerManager>().GetUserClub()!.Name, question);
        // Button 1 gives up the guest's club and takes the account's, button 0 keeps the guest. In
        // the second case the login fails and no state is changed.
        dialogs.Press(answer);

        var leaves = answer == 1;
        Assert.Equal(leaves, (await login).Success);
        Assert.Equal(leaves ? [EGameState.MainMenu] : [], machine.States);
        using var next = Start();
        await next.Authentication.AutoLoginAsync();
        // whoever plays now is only asked for names that he has left open himself
        Assert.Equal(!leaves, next.Get<UserInfoService>().IsUnconfirmed);
        // The running game and a restarted one must agree on the choice. Otherwise the decision
        // would have been made on the screen but not in the stored key.
        foreach (var now in new[] { machine, next }) Assert.Equal((leaves ? elsewhere.Player!.CoreId : guest, !leaves), (now.Player!.CoreId, now.Login.IsGuest));
    }

    [AvaloniaFact]
    public async Task A_sign_in_that_breaks_off_while_the_data_comes_is_begun_anew()
    {
        using var machine = Start();
        await machine.Login.GuestButtonAction();
        var guest = machine.Player!.CoreId;
        Assert.Equal(EGameState.Settings, machine.Login.BackState);

        // The login itself gets through, and only the answer with the cards is lost. The client is
        // then between two players, so the way back is no longer Settings but Welcome.
        machine.LostAnswers = "userFootballers";
        Assert.True((await machine.Login.DoEmailLoginAsync(Email, Password)).IsUnreachable);
        Assert.Equal(EGameState.Welcome, machine.Login.BackState);

        machine.LostAnswers = null;
        // No password is typed again: what the broken login has stored is enough to finish it,
        // with the guest's game and the account's address.
        Assert.True((await machine.Authentication.AutoLoginAsync()).Success);
        Assert.Equal((guest, Email), (machine.Player!.CoreId, machine.Player.Email));
    }

    [AvaloniaFact]
    public async Task A_server_that_is_gone_refuses_nobody()
    {
        using var first = Start();
        await first.Login.GuestButtonAction();

        using var next = Start();
        _server.Switches.Silent = true;
        Assert.True((await next.Authentication.AutoLoginAsync()).IsUnreachable);
        // Exactly one error is told for the silent server, and it leads to Welcome.
        Assert.Equal(EGameState.Welcome, Assert.IsType<QueryFailedError>(Assert.Single(next.Errors)).GameState);
        // With a key in store the button must report that the server can't be reached. The last
        // line shows that no second guest came of it.
        Assert.True((await next.Login.GuestButtonAction()).IsUnreachable);

        _server.Switches.Silent = false;
        await next.Login.GuestButtonAction();
        Assert.Equal(first.Player!.CoreId, next.Player!.CoreId);
    }

    [AvaloniaFact]
    public async Task A_sign_out_forgets_all_but_the_language()
    {
        using var machine = Start();
        await machine.Login.GuestButtonAction();
        var first = machine.Player!.CoreId;
        var preferences = machine.Get<PreferenceStore>();
        preferences.Set(LocalizationService.StoredLanguageKey, "de");
        var device = preferences.GetText(QueryManager.DeviceIdKey);

        // Nothing is awaited between this and the checks, so the sign-out has to be complete when
        // Publish returns.
        machine.Get<Bus>().Publish(new LogOutEvent());

        Assert.False(machine.Authentication.IsLoggedIn);
        Assert.True(machine.Authentication.HasLoggedOut);
        Assert.Equal("", machine.Get<QueryManager>().AuthToken);
        Assert.Equal("{}", File.ReadAllText(machine.Folder.File("secrets.json")));
        // The whole file is compared, so a preference that outlives the sign-out fails the test.
        // Besides the language only the device's id and the mark of the sign-out may remain.
        Assert.Equal(
            new Dictionary<string, string> { ["DEVICE_ID"] = device, ["LANGUAGE"] = "de", ["LOGOUT"] = "1" },
            JsonConvert.DeserializeObject<Dictionary<string, string>>(File.ReadAllText(machine.Folder.File("preferences.json"))));
        Assert.Equal((EGameState.Login, LoginTrigger.SettingLogout), (machine.States[^1], machine.Login.LoginTrigger));

        // the next player brings nothing of the first along, and is new
        await machine.Login.DoEmailLoginAsync(Email, Password);
        Assert.NotEqual(first, machine.Player!.CoreId);
        Assert.Equal(EGameState.UserInfo, machine.States[^1]);
        Assert.False(machine.Authentication.HasLoggedOut);
    }

    [AvaloniaFact]
    public async Task A_player_hears_why_a_name_is_refused_and_keeps_all_else_when_it_is_not()
    {
        using var machine = Start();
        await machine.Login.GuestButtonAction();
        var names = machine.Get<UserInfoService>();
        var created = machine.Player!.DateCreated;

        // SetUsernameAsync returns the key of the text that explains the refusal, or null when the
        // name is taken on.
        Assert.Equal("LoginMenu/Edit_InvalidName_IncorrectLength", await names.SetUsernameAsync("x"));
        using (machine.Line.Cut("setUsername")) Assert.Equal("LoginMenu/Unreachable", await names.SetUsernameAsync("Goalkeeper"));
        Assert.Null(await names.SetUsernameAsync("Goalkeeper"));
        Assert.Null(await names.SetClubNameAsync("The Woodwork"));

        // DateCreated is compared too, because the answer to a new name must not wipe the rest of
        // what is known of the player.
        Assert.Equal(("Goalkeeper", created), (machine.Player!.Username, machine.Player.DateCreated));
        Assert.Equal("The Woodwork", machine.Get<PlayerManager>().GetUserClub()!.Name);
    }

    [AvaloniaFact]
    public async Task A_game_goes_on_when_its_token_has_ended()
    {
        using var machine = Start();
        await machine.Login.GuestButtonAction();
        var queries = machine.Get<QueryManager>();
        // A spoiled token makes the next query fail at first. Send renews it with the stored key
        // and the caller only sees the data.
        queries.AuthToken = "ended";

        Assert.NotNull((await queries.Send(new GetUserDetailQuery())).Data);

        queries.AuthToken = "ended";
        // Without the stored key no renewal is possible. The query then ends as cancelled and the
        // game goes to Welcome, and a further query must end in the same way and not wait.
        machine.Get<SecureStore>().DeleteAll();
        await Assert.ThrowsAsync<OperationCanceledException>(() => queries.Send(new GetUserDetailQuery()));
        Assert.Equal(EGameState.Welcome, machine.States[^1]);
        await Assert.ThrowsAsync<OperationCanceledException>(() => queries.Send(new GetUserDetailQuery()));

        // the guest whose key is refused has both ways in again
        Assert.False(machine.Login.IsGuest);
        Assert.True((await machine.Login.DoEmailLoginAsync(Email, Password)).Success);
    }

    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_renewal_that_comes_after_the_player_has_left_does_not_bring_him_back(bool anotherSignsIn)
    {
        using var machine = Start();
        await machine.Login.GuestButtonAction();
        var queries = machine.Get<QueryManager>();
        // Holds back the answer to the renewal until Dispose, so that the player can leave while
        // it is under way.
        using var wait = machine.Line.Hold("login/refresh");
        var renewal = queries.RenewToken();

        if (anotherSignsIn) Assert.True((await machine.Authentication.DoLoginAsync(Email, Password, leavesGuest: true)).Success);
        else machine.Get<Bus>().Publish(new LogOutEvent());
        // Taken after the player has left and before the late answer is let through. Comparing
        // with it shows whether that answer wrote a token or a key.
        var after = Keys();
        wait.Dispose();

        Assert.False(await renewal);
        Assert.Equal(after, Keys());
        Assert.Equal(anotherSignsIn, machine.Authentication.IsLoggedIn);

        (string, string) Keys() => (queries.AuthToken, File.ReadAllText(machine.Folder.File("secrets.json")));
    }

    /// <summary>
    /// The name stands for a computer. Without one it is the same "home" again, so a second call is
    /// a restart that finds what the first has stored.
    /// </summary>
    Machine Start(string computer = "home") => new(_server, Path.Combine(_folder, computer));
}
