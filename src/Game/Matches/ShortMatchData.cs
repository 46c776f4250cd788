using Velmora.Game.Backend;

namespace Velmora.Game.Matches;

/// <summary>What is known of a match before it starts.</summary>
public sealed record ShortMatchData(string MatchId, IReadOnlyList<UserFootballer> OpponentFootballers, MatchDetails InstantMatchDetails);
