using Velmora.Server.Players;

namespace Velmora.Server.Scout;

/// <summary>He has signed it, or was given it.</summary>
sealed record CardScouted(Player Player, OwnedCard Card);

/// <summary>He has sent a find to a friend.</summary>
sealed record CardGifted(Player Player);
