using Velmora.Server.Players;

namespace Velmora.Server.Scout;

/// <summary>He has paid for a find, for himself or for a friend.</summary>
sealed record FindBought(Player Player);

/// <summary>He has signed it, or was given it.</summary>
sealed record CardScouted(Player Player, OwnedCard Card);

/// <summary>He has sent a find to a friend.</summary>
sealed record CardGifted(Player Player);
