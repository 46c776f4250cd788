using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using GraphQLParser;
using GraphQLParser.AST;
using GraphQLParser.Exceptions;

namespace Velmora.Server.GraphQl;

/// <summary>Reads what clients select. They send the same few texts again and again, so each is parsed once.</summary>
static class Documents
{
    const int MostLettersKept = 500_000, LongestKept = 10_000, Longest = 64 * 1024, MostMembers = 100, LongestName = 100;

    static readonly ConcurrentDictionary<string, IReadOnlyList<Field>> Known = [];

    static int _lettersKept;

    /// <summary>The groups that the text selects.</summary>
    public static IReadOnlyList<Field> Read(string text)
    {
        if (Known.TryGetValue(text, out var groups))
            return groups;
        groups = text.Length <= Longest ? Parse(text) : throw new Refusal("This is too much for one request.");
        if (text.Length <= LongestKept && Known.TryAdd(text, groups) && Interlocked.Add(ref _lettersKept, text.Length) > MostLettersKept)
            Forget();
        return groups;
    }

    /// <summary>Texts that come once and never again have filled the memory, at thirty bytes a letter. Those of the game are soon back.</summary>
    static void Forget()
    {
        Known.Clear();
        _lettersKept = 0;
    }

    static IReadOnlyList<Field> Parse(string text)
    {
        try
        {
            var document = Parser.Parse(text, new ParserOptions { Ignore = IgnoreOptions.All });
            return document.Definitions is [GraphQLOperationDefinition operation]
                ? Groups(operation.SelectionSet)
                : throw new Refusal("One operation at a time.");
        }
        catch (Exception error) when (error is GraphQLSyntaxErrorException or GraphQLMaxDepthExceededException)
        {
            throw new Refusal(error.Message);
        }
    }

    /// <summary>Groups and their fields have no types to tell apart: under several, one field would run several times.</summary>
    static Field[] Groups(GraphQLSelectionSet selection) =>
        Fields([selection]) is var groups && groups.Concat(groups.SelectMany(group => group.Members)).All(field => field.OnType is null)
            ? groups
            : throw new Refusal("Fragments belong inside a field.");

    /// <summary>Each field once: with more names for it, a short text could ask for any amount of work and answer.</summary>
    static Field[] Fields(IEnumerable<GraphQLSelectionSet?> selections)
    {
        var selected = selections.SelectMany(selection => Selected(selection, null)).ToList();
        if (selected.Count > MostMembers || selected.Exists(s => s.Field.Alias?.Name.Value.Length > LongestName))
            throw new Refusal("This is too much for one request.");
        var ofAnyType = selected.Where(s => s.OnType is null).Select(s => Key(s.Field)).ToHashSet();
        return [.. selected
            .GroupBy(s => (Name: Key(s.Field), OnType: ofAnyType.Contains(Key(s.Field)) ? null : s.OnType), s => s.Field)
            .Select(same => Field([.. same], same.Key.OnType))];

        // members are found in capitals and in small letters alike
        static string Key(GraphQLField field) => field.Name.StringValue.ToUpperInvariant();
    }

    static IEnumerable<(GraphQLField Field, string? OnType)> Selected(GraphQLSelectionSet? selection, string? onType) => (selection?.Selections ?? []).SelectMany(node => node switch
    {
        GraphQLField field => [(field, onType)],
        GraphQLInlineFragment fragment => Selected(fragment.SelectionSet, fragment.TypeCondition?.Type.Name.StringValue ?? onType),
        _ => throw new Refusal("Named fragments aren't known here."),
    });

    /// <param name="mentions">Several of them add up their members.</param>
    static Field Field(GraphQLField[] mentions, string? onType)
    {
        var (first, name) = (mentions[0], mentions[0].Name.StringValue);
        if (mentions.Length > 1 && mentions.Any(mention => mention.Alias is not null || mention.Arguments is not null))
            throw new Refusal($"\"{name}\" is asked for more than once.");
        return new(name, first.Alias?.Name.StringValue ?? name, onType,
            Values((first.Arguments?.Items ?? []).Select(argument => (argument.Name, argument.Value)), []),
            Fields(mentions.Select(mention => mention.SelectionSet)));
    }

    /// <param name="used">The variables that the field has named so far. Each mention makes a copy, so each may come once.</param>
    static Dictionary<string, Argument> Values(IEnumerable<(GraphQLName Name, GraphQLValue Value)> given, HashSet<string> used)
    {
        Dictionary<string, Argument> values = [];
        foreach (var (name, value) in given)
            if (!values.TryAdd(name.StringValue, Value(value, used)))
                throw new Refusal($"\"{name.StringValue}\" is given twice.");
        return values;
    }

    static Argument Value(GraphQLValue value, HashSet<string> used)
    {
        switch (value)
        {
            case GraphQLVariable variable:
                var name = variable.Name.StringValue;
                if (!used.Add(name))
                    throw new Refusal($"\"${name}\" is given twice.");
                return variables => variables?[name];
            case GraphQLObjectValue record:
                var members = Values((record.Fields ?? []).Select(member => (member.Name, member.Value)), used);
                return variables => new JsonObject(members.Select(m => KeyValuePair.Create(m.Key, m.Value(variables)?.DeepClone())));
            case GraphQLListValue list:
                var items = (list.Values ?? []).Select(item => Value(item, used)).ToArray();
                return variables => new JsonArray([.. items.Select(item => item(variables)?.DeepClone())]);
            default:
                var constant = Constant(value);
                return _ => constant;
        }
    }

    static JsonNode? Constant(GraphQLValue value) => value switch
    {
        GraphQLStringValue text => (string)text.Value,
        GraphQLEnumValue member => member.Name.StringValue,
        GraphQLBooleanValue flag => flag.BoolValue,
        GraphQLIntValue or GraphQLFloatValue => JsonNode.Parse(((IHasValueNode)value).Value.ToString()),
        _ => null,
    };
}
