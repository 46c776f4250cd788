using Velmora.Server.Players;

namespace Velmora.Server.Changes;

/// <summary>
/// Something that time does to a player: a new day, an ended event, a healed leg. It happens before any request of his is answered,
/// and whenever a transaction takes him. The class is found by itself.
/// </summary>
interface ICatchUp
{
    /// <summary>Asked at every request: quick, and changes nothing.</summary>
    bool IsDue(Player player, DateTimeOffset now);

    void CatchUp(Transaction transaction, Player player);
}
