/*
 * Fills the settings screen from the player, login, audio and haptics services, and writes each
 * change straight back to them. OnInjected sets the starting values and wires the clicks once;
 * what has to follow changes while the screen is open, the flag and the help badge, is hooked up
 * in OnOpenAsync. Language, login, logout and code entry are left to the delegates that
 * OnInitializeAsync stores. The support listener's events are taken in OnOpenAsync and must be
 * given back in OnCloseAsync.
 */
using R3;
using Velmora.Game.Account;
using Velmora.Game.Analytics;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Home;

/// <summary>The player has opened the settings.</summary>
public readonly record struct SettingViewOpenedAnalyticEvent;

/// <summary>The player has turned all sound off or on.</summary>
public readonly record struct SquadMutedOrNotAnalyticEvent(bool IsMute);

/// <summary>The player looks for help.</summary>
public readonly record struct OpenSupportAnalyticEvent;

/// <summary>What the screen's buttons do beyond the screen.</summary>
public sealed record SettingViewInitParam(Func<Task> OnLanguage, Func<Task> OnLogIn, Func<Task> OnLogOut, Func<Task> OnRedeem);

/// <summary>Who is playing, sound, vibration, language, codes, and the pages that help.</summary>
public partial class SettingsView : VelmoraBaseView<SettingViewInitParam>
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly LoginService _login = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly VersionInfo _version = null!;
    [Inject] readonly Bus _bus = null!;
    [Inject] readonly AudioService _audio = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly PreferenceStore _preferences = null!;
    [Inject] readonly GameOptions _options = null!;
    [Inject] readonly DesktopService _desktop = null!;
    [Inject] readonly BackEndEndpointConfig _endpoints = null!;
    [Inject] readonly SettingsLanguagesConfig _languages = null!;
    [Inject] readonly SupportDesk _desk = null!;
    [Inject] readonly SupportSdkEventsListener _support = null!;
    [Inject] readonly ConsentService _consent = null!;
    [Inject] readonly IAnalyticsService _analytics = null!;

    /// <summary>
    /// Set by OnInitializeAsync. The click handlers read it only when they run, so the buttons can
    /// be wired before it is there.
    /// </summary>
    SettingViewInitParam _actions = null!;

    public SettingsView() => InitializeComponent();

    protected override void OnInjected()
    {
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        Crest.Source = _player.ClubCrest;
        // The player's own picture wins; the default one stands in when there is none.
        Profile.Source = _player.PlayerProfilePicture ?? _player.DefaultProfilePicture;
        UserName.Text = _player.GetUserDetails()?.Username;
        UserEmail.Text = _player.GetUserDetails()?.Email;
        // Login and its hint are the exact opposite of logout and the email line, so a guest sees
        // the first pair and a signed-in player the second.
        Login.IsVisible = GuestHint.IsVisible = _login.IsGuest;
        Logout.IsVisible = UserEmail.IsVisible = !_login.IsGuest;
        Redeem.IsVisible = _player.Experiments.RedeemPromoCodeEnabled;
        Version.SetTerm("SettingsMenu/Version", ("VERSION", _version.VersionToDisplay));
        WireButtons();
        WireSound();
        WireHaptics();
        WirePages();
    }

    void WireButtons()
    {
        Back.Click += (_, _) => Detached.Run(() => _states.SetStateAsync(EGameState.MainMenu));
        Languages.Click += (_, _) => Detached.Run(_actions.OnLanguage);
        Login.Click += (_, _) => Detached.Run(_actions.OnLogIn);
        Logout.Click += (_, _) => Detached.Run(_actions.OnLogOut);
        Redeem.Click += (_, _) => Detached.Run(_actions.OnRedeem);
        PrivacySettings.Click += (_, _) => Detached.Run(OnPrivacySettings);
        ReplayFtue.Click += (_, _) => OnReplayFtueClicked();
    }

    void WireSound()
    {
        // Any level above 0 shows as on, while the clicks below write only 0 or 1. Switching off
        // and on again therefore ends at 1, whatever the level was before.
        Sound.IsChecked = _audio.GetAudioSettings("AUDIO_MASTER") > 0;
        Music.IsChecked = _audio.GetAudioSettings("AUDIO_MUSIC") > 0;
        Music.Click += (_, _) => _audio.SetAudioSetting("AUDIO_MUSIC", Music.IsChecked == true ? 1 : 0);
        Sound.Click += (_, _) =>
        {
            // The toggle flips before Click is raised, so IsChecked already holds the new state.
            // Suspending and the event both take its opposite: switching off gives isOn false,
            // suspends the audio, stores 0 and publishes true for muted.
            var isOn = Sound.IsChecked == true;
            _audio.SuspendAudio(!isOn);
            _audio.SetAudioSetting("AUDIO_MASTER", isOn ? 1 : 0);
            _bus.Publish(new SquadMutedOrNotAnalyticEvent(!isOn));
        };
    }

    void WireHaptics()
    {
        Haptics.IsChecked = _haptics.GetHapticsActive();
        Haptics.Click += (_, _) =>
        {
            _haptics.SetHapticsActive(Haptics.IsChecked == true);
            // the player learns what he has switched on
            _haptics.PlayHaptic(AudrelHapticExtentions.HAPTICEVENTS.HAPTICINTENSITY_100);
        };
    }

    void WirePages()
    {
        // The page name is joined on without a separator, so PlatformUrl has to bring its own. It
        // is read at each click, and so follows a change of the current endpoint.
        void Open(string page) => Detached.Run(() => _desktop.OpenExternalUrl(_endpoints.Current.PlatformUrl + page));
        TermsOfService.Click += (_, _) => Open("terms");
        PrivacyPolicy.Click += (_, _) => Open("privacy-policy");
        // ShowFaqs reports the messages as opened when the server gives the player a page of his
        // own, and that hides the badge here through OnMessageOpened. WhileBusy spans both the
        // query and the opening of the page.
        Help.Click += (_, _) => Detached.Run(() => Help.WhileBusy(() =>
        {
            _bus.Publish(new OpenSupportAnalyticEvent());
            return _desk.ShowFaqs();
        }));
    }

    protected override Task OnInitializeAsync(SettingViewInitParam args, CancellationToken token)
    {
        _actions = args;
        return Task.CompletedTask;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        ShowFlag();
        // This subscription is tied to the closing token and ends by itself, unlike the two
        // support events below.
        _bus.Subscribe<ChangeLanguageEvent>(_ => ShowFlag()).RegisterTo(CloseCancellationToken);
        // The events tell only of changes from now on, so messages that were already waiting have
        // to be read from the count.
        HelpAndSupportNotification.IsVisible = _support.MessageUnreadCount > 0;
        _support.OnMessageUnread += OnSupportMessageUnread;
        _support.OnMessageOpened += OnSupportMessageOpened;
        _bus.Publish(new SettingViewOpenedAnalyticEvent());
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        // The listener holds a reference to this view for as long as the handlers are attached.
        // Left in place, they would keep a closed screen alive and run twice after it is opened
        // again.
        _support.OnMessageUnread -= OnSupportMessageUnread;
        _support.OnMessageOpened -= OnSupportMessageOpened;
        return base.OnCloseAsync(isInstant, token);
    }

    /// <summary>
    /// Analytics is switched only after the player has finished with the consent dialog, and takes
    /// whatever that dialog returns.
    /// </summary>
    async Task OnPrivacySettings() => _analytics.ActivateAnalytics(await _consent.ShowSecondLayer());

    void OnSupportMessageUnread() => HelpAndSupportNotification.IsVisible = true;

    void OnSupportMessageOpened() => HelpAndSupportNotification.IsVisible = false;

    /// <summary>Players aren't shown its button.</summary>
    void OnReplayFtueClicked()
    {
        // The mark has to go before Quit, which ends the session.
        _preferences.Delete(PlayerManager.FtueCompletedKey);
        _options.Quit();
    }

    void ShowFlag() => Flag.Source = _languages.GetPicture(Terms.Language);
}
