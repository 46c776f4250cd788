using Newtonsoft.Json;

namespace Velmora.Game.App;

/// <summary>What the server sets for one build of the game.</summary>
/// <param name="CcdUrl">Where this build's bundles lie: an address, or a path on the game server.</param>
[JsonObject(ItemRequired = Required.Always)]
public sealed record ApplicationVersionData(string CcdUrl);
