namespace Velmora.Game.Rewards;

/// <summary>What analytics learns of a claim beside its rewards.</summary>
/// <param name="Source">Takes the place of the bundle's kind.</param>
/// <param name="IsSent">Otherwise the caller reports it in his own way.</param>
public sealed record ClaimReport(string? Source = null, int? Level = null, int? ProgressionLevel = null, bool IsSent = true);
