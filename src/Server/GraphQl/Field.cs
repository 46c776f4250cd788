using System.Text.Json.Nodes;

namespace Velmora.Server.GraphQl;

/// <summary>One selected field of a document.</summary>
/// <param name="Answer">The name under which its value goes back.</param>
/// <param name="OnType">Only values of this type have it; null for all.</param>
sealed record Field(string Name, string Answer, string? OnType, IReadOnlyDictionary<string, Argument> Arguments, IReadOnlyList<Field> Members);

/// <summary>Gives the value for one call.</summary>
delegate JsonNode? Argument(JsonObject? variables);
