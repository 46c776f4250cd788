namespace Velmora.Server.Content;

/// <param name="First">First halves of generated names.</param>
/// <param name="Second">Second halves: a single one names a player, several a club.</param>
/// <param name="Refused">What no name may contain.</param>
public sealed record NameTable(string[] First, string[] Second, string[] Refused);
