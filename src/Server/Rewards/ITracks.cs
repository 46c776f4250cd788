using Velmora.Server.Players;

namespace Velmora.Server.Rewards;

/// <summary>A feature that has reward tracks. The class is found by itself.</summary>
interface ITracks
{
    /// <summary>As clients get them; none of a type that is another feature's.</summary>
    IEnumerable<object> Of(Player player, string type);
}
