namespace Velmora.Game.Home;

/// <summary>No link opens the game yet.</summary>
public sealed class DeepLinkService
{
    /// <summary>Goes where the link leads with which the game was opened, if there is one.</summary>
    public Task CheckIfOpenWithLink(bool force) => Task.CompletedTask;
}
