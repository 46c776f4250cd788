using Microsoft.Data.Sqlite;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Storage;

namespace Velmora.Server.Players;

/// <summary>Reads players from the database, and writes what has changed in them.</summary>
sealed class PlayerRows(Database data, World world, IEnumerable<ITables> features)
{
    const int UniqueViolation = 2067;

    public StoredPlayer? Read(string id)
    {
        if (data.First("select document from players where id = $id", row => (byte[])row[0], ("$id", id)) is not { } document)
            return null;
        var player = PlayerDocument.TakeOver(document, data.All("select document from cards where player = $id order by rowid", row => (byte[])row[0], ("$id", id)));
        SetUnknownCardsAside(player);
        return new(player, PlayerDocument.Write(player));
    }

    /// <summary>His cards follow with the first update.</summary>
    public StoredPlayer Add(Player player)
    {
        var document = PlayerDocument.Write(player);
        Write("insert into players values ($id, $name, $club, $document)", player, document);
        return new(PlayerDocument.Read<Player>(document), document);
    }

    public StoredPlayer Update(StoredPlayer before, Player player)
    {
        var document = PlayerDocument.Write(player);
        if (!document.AsSpan().SequenceEqual(before.Document))
            Write("update players set name = $name, club = $club, document = $document where id = $id", player, document);
        if (player.HasTouchedCards)
            UpdateCards(player.Id, before.Player.Cards, player.Cards);
        else
            player.SetCards(new(before.Player.Cards));
        return new(player, document);
    }

    public void Delete(string id)
    {
        // the features may delete in any order
        data.Run("pragma defer_foreign_keys = on");
        foreach (var feature in features)
            data.Run(feature.Forget, ("$player", id));
    }

    void Write(string sql, Player player, byte[] document)
    {
        try
        {
            data.Run(sql, ("$id", player.Id), ("$name", player.Name.ToUpperInvariant()), ("$club", player.Club.Name.ToUpperInvariant()), ("$document", document));
        }
        catch (SqliteException error) when (error.SqliteExtendedErrorCode == UniqueViolation)
        {
            throw new Refusal("This name is taken.", error.Message.Contains("players.name") ? "username_exists" : "clubname_exists");
        }
    }

    void UpdateCards(string player, List<OwnedCard> before, List<OwnedCard> after)
    {
        // Most cards stand unchanged at their old place. They stay the old objects, so that their copies die young; only the others are looked up.
        for (var place = Math.Min(before.Count, after.Count) - 1; place >= 0; place--)
            if (after[place] == before[place])
                after[place] = before[place];
        var old = Moved(before, after).ToDictionary(card => card.Id);
        foreach (var card in Moved(after, before))
            if (!old.Remove(card.Id, out var was) || was != card)
                data.Run("insert into cards values ($player, $id, $document) on conflict (player, id) do update set document = $document",
                    ("$player", player), ("$id", card.Id), ("$document", PlayerDocument.Write(card)));
        foreach (var gone in old.Keys)
            data.Run("delete from cards where player = $player and id = $id", ("$player", player), ("$id", gone));
    }

    static IEnumerable<OwnedCard> Moved(List<OwnedCard> cards, List<OwnedCard> others) =>
        cards.Where((card, place) => place >= others.Count || !ReferenceEquals(card, others[place]));

    /// <summary>Cards whose footballer the content lacks leave their squads and stay in their rows: they come back with him.</summary>
    void SetUnknownCardsAside(Player player)
    {
        var unknown = player.Cards.Where(card => !world.Knows(card.Footballer)).Select(card => card.Id).ToHashSet<string?>();
        player.Cards.RemoveAll(card => unknown.Contains(card.Id));
        foreach (var squad in player.Squads)
            squad.Roster = [.. squad.Roster.Select(place => unknown.Contains(place.Card) ? place with { Card = null } : place)];
    }
}
