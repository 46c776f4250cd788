using Velmora.Server.Changes;
using Velmora.Server.Players;

namespace Velmora.Server.Cards;

/// <summary>An injury whose time is up is over for good, also when the clock is set back.</summary>
sealed class Recovery : ICatchUp
{
    public bool IsDue(Player player, DateTimeOffset now) => player.Cards.Exists(card => card.Injury?.Until <= now);

    public void CatchUp(Transaction transaction, Player player)
    {
        foreach (var card in player.Cards.Where(card => card.Injury?.Until <= transaction.Now))
            card.Injury = null;
    }
}
