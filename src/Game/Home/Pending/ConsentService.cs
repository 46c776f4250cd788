using Velmora.Game.App;

namespace Velmora.Game.Home;

/// <summary>Nothing is recorded yet, so nothing needs the player's consent.</summary>
public sealed class ConsentService(NativeDialog dialog)
{
    /// <summary>Lets the player change his answers, and switches the analytics by them.</summary>
    public Task ShowSettings() => dialog.AskAsync(Terms.Get("SettingsMenu/ConsentSettings"), Terms.Get("SettingsMenu/ConsentSettings_None"), Terms.Get("Common/Ok"));
}
