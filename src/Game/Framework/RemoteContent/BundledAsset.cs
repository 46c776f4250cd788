using Newtonsoft.Json;

namespace Velmora.Game.Framework;

/// <summary>An entry of a bundle's manifest: the asset's key in the content catalogue, its file inside the bundle, its labels.</summary>
[JsonObject(ItemRequired = Required.Always)]
public sealed record BundledAsset(string Key, string File, string[] Labels);
