using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Server.Album;

/// <summary>A card has filled an empty place. One that only takes another's place isn't told.</summary>
sealed record CardPlaced(Player Player, OwnedCard Card, CardSet Set);

/// <summary>Told once for each set.</summary>
sealed record SetCompleted(Player Player, CardSet Set);
