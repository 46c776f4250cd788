using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Server.Leagues;

sealed record LeagueOpened(Player Player, League League);

/// <param name="Tier">The one that he has entered.</param>
sealed record TierClimbed(Player Player, League League, Tier Tier);
