/*
 * Holds a reward as two strings, read from a JSON array by the nested converter. TrackStep passes
 * the tail of its own array to the same From method.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velmora.Server.Content;

/// <summary>Written as [kind, value].</summary>
[JsonConverter(typeof(Reader))]
public sealed record Reward(string Kind, string Value)
{
    /// <summary>
    /// ["x", 50] gives the value "50", since ToString turns numbers into text. A lone kind gets an
    /// empty value; an empty array throws.
    /// </summary>
    internal static Reward From(JsonElement[] parts) => new(parts[0].ToString(), parts.Length > 1 ? parts[1].ToString() : "");

    sealed class Reader : JsonConverter<Reward>
    {
        public override Reward Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            From(JsonSerializer.Deserialize<JsonElement[]>(ref reader, options)!);

        public override void Write(Utf8JsonWriter writer, Reward value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
