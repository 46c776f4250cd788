/*
 * Converts Avalonia colours to and from JSON strings for properties that name it in an attribute.
 */
using Avalonia.Media;
using Newtonsoft.Json;

namespace Velmora.Game.Rewards;

/// <summary>Colours are written as in layouts: "#FFC53D".</summary>
sealed class ColorJsonConverter : JsonConverter<Color>
{
    /// <summary>
    /// A JSON number fails the string cast and throws.
    /// </summary>
    public override Color ReadJson(JsonReader reader, Type objectType, Color existingValue, bool hasExistingValue, JsonSerializer serializer) =>
        Color.Parse((string)reader.Value!);

    /// <summary>
    /// Alpha is written too: "#FFC53D" comes out as "#ffffc53d", which parses to the same colour.
    /// </summary>
    public override void WriteJson(JsonWriter writer, Color value, JsonSerializer serializer) => writer.WriteValue(value.ToString());
}
