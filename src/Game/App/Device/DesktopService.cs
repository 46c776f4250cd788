using Avalonia.Controls;
using Avalonia.Input.Platform;
using Material.Icons;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>What the game asks of the player's desktop.</summary>
public sealed class DesktopService(GameStage stage, NativeDialog dialog, GameOptions options, BackEndEndpointConfig endpoints)
{
    TopLevel Window => TopLevel.GetTopLevel(stage) ?? throw new InvalidOperationException("The game has no window.");

    public Task CopyToClipboard(string text) => Window.Clipboard!.SetTextAsync(text);

    /// <summary>Shows a web page in the player's browser. Addresses of any other kind could start programs and are refused.</summary>
    public async Task OpenExternalUrl(string url)
    {
        url = InLanguage(url);
        var isPage = Uri.TryCreate(url, UriKind.Absolute, out var address) && (address.Scheme == Uri.UriSchemeHttps || address.Scheme == Uri.UriSchemeHttp);
        if (isPage && await (options.OpenPage ?? Window.Launcher.LaunchUriAsync)(address!)) return;
        // what follows the question mark may be a ticket, which is not for the log
        TinyLog.Error("The page {0} can't be opened", url.Split('?')[0]);
        if (isPage) await OfferAddress(url);
    }

    /// <summary>The pages of the player's own server speak the game's language, whatever the browser's is.</summary>
    string InLanguage(string url) => url.StartsWith(endpoints.Current.PlatformUrl, StringComparison.Ordinal) && !url.Contains("Locale=")
        ? $"{url}{(url.Contains('?') ? '&' : '?')}Locale={Terms.Language}"
        : url;

    async Task OfferAddress(string url)
    {
        var isAccepted = await dialog.OfferAsync(Terms.Get("Popups/NoBrowser_Title"), Terms.Get("Popups/NoBrowser_Desc"), Terms.Get("Common/Copy"), Terms.Get("Common/Close"),
            icon: MaterialIconKind.OpenInNew);
        if (isAccepted) await CopyToClipboard(url);
    }
}
