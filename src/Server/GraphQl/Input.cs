using System.Buffers;
using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Velmora.Server.GraphQl;

/// <summary>Reads what clients send as arguments. Whatever gets through is sound: whole texts of a bearable length, finite numbers, lists without holes.</summary>
static class Input
{
    const int LongestText = 64 * 1024, Deepest = 16;

    static readonly JsonSerializerOptions Json = new(JsonSerializerDefaults.Web)
    {
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        AllowDuplicateProperties = false,
        Converters = { new JsonStringEnumConverter(), new FiniteNumber<double>(), new FiniteNumber<float>() },
    };

    /// <summary>Null for an argument that isn't given.</summary>
    public static object? Read(string name, Type type, Argument? argument, JsonObject? variables)
    {
        try
        {
            var given = argument?.Invoke(variables);
            // first of all the type: to look at each member of something long takes a hundred times its length
            var value = given?.Deserialize(type, Json);
            return IsSound(given, 0) ? value : throw new JsonException();
        }
        catch (Exception fault) when (fault is JsonException or InvalidOperationException or ArgumentException)
        {
            // Nodes decode their texts and list their members only when asked, and complain in these ways.
            throw new Refusal($"\"{name}\" can't be read.");
        }
    }

    static bool IsSound(JsonNode? node, int depth) => depth <= Deepest && node switch
    {
        JsonObject members => members.All(member => IsSound(member.Value, depth + 1)),
        JsonArray items => items.All(item => item is not null && IsSound(item, depth + 1)),
        JsonValue value when value.GetValueKind() == JsonValueKind.String => IsSound(value.GetValue<string>()),
        _ => true,
    };

    static bool IsSound(ReadOnlySpan<char> text)
    {
        if (text.Length > LongestText)
            return false;
        while (Rune.DecodeFromUtf16(text, out _, out var length) == OperationStatus.Done)
            text = text[length..];
        return text.IsEmpty;
    }

    sealed class FiniteNumber<T> : JsonConverter<T> where T : INumberBase<T>
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var isNumber = reader.TokenType == JsonTokenType.String
                ? double.TryParse(reader.GetString(), NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
                : reader.TryGetDouble(out number);
            return isNumber && T.CreateTruncating(number) is var value && T.IsFinite(value) ? value : throw new JsonException();
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
