namespace Velmora.Server.Content;

/// <param name="Leader">The id of a footballer.</param>
/// <param name="Pack">Holds the leader: the prize of a side that wins.</param>
public sealed record VersusSide(string Name, int Leader, string Pack);

/// <param name="Name">Clients find their look of the edition by a word in it.</param>
/// <param name="Track">The name under which they look for its track.</param>
/// <param name="Sides">The left one first.</param>
public sealed record VersusEdition(string Name, string Track, VersusSide[] Sides);

public sealed record EventTokens(int Join, int Win, int Drill);

/// <param name="Count">How many neighbours take part on each side.</param>
/// <param name="Daily">What one of them wins on an average day.</param>
public sealed record VersusCrowd(int Count, int Daily);

/// <param name="Winner">Beside the pack of his side.</param>
public sealed record VersusRules(int Days, EventTokens Tokens, VersusCrowd Crowd, TrackStep[] Track, Reward[] Winner, Reward[] Loser, VersusEdition[] Editions);

/// <param name="VersusWeeks">So many versus events come before each stage event.</param>
public sealed record EventTable(DateTimeOffset Start, int VersusWeeks, VersusRules Versus);

/// <param name="ShopDays">How long after the end its tokens can still be spent.</param>
/// <param name="Currency">The tokens for a match.</param>
/// <param name="CoinsPerToken">For those that are left when its shop closes.</param>
public sealed record StageRules(int Days, int ShopDays, ByResult<int> Currency, int Drill, int CoinsPerToken);
