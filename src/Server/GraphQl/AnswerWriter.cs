/*
 * Turns the value that an operation returned into JSON, led by the fields the client selected.
 * WriteMember puts down a name and hands the value to Write, which picks a form by runtime type;
 * objects and lists lead back into these two until plain values are reached. Lazy sequences are
 * run here, during the writing.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Velmora.Server.GraphQl;

/// <summary>
/// Writes the selected members of plain objects. What an object doesn't have, or has as null, is left out:
/// clients discard an answer with null in the place of a number, flag or date.
/// </summary>
sealed class AnswerWriter(Utf8JsonWriter json, string address, Action<string> unknownMember)
{
    /// <summary>
    /// Shared by all writers, so that a type needn't be reflected again for each answer. Names
    /// ignore case: a type with two public properties that differ only in case makes ToDictionary
    /// throw.
    /// </summary>
    static readonly ConcurrentDictionary<Type, Dictionary<string, PropertyInfo>> Members = [];

    public void WriteMember(string name, object? value, IReadOnlyList<Field> members)
    {
        if (value is null)
            return;
        json.WritePropertyName(name);
        Write(value, members);
    }

    void Write(object value, IReadOnlyList<Field> members)
    {
        // The order matters. Strings and JsonObjects are sequences too, and numbers, times and
        // enums are IFormattable, so each must be caught before those broader cases. A number
        // without a case of its own, such as a decimal, throws.
        switch (value)
        {
            case string text: json.WriteStringValue(text); break;
            case bool flag: json.WriteBooleanValue(flag); break;
            case int number: json.WriteNumberValue(number); break;
            case long number: json.WriteNumberValue(number); break;
            case float number: json.WriteNumberValue(number); break;
            case double number: json.WriteNumberValue(number); break;
            // 12:00 at +02:00 goes out as 10:00:00.000Z.
            case DateTimeOffset time: json.WriteStringValue(time.UtcDateTime.ToString("yyyy-MM-ddTHH:mm:ss.fffZ")); break;
            case Enum member: json.WriteStringValue(member.ToString()); break;
            case ServedPath path: json.WriteStringValue(address + path.Path); break;
            case JsonValue node: node.WriteTo(json); break;
            // A node has no type name, so fields selected on a type are skipped; a missing key
            // gives null and isn't reported.
            case JsonObject node: WriteObject(field => node[field.Name], members, null); break;
            case IFormattable or IDictionary: throw new NotSupportedException($"An answer can't hold a {value.GetType().Name}.");
            case IEnumerable list: WriteList(list, members); break;
            default:
                var properties = Members.GetOrAdd(value.GetType(), type => type.GetProperties().ToDictionary(p => p.Name, StringComparer.OrdinalIgnoreCase));
                WriteObject(field => Read(value, properties, field), members, value.GetType().Name);
                break;
        }
    }

    object? Read(object value, Dictionary<string, PropertyInfo> properties, Field field)
    {
        if (properties.TryGetValue(field.Name, out var property))
            return property.GetValue(value);
        unknownMember($"{field.Name} (beside {string.Join(", ", properties.Keys.Take(4))})");
        return null;
    }

    void WriteObject(Func<Field, object?> valueOf, IReadOnlyList<Field> members, string? type)
    {
        json.WriteStartObject();
        foreach (var field in members)
            if (field.OnType is null || field.OnType == type)
                WriteMember(field.Answer, valueOf(field), field.Members);
        json.WriteEndObject();
    }

    /// <summary>
    /// Nulls are dropped, so positions can shift: three items with a null in the middle give two.
    /// </summary>
    void WriteList(IEnumerable list, IReadOnlyList<Field> members)
    {
        json.WriteStartArray();
        foreach (var item in list)
            if (item is not null)
                Write(item, members);
        json.WriteEndArray();
    }
}
