using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.DevTools;

/// <summary>Tells a developers' build from the player's, also on a screenshot.</summary>
public sealed class DebugVersionWatermark : Decorator
{
    public void Inject(VersionInfo versionInfo) => Child = new TextBlock { Classes = { "caption" }, Text = "Dev Build: " + versionInfo.VersionToDisplay };
}
