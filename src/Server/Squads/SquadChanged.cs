using Velmora.Server.Players;

namespace Velmora.Server.Squads;

/// <summary>The player has saved a squad.</summary>
sealed record SquadChanged(Player Player, Squad Squad);
