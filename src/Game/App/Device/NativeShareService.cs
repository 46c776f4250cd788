using Material.Icons;

namespace Velmora.Game.App;

/// <summary>Gives the player a text to send to others.</summary>
public sealed class NativeShareService(NativeDialog dialog, DesktopService desktop)
{
    /// <summary>True when the player has taken the text.</summary>
    public async Task<bool> ShareTextAsync(string message, string title)
    {
        var isAccepted = await dialog.OfferAsync(
            title == "" ? Terms.Get("Common/Share") : title, message, Terms.Get("Common/Copy"), Terms.Get("Common/Close"), icon: MaterialIconKind.ShareVariant);
        if (!isAccepted) return false;
        await desktop.CopyToClipboard(message);
        return true;
    }
}
