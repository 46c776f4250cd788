using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>Announces a league that has just opened: the player goes there or stays. It covers the stage; its owner shows and hides it.</summary>
public partial class LeagueUnlockedPanel : UserControl
{
    /// <summary>For so long a press beside the buttons means nothing; after that it means to stay.</summary>
    const double SecondsToLook = 2;

    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    readonly ScaleTransform _size = new();

    /// <summary>None once the choice is made.</summary>
    Action<bool, bool>? _buttonCallback;

    public LeagueUnlockedPanel()
    {
        InitializeComponent();
        Hero.RenderTransform = _size;
        GoToNewLeague.Click += (_, _) => Choose(goToNewLeague: true);
        Stay.Click += (_, _) => Choose(goToNewLeague: false);
        Fullscreen.Click += (_, _) => Choose(goToNewLeague: false);
    }

    /// <summary>For an owner who leads to the new league in any case.</summary>
    public void OfferNoChoice()
    {
        Stay.IsVisible = false;
        GoToNewLeague.Classes.Add("back");
    }

    /// <param name="buttonCallback">Hears once that a league was unlocked, and whether the player goes there.</param>
    public async Task Init(int newLeagueId, Action<bool, bool> buttonCallback)
    {
        _buttonCallback = buttonCallback;
        Fullscreen.IsEnabled = false;
        var league = _leagues.Config.FindLeagueConfig(newLeagueId);
        Hero.IsVisible = LeagueName.IsVisible = StadiumImage.IsVisible = league != null;
        if (league != null) Detached.Run(() => Present(league));
        await _frames.Delay(SecondsToLook, this.LifetimeToken());
        Fullscreen.IsEnabled = true;
    }

    async Task Present(LeagueConfig league)
    {
        LeagueName.SetTerm(league.FullNameLocalizationTerm);
        StadiumImage.Club = league.StadiumURL;
        if (_leagues.CurrentLeague is { } current) StayText.SetTerm("Leagues/BTN/StayInLeague", ("0", Terms.Get(current.FullNameLocalizationTerm)));
        await TierIcon.InitAsync(LeagueTierIcon.NoTier, league.CountryCode);
        _sounds.Post("AUE_LEAGUES_DISCOVER");
        await _frames.TweenAsync(0.2, 1, Durations.Reveal, size => _size.ScaleX = _size.ScaleY = size, new BackEaseOut(), this.LifetimeToken());
        Particles.Play(Bursts.Confetti, Hero.Bounds.Center);
    }

    void Choose(bool goToNewLeague)
    {
        var report = _buttonCallback;
        _buttonCallback = null;
        report?.Invoke(true, goToNewLeague);
    }
}
