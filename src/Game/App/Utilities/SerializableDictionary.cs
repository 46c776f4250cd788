using System.Runtime.Serialization;
using Newtonsoft.Json;

namespace Velmora.Game.App;

/// <summary>A table of a configuration record. It is stored as two lists, "_keys" and "_values"; the lists' earlier names are still read.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class SerializableDictionary<TKey, TValue> : Dictionary<TKey, TValue> where TKey : notnull
{
    [JsonProperty] List<TKey> _keys = [];
    [JsonProperty] List<TValue> _values = [];

    [JsonProperty("m_Keys")] List<TKey> OldestKeys { set => _keys = value; }
    [JsonProperty("m_Values")] List<TValue> OldestValues { set => _values = value; }
    [JsonProperty("keys")] List<TKey> OlderKeys { set => _keys = value; }
    [JsonProperty("values")] List<TValue> OlderValues { set => _values = value; }

    [OnSerializing]
    void OnBeforeSerialize(StreamingContext _) => (_keys, _values) = ([.. Keys], [.. Values]);

    /// <summary>A key that stands twice, or has no value, makes the record unreadable.</summary>
    [OnDeserialized]
    void OnAfterDeserialize(StreamingContext _)
    {
        Clear();
        for (var i = 0; i < _keys.Count; i++) Add(_keys[i], _values[i]);
    }
}
