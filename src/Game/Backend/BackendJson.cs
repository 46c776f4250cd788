using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Velmora.Game.Backend;

/// <summary>
/// Reads and writes what travels between game and server. Names match without regard to case, unknown members are ignored, absent ones keep
/// their defaults; null where a number, flag or time belongs makes the text unreadable.
/// </summary>
public static class BackendJson
{
    static readonly JsonSerializerSettings Settings = new()
    {
        ContractResolver = new CamelCasePropertyNamesContractResolver(),
        Converters = { new StringEnumConverter() },
        DateParseHandling = DateParseHandling.None,
        DateTimeZoneHandling = DateTimeZoneHandling.Utc,
    };

    public static string Write(object value) => JsonConvert.SerializeObject(value, Settings);

    public static T? Read<T>(string text) => JsonConvert.DeserializeObject<T>(text, Settings);

    /// <summary>Learns ahead how a type is read, and all that it holds.</summary>
    public static void Prepare(Type type) => Prepare(type, []);

    static void Prepare(Type? type, HashSet<Type> known)
    {
        if (type == null || !known.Add(type)) return;
        var contract = Settings.ContractResolver!.ResolveContract(type);
        if (contract is JsonArrayContract list) Prepare(list.CollectionItemType, known);
        if (contract is not JsonObjectContract record) return;
        foreach (var member in record.Properties) Prepare(member.PropertyType, known);
    }

    public static BackendAnswer<T> ReadAnswer<T>(string text, string resultPath)
    {
        if (Read<JObject>(text) is not { } answer) return new(default, []);
        var serializer = JsonSerializer.Create(Settings);
        var errors = answer["errors"]?.ToObject<List<BackendError>>(serializer) ?? [];
        var result = resultPath.Split('.', StringSplitOptions.RemoveEmptyEntries)
            .Aggregate(answer["data"], (part, name) => (part as JObject)?[name]);
        return new(result is null ? default : result.ToObject<T>(serializer), errors);
    }
}
