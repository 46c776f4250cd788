namespace Velmora.Server.Content;

/// <param name="Track">Counts those who have come by the player's invitation.</param>
/// <param name="NeighbourAfterHours">So long an invitation waits for a real player.</param>
/// <param name="NeighboursUpTo">No neighbour comes to a player who has brought so many.</param>
public sealed record FriendRules(TrackStep[] Track, int NeighbourAfterHours, int NeighboursUpTo);
