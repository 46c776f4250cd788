using Velmora.Engine;
using Velmora.Game.Backend;

namespace Velmora.Desktop;

/// <param name="Data">The player's folder; the server inside the program keeps its own beneath it.</param>
/// <param name="Server">The address of a server elsewhere; none starts one inside the program.</param>
sealed record StartOptions(DataFolder Data, string? Server)
{
    /// <summary>Understands "--data DIR" and "--server ADDRESS".</summary>
    public static StartOptions Parse(string[] arguments) => new(
        After(arguments, "--data") is { } folder ? new DataFolder(Path.GetFullPath(folder)) : DataFolder.OfThisUser,
        After(arguments, "--server"));

    static string? After(string[] arguments, string name)
    {
        var place = Array.IndexOf(arguments, name);
        return place >= 0 && place + 1 < arguments.Length ? arguments[place + 1] : null;
    }
}
