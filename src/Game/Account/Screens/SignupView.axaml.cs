/*
 * Offers sign-in by e-mail, browser or as a guest through LoginService, which also starts the next
 * screen after a success. The sign-in handlers return at once while _isBusy is set; otherwise Try
 * blocks the panel, runs the login and frees the panel only if it failed. The guest's way first
 * asks in ConfirmLoginView and may turn into one of the others. The LoginResult decides which
 * error is shown, if any.
 */
using Avalonia.Controls;
using Avalonia.Input;
using R3;
using Velmora.Game.Analytics;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Account;

/// <summary>The sign-in screen: an e-mail account, here or in the browser, or a guest.</summary>
public partial class SignupView : VelmoraBaseView<Info>
{
    [Inject] readonly LoginService _login = null!;
    [Inject] readonly FtueService _tutorial = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly LanguagePicker _languages = null!;
    [Inject] readonly DesktopService _desktop = null!;
    [Inject] readonly IAnalyticsService _analytics = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>
    /// Set by Confirm and ShowLoginPanel. It holds back the sign-ins, the way back and the language
    /// picker.
    /// </summary>
    bool _isBusy;

    public SignupView() => InitializeComponent();

    protected override void OnInjected()
    {
        // Read only once, so the LoginTriggerEvent must have reached LoginService before this view
        // is set up.
        Back.IsVisible = _login.CanBack;
        Guest.IsVisible = !_login.IsGuest;
        // A guest can't begin as a guest again: that choice is hidden, and signing in becomes the
        // main button.
        SignIn.Classes.Set("primary", _login.IsGuest);
        Back.Click += (_, _) => GoBack();
        SignIn.Click += (_, _) => Detached.Run(DoEmailLogin);
        InBrowser.Click += (_, _) => Detached.Run(DoBrowserLogin);
        PlayAsGuest.Click += (_, _) => Detached.Run(DoGuestLogin);
        CreateAccount.Click += (_, _) => Detached.Run(() => _desktop.OpenExternalUrl(_login.RegistrationUrl));
        Languages.Click += (_, _) => Detached.Run(() => _isBusy ? Task.CompletedTask : _languages.Show(asksAlways: false));
        // Tied to the view's lifetime, or the bus would go on calling a view that is gone.
        _bus.Subscribe<ChangeLanguageEvent>(_ => ShowLanguage()).RegisterTo(this.LifetimeToken());
        ShowLanguage();
    }

    protected override Task OnInitializeAsync(Info args, CancellationToken token)
    {
        FreePack.IsVisible = args.State == LoginState.FreePack;
        if (FreePack.IsVisible) Pack.Source = Pictures.Pack(Art.PackDesign.Cup);
        Ways.Classes.Set("guestFirst", _tutorial.CurrentVariant == EFtueVariant.A);
        return Task.CompletedTask;
    }

    /// <summary>A sign-in that is on its way would open its page, or change the player, on whatever screen he has gone to.</summary>
    void GoBack()
    {
        if (_isBusy) return;
        // The stars' screen hands this Info on to the next sign-in screen, which therefore shows
        // the free pack again.
        if (_login.LoginTrigger == LoginTrigger.PickYourStarFlow) Detached.Run(() => _views.ShowViewAsync(EViewKey.PickYourStar, new Info(LoginState.FreePack)));
        else _bus.Publish(new GameStateChangeEvent(_login.BackState));
    }

    void OnKeyDown(object? sender, KeyEventArgs press)
    {
        // Only Enter in a text field signs in; on a focused button it must still press that
        // button.
        if (press is not { Key: Avalonia.Input.Key.Enter, Source: TextBox }) return;
        press.Handled = true;
        Detached.Run(DoEmailLogin);
    }

    async Task DoEmailLogin()
    {
        if (_isBusy) return;
        // A password of spaces counts as typed and is sent untouched, while the e-mail is trimmed.
        if (string.IsNullOrWhiteSpace(Email.Text) || string.IsNullOrEmpty(Password.Text))
        {
            Wrong.Show("LoginMenu/MissingFields", [.. new[] { Email, Password }.Where(field => string.IsNullOrWhiteSpace(field.Text))]);
            return;
        }
        Wrong.Clear();
        var result = await Try(SignIn, () => _login.DoEmailLoginAsync(Email.Text.Trim(), Password.Text));
        // The order matters, as an unreachable server or a forced wait is also a failure. Two
        // failures stay silent: with OtherClub set the guest has just chosen to keep his club, and
        // with IsTooNew he has been told already.
        if (result.IsUnreachable) Wrong.Show("LoginMenu/Unreachable", Email, Password);
        else if (result.MustWait) Wrong.Show("LoginMenu/TooManyAttempts", Password);
        else if (result is { Success: false, OtherClub: null, IsTooNew: false }) Wrong.Show("Popups/LoginErrorSNS", Email, Password);
    }

    async Task DoBrowserLogin()
    {
        if (_isBusy) return;
        Wrong.Clear();
        var result = await Try(InBrowser, () => _login.ProviderButtonAction(Connections.Browser));
        if (result is { Success: false, OtherClub: null, IsTooNew: false })
            _toasts.ShowNotification(new(ToastNotificationType.Error, result.IsUnreachable ? "LoginMenu/Unreachable" : "Popups/LoginErrorSNS"));
    }

    async Task DoGuestLogin()
    {
        if (_isBusy) return;
        var choice = await Confirm();
        // Confirm has cleared _isBusy by now; otherwise DoBrowserLogin would return at once. A
        // null choice matches no branch, and nothing happens.
        if (choice == LoginType.Email) Email.Focus();
        else if (choice == LoginType.Browser) await DoBrowserLogin();
        else if (choice == LoginType.Guest) await BeginAsGuest();
    }

    /// <summary>Asks once: a second press must not begin anew while the question closes.</summary>
    async Task<LoginType?> Confirm()
    {
        _isBusy = true;
        try
        {
            if (await _views.ShowViewAsync<ConfirmLoginView>(EViewKey.ConfirmLogin) is not { } question) return null;
            // Throws when the view closes without an answer. The finally then frees the screen,
            // and no sign-in begins.
            var choice = await question.RetrieveLoginType();
            await _views.DestroyViewAsync(question);
            return choice;
        }
        finally
        {
            _isBusy = false;
        }
    }

    async Task BeginAsGuest()
    {
        // Sent before the attempt, so it counts the decision even if the sign-in fails.
        _analytics.SendProductAnalyticsEvent(AnalyticsEvents.FtueEventPlayAsGuest());
        if (await Try(PlayAsGuest, _login.GuestButtonAction) is { Success: false, IsTooNew: false })
            _toasts.ShowNotification(new(ToastNotificationType.Error, "Popups/LoginErrorGuest"));
    }

    /// <summary>After a success the screen rests until the next one takes its place.</summary>
    async Task<LoginResult> Try(Button button, Func<Task<LoginResult>> login)
    {
        ShowLoginPanel(false);
        // The default has Success false, so a login that throws also gives the panel back to the
        // player.
        LoginResult result = default;
        try
        {
            return result = await button.WhileBusy(login);
        }
        finally
        {
            // After a success this passes false, so _isBusy stays set and no second sign-in can
            // start before the next screen comes.
            ShowLoginPanel(!result.Success);
        }
    }

    /// <summary>While a sign-in is on its way the ways to another one step back.</summary>
    void ShowLoginPanel(bool isEnabled) => Ways.Classes.Set("loading", _isBusy = !isEnabled);

    void ShowLanguage() => LanguageName.SetTerm($"SettingsMenu/Lang_{Terms.Spoken.Name}");
}
