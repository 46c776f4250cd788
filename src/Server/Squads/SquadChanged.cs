using Velmora.Server.Players;

namespace Velmora.Server.Squads;

/// <summary>The player has saved a squad.</summary>
/// <param name="NewCards">How many stand in it that didn't before.</param>
sealed record SquadChanged(Player Player, Squad Squad, int NewCards);
