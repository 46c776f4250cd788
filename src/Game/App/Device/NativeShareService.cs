namespace Velmora.Game.App;

/// <summary>Gives the player a text to send to others.</summary>
public sealed class NativeShareService(NativeDialog dialog, DesktopService desktop)
{
    /// <summary>True when the player has taken the text.</summary>
    public async Task<bool> ShareTextAsync(string message, string title)
    {
        if (!await dialog.OfferAsync(title == "" ? Terms.Get("Common/Share") : title, message, Terms.Get("Common/Copy"), Terms.Get("Common/Close"))) return false;
        await desktop.CopyToClipboard(message);
        return true;
    }
}
