namespace Velmora.Server.Players;

/// <summary>A player as he is stored. Nobody changes him: a change works on a copy, which then takes his place.</summary>
/// <param name="document">All of him but his cards.</param>
/// <param name="spareCards">The copies with which the last change has worked. They equal his cards, so the next change needn't make new ones.</param>
sealed class StoredPlayer(Player player, byte[] document, List<OwnedCard>? spareCards = null)
{
    public Player Player => player;

    public byte[] Document => document;

    public Player Copy()
    {
        var copy = PlayerDocument.Read<Player>(document);
        copy.SetCards(new(() => TakeSpareCards() ?? player.Cards.ConvertAll(card => card with { })));
        return copy;
    }

    /// <summary>Only once: a change that fails leaves them spoilt.</summary>
    public List<OwnedCard>? TakeSpareCards() => Interlocked.Exchange(ref spareCards, null);
}
