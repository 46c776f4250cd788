using System.Text.Json.Serialization;

namespace Velmora.Server.Content;

/// <summary>One way to tell of a moment in a match.</summary>
/// <param name="When">All of these must hold; a line without them fits always.</param>
/// <param name="Says">By language: "en", "de".</param>
public sealed record CommentaryLine(Occasion[]? When, Dictionary<string, string> Says);

/// <summary>How things stand before a moment, seen from the card that acts.</summary>
[JsonConverter(typeof(JsonStringEnumConverter<Occasion>))]
public enum Occasion { Early, Break, Late, FarBehind, Behind, Level, Ahead, FarAhead, ScoredOnce, ScoredTwice }
