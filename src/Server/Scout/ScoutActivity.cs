using Velmora.Server.Players;

namespace Velmora.Server.Scout;

/// <summary>The points are on his track already.</summary>
sealed record ScoutPointsWon(Player Player, int Points);
