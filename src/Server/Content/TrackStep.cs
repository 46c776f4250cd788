/*
 * Holds the points of a step and its reward, read from one flat JSON array by the nested
 * converter, which leaves everything after the points to Reward.From.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velmora.Server.Content;

/// <summary>Written as [points, kind, value].</summary>
[JsonConverter(typeof(Reader))]
public sealed record TrackStep(int Points, Reward Reward)
{
    sealed class Reader : JsonConverter<TrackStep>
    {
        public override TrackStep Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var parts = JsonSerializer.Deserialize<JsonElement[]>(ref reader, options)!;
            // [100, "x", 5] gives 100 points and a reward of "x" and "5". With points alone the
            // tail is empty, and From throws.
            return new(parts[0].GetInt32(), Reward.From(parts[1..]));
        }

        public override void Write(Utf8JsonWriter writer, TrackStep value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
