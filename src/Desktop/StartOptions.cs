using Velmora.Engine;
using Velmora.Game.App;

namespace Velmora.Desktop;

/// <param name="Data">The player's folder; the server inside the program keeps its own beneath it.</param>
/// <param name="Server">The address of a server elsewhere; none starts one inside the program.</param>
/// <param name="Link">Leads to a screen of the game.</param>
sealed record StartOptions(DataFolder Data, string? Server, string? Link = null)
{
    /// <summary>Understands "--data DIR", "--server ADDRESS" and a link.</summary>
    public static StartOptions Parse(string[] arguments) => new(
        After(arguments, "--data") is { } folder ? new DataFolder(Path.GetFullPath(folder)) : DataFolder.OfThisUser,
        After(arguments, "--server"),
        Array.Find(arguments, argument => argument.StartsWith(DeeplinkConfig.Scheme, StringComparison.Ordinal)));

    static string? After(string[] arguments, string name)
    {
        var place = Array.IndexOf(arguments, name);
        return place >= 0 && place + 1 < arguments.Length ? arguments[place + 1] : null;
    }
}
