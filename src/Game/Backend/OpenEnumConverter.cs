using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Velmora.Game.Backend;

/// <summary>For enumerations to which the server may add: a name that isn't known here is read as "None", and the rest of the answer is kept.</summary>
public sealed class OpenEnumConverter : StringEnumConverter
{
    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        try
        {
            return base.ReadJson(reader, objectType, existingValue, serializer);
        }
        catch (JsonSerializationException)
        {
            return Enum.Parse(Nullable.GetUnderlyingType(objectType) ?? objectType, "None", ignoreCase: true);
        }
    }
}
