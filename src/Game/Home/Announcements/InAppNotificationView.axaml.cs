/*
 * Draws one announcement and keeps it up to date while it is open. OnInitializeAsync draws what it
 * is given and reports it as seen; OnOpenAsync then starts Follow, which asks AnnouncementService
 * again after each delay and decides whether the close button shows. Draw alone sets _popup, and
 * DrawPicture checks against it once a picture has loaded. The view is destroyed by OnClose or by
 * a deep link in Open.
 */
using Avalonia.Controls;
using Avalonia.Layout;
using Avalonia.Media.Imaging;
using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Home;

/// <summary>The player has seen an announcement.</summary>
public readonly record struct InAppNotificationViewedAnalyticEvent(string Subject, bool HasCTA);

/// <summary>The player has followed a link of an announcement.</summary>
public readonly record struct InAppNotificationCTAClickedAnalyticEvent(string Subject);

/// <summary>
/// Shows one announcement, and follows it while it is open: a maintenance that blocks the game can be closed as soon as it is over.
/// </summary>
public partial class InAppNotificationView : VelmoraBaseView<PopupData>
{
    [Inject] readonly AnnouncementService _announcements = null!;
    [Inject] readonly DeepLinkService _links = null!;
    [Inject] readonly AuthenticationManager _authentication = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly CacheService _cache = null!;
    [Inject] readonly DesktopService _desktop = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    PopupData _popup = null!;

    /// <summary>The game waits for the end of this announcement, also when it may be closed by now.</summary>
    bool _hasBlocked;

    public InAppNotificationView() => InitializeComponent();

    /// <summary>The link to another screen of the game that has closed the announcement.</summary>
    public string? FollowedLink { get; private set; }

    protected override void OnInjected()
    {
        Close.Click += (_, _) => Detached.Run(OnClose);
        // Gives the last picture back to the cache when the view's lifetime ends.
        this.LifetimeToken().Register(() => ShowPicture(null));
    }

    protected override Task OnInitializeAsync(PopupData popup, CancellationToken token)
    {
        Draw(popup);
        if (popup.AppearOnce || popup.OncePerDay) _announcements.SavePopupId(popup.UniqueID);
        if (!string.IsNullOrEmpty(popup.AnalyticSubject)) _bus.Publish(new InAppNotificationViewedAnalyticEvent(popup.AnalyticSubject, popup.CTA is { Count: > 0 }));
        return Task.CompletedTask;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _links.IgnoreDeepLinkCount++;
        // Undoes the step above when the view closes. It is a count, so views that overlap don't
        // end each other's hold.
        CloseCancellationToken.Register(() => _links.IgnoreDeepLinkCount--);
        Detached.Run(Follow);
        return base.OnOpenAsync(token);
    }

    /// <summary>
    /// Has no exit of its own: cancelling CloseCancellationToken ends the delay, and the loop with
    /// it.
    /// </summary>
    async Task Follow()
    {
        while (true)
        {
            // PopupData compares by reference, so a newly loaded object is redrawn even with equal
            // content. Null keeps what was drawn last.
            if (_announcements.GetPopupData(_popup.UniqueID) is { } popup && popup != _popup) Draw(popup);
            var isOver = _popup.IsBlocking && !_announcements.IsPopupDataActive(_popup.UniqueID);
            // Must come after Draw, which writes the announcement's own description into Message.
            if (isOver) Message.SetTerm("Popups/Maintenance_Over");
            Close.IsVisible = isOver || !_popup.IsBlocking;
            await _frames.DelayUnscaled(1, CloseCancellationToken);
        }
    }

    void Draw(PopupData popup)
    {
        _popup = popup;
        // Stays true once set: if a later version no longer blocks, OnClose still leaves the
        // maintenance.
        _hasBlocked |= popup.IsBlocking;
        Popup.Header = popup.GetTitleText(Terms.Language);
        Message.Text = popup.GetDescriptionText(Terms.Language);
        Message.IsVisible = Message.Text != "";
        Icon.Data = AnnouncementIcons.Find(popup.IconID);
        DrawLinks(popup);
        Close.Content = Terms.Get(popup.IsBlocking ? "Common/Continue" : "Common/Close");
        Close.Classes.Set("ghost", Links.IsVisible);
        Close.Classes.Set("primary", !Links.IsVisible);
        Detached.Run(() => DrawPicture(popup));
    }

    void DrawLinks(PopupData popup)
    {
        Links.Children.Clear();
        foreach (var link in popup.IsContextGlobal ? [] : popup.CTA ?? [])
        {
            // Skips deep links while nobody is logged in, and any link without text in the
            // player's language. Links out of the game stay for those logged out.
            if (link.IsDeepLink && !_authentication.IsLoggedIn || link.GetCTAText(Terms.Language) is not { Length: > 0 } text) continue;
            // Counts the buttons added, not the links read: if the first of three links is
            // skipped, the second becomes primary.
            var button = new Button { Classes = { Links.Children.Count == 0 ? "primary" : "secondary" }, Content = text, HorizontalAlignment = HorizontalAlignment.Stretch };
            button.Click += (_, _) => Detached.Run(() => Open(link));
            Links.Children.Add(button);
        }
        Links.IsVisible = Links.Children.Count > 0;
    }

    /// <summary>The picture takes the place of the icon.</summary>
    async Task DrawPicture(PopupData popup)
    {
        var address = popup.GetLocalizedImageURL(Terms.Language);
        ShowPicture(null);
        Loading.IsVisible = address != "";
        IconInLight.IsVisible = Icon.Data != null && !Loading.IsVisible;
        var picture = await _cache.LoadTextureFromUrl(address);
        // While the picture loaded, Draw may have moved on to another version or the view may have
        // gone. Then this picture is returned unseen.
        if (popup != _popup || !this.IsAlive())
        {
            _cache.UnloadTexture(picture);
            return;
        }
        ShowPicture(picture);
        (Loading.IsVisible, IconInLight.IsVisible) = (false, Icon.Data != null && picture == null);
    }

    void ShowPicture(Bitmap? picture)
    {
        var before = Picture.Source as Bitmap;
        (Picture.Source, Frame.IsVisible) = (picture, picture != null);
        // Only after Picture has let go of the old bitmap is it unloaded.
        _cache.UnloadTexture(before);
    }

    async Task Open(CTAData link)
    {
        if (link.IsDeepLink)
        {
            // Set before the view is destroyed, so that it can be read once the view is gone.
            FollowedLink = link.Link;
            await _views.DestroyViewAsync(this);
        }
        else
        {
            await _desktop.OpenExternalUrl(link.Link ?? "");
        }
        if (!string.IsNullOrEmpty(_popup.AnalyticSubject)) _bus.Publish(new InAppNotificationCTAClickedAnalyticEvent(_popup.AnalyticSubject));
    }

    async Task OnClose()
    {
        if (_hasBlocked) await _announcements.LeaveMaintenance();
        await _views.DestroyViewAsync(this);
    }
}
