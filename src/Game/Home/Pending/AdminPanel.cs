namespace Velmora.Game.Home;

/// <summary>The developers' panel isn't there yet.</summary>
public static class AdminPanel
{
    public static bool IsEnabled => false;
}
