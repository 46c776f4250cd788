using System.Text.Json;

namespace Velmora.Server.Init;

/// <summary>
/// Settings for clients, by key: a build's number gives the address of its content, "Maintenance" and "Messaging" what is announced.
/// </summary>
sealed class Configuration(GameServerOptions options, Switches switches)
{
    readonly string _file = Path.Combine(options.ContentFolder, "configuration.json");

    /// <summary>The file is read anew each time, so that it can be edited while the server runs. An unknown key gives an empty text.</summary>
    public async Task<string> Read(string key)
    {
        if (switches.Configuration.TryGetValue(key, out var text))
            return text;
        using var settings = JsonDocument.Parse(await File.ReadAllBytesAsync(_file));
        return settings.RootElement.TryGetProperty(key, out var setting) ? setting.GetRawText() : "";
    }
}
