using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using GraphQLParser;
using GraphQLParser.AST;
using GraphQLParser.Exceptions;

namespace Velmora.Server.GraphQl;

/// <summary>Reads what clients select. They send the same few texts again and again, so each is parsed once.</summary>
static class Documents
{
    const int Kept = 1000, LongestKept = 10_000;

    static readonly ConcurrentDictionary<string, IReadOnlyList<Field>> Known = [];
    static readonly IReadOnlyDictionary<string, Argument> None = new Dictionary<string, Argument>();

    /// <summary>The groups that the text selects.</summary>
    public static IReadOnlyList<Field> Read(string text)
    {
        if (Known.TryGetValue(text, out var groups))
            return groups;
        groups = Parse(text);
        if (text.Length <= LongestKept && Known.Count < Kept)
            Known[text] = groups;
        return groups;
    }

    static IReadOnlyList<Field> Parse(string text)
    {
        try
        {
            var document = Parser.Parse(text, new ParserOptions { Ignore = IgnoreOptions.All });
            return document.Definitions is [GraphQLOperationDefinition operation]
                ? Fields(operation.SelectionSet, null)
                : throw new Refusal("One operation at a time.");
        }
        catch (Exception error) when (error is GraphQLSyntaxErrorException or GraphQLMaxDepthExceededException)
        {
            throw new Refusal(error.Message);
        }
    }

    static Field[] Fields(GraphQLSelectionSet? selected, string? onType) => [.. (selected?.Selections ?? []).SelectMany(node => node switch
    {
        GraphQLField field => [Field(field, onType)],
        GraphQLInlineFragment fragment => Fields(fragment.SelectionSet, fragment.TypeCondition?.Type.Name.StringValue ?? onType),
        _ => throw new Refusal("Named fragments aren't known here."),
    })];

    static Field Field(GraphQLField field, string? onType) => new(
        field.Name.StringValue,
        field.Alias?.Name.StringValue ?? field.Name.StringValue,
        onType,
        field.Arguments?.Items.ToDictionary(a => a.Name.StringValue, a => Value(a.Value)) ?? None,
        Fields(field.SelectionSet, null));

    static Argument Value(GraphQLValue value)
    {
        switch (value)
        {
            case GraphQLVariable variable:
                var name = variable.Name.StringValue;
                return variables => variables?[name];
            case GraphQLObjectValue record:
                var members = (record.Fields ?? []).Select(f => (f.Name.StringValue, Value: Value(f.Value))).ToArray();
                return variables => new JsonObject(members.Select(m => KeyValuePair.Create(m.StringValue, m.Value(variables)?.DeepClone())));
            case GraphQLListValue list:
                var items = (list.Values ?? []).Select(Value).ToArray();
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
