/*
 * Builds the address of the leaderboard page and hands it to the desktop to open. Opening the view
 * and pressing Again both go through OpenPage, which asks GetAddress for a new address each time.
 * A null address turns the message into the missing one, and the view stays open so that Again can
 * retry.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Social;

/// <summary>Opens the server's own leaderboard page in the player's browser.</summary>
public partial class LeaderboardView : VelmoraBaseView
{
    [Inject] readonly LeaderboardService _leaderboards = null!;
    [Inject] readonly QueryManager _queries = null!;
    [Inject] readonly BackEndEndpointConfig _endpoints = null!;
    [Inject] readonly DesktopService _desktop = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    public LeaderboardView() => InitializeComponent();

    protected override void OnInjected()
    {
        Close.Click += (_, _) => Detached.Run(() => _views.DestroyViewAsync(this));
        Again.Click += (_, _) => OpenPage();
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        // Takes what stands between the first and second equals sign: an address ending in ?id=7
        // gives 7, and one without an equals sign gives an empty text.
        _bus.Publish(new LeaderboardViewedAnalyticEvent(_leaderboards.Url.Split('=').ElementAtOrDefault(1) ?? ""));
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_SOCIAL);
        OpenPage();
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_SOCIAL, VelmoraLeaderboardView.LastSounds);
        return base.OnCloseAsync(isInstant, token);
    }

    void OpenPage() => Detached.Run(async () =>
    {
        Message.SetTerm("Social/Leaderboard/InBrowser");
        // The address may need server calls, and the view may be closed meanwhile. IsOpen is
        // therefore asked after the wait, so that no browser comes up for a view that has gone.
        if (await Again.WhileBusy(GetAddress) is not { } address) Message.SetTerm("Social/Leaderboard/Missing");
        else if (IsOpen) await _desktop.OpenExternalUrl(address);
    });

    /// <summary>Browsers keep addresses, so it holds no token: only a code that is good once, and only a page of the player's own server gets that.</summary>
    async Task<string?> GetAddress()
    {
        if (_leaderboards.Url == "") await _leaderboards.InitAsync();
        if (!Uri.TryCreate(_leaderboards.Url, UriKind.Absolute, out var page)) return null;
        // The left part up to the query drops a fragment, which would otherwise swallow the added
        // parameters. A page ending in ?id=7#top becomes ?id=7&Locale=…, and one without a query
        // gets the question mark.
        var address = $"{page.GetLeftPart(UriPartial.Query)}{(page.Query == "" ? '?' : '&')}Locale={Terms.Language}";
        // Compares scheme, host and port together. A page that differs in one of them is opened
        // with the locale but without a code.
        if (page.GetLeftPart(UriPartial.Authority) != new Uri(_endpoints.Current.PlatformUrl).GetLeftPart(UriPartial.Authority)) return address;
        return (await _queries.Send(new GetLeaderboardPageCodeQuery())).Data is { } code ? $"{address}&code={Uri.EscapeDataString(code)}" : null;
    }
}
