using System.Collections.Concurrent;
using Newtonsoft.Json;

namespace Velmora.Engine;

/// <summary>Reads a member of an enum with thousands of them, such as the icons. The JSON library would first compare each name with each, for seconds.</summary>
sealed class LongEnumConverter : JsonConverter
{
    const int Long = 1000;

    /// <summary>Asked for each value that is read, and counting takes a copy of all names.</summary>
    static readonly ConcurrentDictionary<Type, bool> Known = new();

    public override bool CanWrite => false;

    public override bool CanConvert(Type type) =>
        Known.GetOrAdd(type, static type => Plain(type) is { IsEnum: true } plain && Enum.GetValuesAsUnderlyingType(plain).Length > Long);

    public override object? ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer) =>
        reader.Value is { } name ? Enum.Parse(Plain(type), $"{name}", ignoreCase: true) : null;

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();

    static Type Plain(Type type) => Nullable.GetUnderlyingType(type) ?? type;
}
