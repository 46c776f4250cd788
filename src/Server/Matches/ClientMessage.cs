namespace Velmora.Server.Matches;

/// <summary>What a client sends over a match's socket. Any member may be missing.</summary>
sealed record ClientMessage(string? Type, ClientMessage.Payload? Data = null)
{
    public const string HalfTimeActions = "halfTimeActions", IntervalActions = "intervalActions", SkippedEvent = "skippedEvent";

    public sealed record Payload(Pair?[]? Substitutions, int? SkippedMomentId);
    public sealed record Pair(string? ReplacedFootballerId, string? SubstituteFootballerId);

    public List<Swap> Swaps() => [.. (Data?.Substitutions ?? []).Select(pair => new Swap(pair?.ReplacedFootballerId ?? "", pair?.SubstituteFootballerId ?? ""))];
}
