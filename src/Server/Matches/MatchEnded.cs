using Velmora.Server.Matches.Engine;
using Velmora.Server.Players;

namespace Velmora.Server.Matches;

/// <summary>A match has been settled, whether its player watched it to the end or not.</summary>
/// <param name="Score">The player is at home.</param>
/// <param name="ActiveTraits">Of the eleven that began.</param>
/// <param name="League">None for a division match.</param>
sealed record MatchEnded(Player Player, string MatchId, Score Score, int Substitutions, int ActiveTraits, int? League);
