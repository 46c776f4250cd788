namespace Velmora.Game;

/// <summary>The player has opened the settings.</summary>
public readonly record struct SettingViewOpenedAnalyticEvent;

/// <summary>The player has turned all sound off or on.</summary>
public readonly record struct SquadMutedOrNotAnalyticEvent(bool IsMute);

/// <summary>The player looks for help.</summary>
public readonly record struct OpenSupportAnalyticEvent;

/// <summary>What the screen's buttons do beyond the screen.</summary>
public sealed record SettingViewInitParam(Func<Task> OnLanguage, Func<Task> OnLogIn, Func<Task> OnLogOut, Func<Task> OnRedeem);

/// <summary>Who is playing, sound, language, codes, and the pages that help.</summary>
public partial class SettingsView : VelmoraBaseView<SettingViewInitParam>
{
    readonly Bag _subscriptions = new();
    Bus _bus = null!;

    public SettingsView() => InitializeComponent();

    public void Inject(PlayerManager player, LoginService login, IGameStateService states, VersionInfo version, Bus bus)
    {
        _bus = bus;
        Ground.Club = player.GetUserClub()?.CrestId ?? "";
        Crest.Source = player.ClubCrest ?? player.DefaultProfilePicture;
        UserName.Text = player.GetUserDetails()?.Username;
        UserEmail.Text = player.GetUserDetails()?.Email;
        Login.IsVisible = GuestHint.IsVisible = login.IsGuest;
        Logout.IsVisible = UserEmail.IsVisible = !login.IsGuest;
        Redeem.IsVisible = player.Experiments.RedeemPromoCodeEnabled;
        Version.SetTerm("SettingsMenu/Version", ("VERSION", version.VersionToDisplay));
        Back.Click += (_, _) => Detached.Run(() => states.SetStateAsync(EGameState.MainMenu));
    }

    public void Inject(AudioService audio)
    {
        Sound.IsChecked = audio.GetAudioSettings("AUDIO_MASTER") > 0;
        Music.IsChecked = audio.GetAudioSettings("AUDIO_MUSIC") > 0;
        Music.Click += (_, _) => audio.SetAudioSetting("AUDIO_MUSIC", Music.IsChecked == true ? 1 : 0);
        Sound.Click += (_, _) =>
        {
            var isOn = Sound.IsChecked == true;
            audio.SuspendAudio(!isOn);
            audio.SetAudioSetting("AUDIO_MASTER", isOn ? 1 : 0);
            _bus.Publish(new SquadMutedOrNotAnalyticEvent(!isOn));
        };
    }

    public void Inject(DesktopService desktop, BackEndEndpointConfig endpoints)
    {
        void Open(string page) => Detached.Run(() => desktop.OpenExternalUrl(endpoints.Current.PlatformUrl + page));
        TermsOfService.Click += (_, _) => Open("terms");
        PrivacyPolicy.Click += (_, _) => Open("privacy");
        Help.Click += (_, _) =>
        {
            Open("help");
            _bus.Publish(new OpenSupportAnalyticEvent());
        };
    }

    protected override Task OnInitializeAsync(SettingViewInitParam args, CancellationToken token)
    {
        Languages.Click += (_, _) => Detached.Run(args.OnLanguage);
        Login.Click += (_, _) => Detached.Run(args.OnLogIn);
        Logout.Click += (_, _) => Detached.Run(args.OnLogOut);
        Redeem.Click += (_, _) => Detached.Run(args.OnRedeem);
        return Task.CompletedTask;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        ShowFlag();
        _bus.Subscribe<ChangeLanguageEvent>(_ => ShowFlag()).AddTo(_subscriptions);
        _bus.Publish(new SettingViewOpenedAnalyticEvent());
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _subscriptions.Dispose();
        return base.OnCloseAsync(isInstant, token);
    }

    void ShowFlag() => Flag.Source = Pictures.Flag(Language.Enabled.First(language => language.Code == Terms.Language).Flag);
}
