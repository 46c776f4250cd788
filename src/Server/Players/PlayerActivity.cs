namespace Velmora.Server.Players;

/// <summary>A new player, with his first squad.</summary>
sealed record PlayerJoined(Player Player);

/// <summary>He deletes himself. All that is known of him is still there.</summary>
sealed record PlayerLeaves(string Id);

sealed record PlayerRenamed(Player Player);

sealed record ClubRenamed(Player Player);
