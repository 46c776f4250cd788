namespace Velmora.Server.Players;

/// <summary>A player as he is stored. Nobody changes him: a change works on a copy, which then takes his place.</summary>
/// <param name="Document">All of him but his cards.</param>
sealed record StoredPlayer(Player Player, byte[] Document)
{
    public Player Copy()
    {
        var copy = PlayerDocument.Read<Player>(Document);
        copy.SetCards(new(() => Player.Cards.ConvertAll(card => card with { })));
        return copy;
    }
}
