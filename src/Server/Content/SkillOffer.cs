using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velmora.Server.Content;

/// <summary>The skills offered together; written as one id, or as a list to choose from.</summary>
[JsonConverter(typeof(Reader))]
public sealed record SkillOffer(string[] Ids)
{
    sealed class Reader : JsonConverter<SkillOffer>
    {
        public override SkillOffer Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            new(reader.TokenType == JsonTokenType.String ? [reader.GetString()!] : JsonSerializer.Deserialize<string[]>(ref reader, options)!);

        public override void Write(Utf8JsonWriter writer, SkillOffer value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
