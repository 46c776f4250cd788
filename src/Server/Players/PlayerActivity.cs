namespace Velmora.Server.Players;

/// <summary>A new player, with his first squad.</summary>
sealed record PlayerJoined(Player Player);

sealed record PlayerRenamed(Player Player);

sealed record ClubRenamed(Player Player);
