/*
 * Shows the stars that StarOffers gives, then leads to the sign-in screen with the Info it was
 * opened with. OnOpenAsync starts Offer, which fills the cards or, when no stars come, goes
 * straight to sign-in. Buttons, swipes, taps and arrow keys meet in MoveTo, which checks the range
 * before Select redraws. GoToLogin reports the choice and empties _stars, after which further
 * input does nothing.
 */
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Interactivity;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Account;

/// <summary>Before he signs in, a new player picks one of three stars. The machine remembers which; the server isn't told.</summary>
public partial class PickYourStarView : VelmoraBaseView<Info>
{
    const string Unknown = "UNKNOWN";

    [Inject] readonly StarOffers _offers = null!;
    [Inject] readonly FtueMarkers _markers = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    Info _infoForLogin = null!;

    /// <summary>Empty while there is nothing to choose: before the stars have come, and after the choice.</summary>
    TalentScoutCardData[] _stars = [];

    int _selected;

    public PickYourStarView()
    {
        InitializeComponent();
        Previous.Click += (_, _) => MoveTo(_selected - 1);
        Following.Click += (_, _) => MoveTo(_selected + 1);
        Choose.Click += (_, _) => GoToLogin();
        // A swipe to the left brings the next star: from 1 it goes to 2. Other directions add 0,
        // which MoveTo ignores.
        Swipes.Swiped += direction => MoveTo(_selected + direction switch { ESwipeDirection.Left => 1, ESwipeDirection.Right => -1, _ => 0 });
        foreach (var (index, place) in Row.Children.Index()) place.Tapped += (_, _) => MoveTo(index);
        // Tunnelling lets the view see the arrows before the focused button does.
        AddHandler(KeyDownEvent, OnArrow, RoutingStrategies.Tunnel);
    }

    protected override Task OnInitializeAsync(Info args, CancellationToken token)
    {
        _infoForLogin = args;
        return Task.CompletedTask;
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        var open = CloseCancellationToken;
        await base.OnOpenAsync(token);
        _bus.Publish(new PickYourStarPageAnalyticEvent());
        // Not awaited, so the opening doesn't wait for the stars. The token tells Offer whether
        // the view has closed in the meantime.
        Detached.Run(() => Offer(open));
    }

    async Task Offer(CancellationToken open)
    {
        try
        {
            if (await _offers.Get() is { } stars && !open.IsCancellationRequested) InitializeStarsView(stars, open);
        }
        finally
        {
            // Reached also when loading throws, so the player isn't stuck here. No trigger is
            // published on this path, so the sign-in screen keeps the earlier reason for its way
            // back.
            if (_stars.Length == 0 && !open.IsCancellationRequested) ShowLogin();
        }
    }

    void InitializeStarsView(TalentScoutCardData[] stars, CancellationToken open)
    {
        foreach (var (index, star) in stars.Index()) CardAt(index).SetData(star.ConvertToCardData(), showCollectionIcon: true);
        (_stars, Waiting.IsVisible, Row.Opacity, Choice.IsEnabled) = (stars, false, 1, true);
        // Starts on the second star. Select is called directly, because MoveTo would play the
        // selection sound.
        Select(1);
        Choose.Focus();
        _sounds.Post("AUE_PRELOGIN_MUSIC_LOOP_START");
        _sounds.Post("AUE_PRELOGIN_PICKYOURSTAR_AMBIENT_LOOP_START");
        _sounds.Post("AUE_PRELOGIN_LOGINSCREEN_AMBIENT_LOOP_START");
        // Only this loop ends with the view; the other two are not stopped here.
        open.Register(() => _sounds.Post("AUE_PRELOGIN_PICKYOURSTAR_AMBIENT_LOOP_STOP"));
    }

    /// <summary>
    /// Relies on the markup: each place in Row must be a Decorator around a Card3DComponent, or the
    /// cast fails.
    /// </summary>
    Card3DComponent CardAt(int index) => (Card3DComponent)((Decorator)Row.Children[index]).Child!;

    void OnArrow(object? sender, KeyEventArgs press)
    {
        if (press.Key is not (Avalonia.Input.Key.Left or Avalonia.Input.Key.Right)) return;
        press.Handled = true;
        MoveTo(_selected + (press.KeyIn(this) == Avalonia.Input.Key.Left ? -1 : 1));
    }

    void MoveTo(int index)
    {
        // With three stars, a step on from 2 gives 3 and is dropped. While _stars is empty its
        // length is 0, so no index passes.
        if (index == _selected || index < 0 || index >= _stars.Length) return;
        Select(index);
        _sounds.Post("AUE_UI_CARD_SELECTPLAYER");
    }

    /// <summary>
    /// Doesn't check the index, so callers must give a valid one. For 0 of three stars Previous is
    /// off, Following is on and Row gets "first".
    /// </summary>
    void Select(int index)
    {
        _selected = index;
        for (var i = 0; i < _stars.Length; i++)
        {
            Row.Children[i].Classes.Set("chosen", i == index);
            Dots.Children[i].Classes.Set("chosen", i == index);
        }
        (Previous.IsEnabled, Following.IsEnabled) = (index > 0, index < _stars.Length - 1);
        Row.Classes.Set("first", !Previous.IsEnabled);
        Row.Classes.Set("last", !Following.IsEnabled);
        StarName.Text = _stars[index].Name;
        CardAt(index).StartCardShineAnim();
    }

    void GoToLogin()
    {
        if (_stars.ElementAtOrDefault(_selected) is not { } star) return;
        // Emptied before anything is reported, so a second press finds no star and can't report
        // twice.
        _stars = [];
        _sounds.Post("AUE_PICKYOURSTAR_CONFIRM_ONVALIDATE");
        _bus.Publish(new StarSelectionEvent(star.Name, Unknown, star.Edition, star.Position, $"{star.PrimaryPitchArea}", star.Stats.Ovr, star.CountryCode, Unknown, star.Id));
        _markers.SetStar(star.Name, star.PrimaryPitchArea);
        // Must go out before the sign-in screen is shown: that reads LoginService.CanBack once,
        // while it is set up.
        _bus.Publish(new LoginTriggerEvent(LoginTrigger.PickYourStarFlow));
        ShowLogin();
    }

    void ShowLogin() => Detached.Run(() => _views.ShowViewAsync(EViewKey.Login, _infoForLogin));
}
