/*
 * Turns database rows into StoredPlayer values and writes back only what a change has altered.
 * Read brings an old document up to the present version and joins the cards, which have rows of
 * their own; Add stores a new player without his cards, and Update compares the changed copy with
 * the stored one, first the document by its bytes, then the cards by place. Delete runs the
 * statements of the features. A player handed to Update becomes the stored one, so the caller must
 * not change him afterwards.
 */
using System.Runtime.InteropServices;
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
        // The document is written anew, not taken from the row, since steps and cards set aside
        // may have altered the player. The row keeps its old bytes until Update finds a
        // difference.
        return new(player, PlayerDocument.Write(player));
    }

    /// <summary>His cards follow with the first update.</summary>
    public StoredPlayer Add(Player player)
    {
        // The stored player is read back from these bytes, so he shares no object with the one the
        // caller holds.
        var document = PlayerDocument.Write(player);
        Write("insert into players values ($id, $name, $club, $document)", player, document);
        return new(PlayerDocument.Read<Player>(document), document);
    }

    public StoredPlayer Update(StoredPlayer before, Player player)
    {
        var document = PlayerDocument.Write(player);
        if (!document.AsSpan().SequenceEqual(before.Document))
            Write("update players set name = $name, club = $club, document = $document where id = $id", player, document);
        // With touched cards the stored list is a new one, and the player's own list, equal to it,
        // is left as the spare copies for the next change. Untouched cards need no comparison: the
        // former list and its spare pass on.
        var (cards, spare) = player.HasTouchedCards
            ? (UpdateCards(player.Id, before.Player.Cards, player.Cards), player.Cards)
            : (before.Player.Cards, before.TakeSpareCards());
        player.SetCards(new(cards));
        return new(player, document, spare);
    }

    /// <summary>
    /// Needs an open transaction: SQLite turns the deferral off again at its end, and checks the
    /// foreign keys only there.
    /// </summary>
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
            // Names go into their columns in upper case, so the unique columns take "Anna" and
            // "ANNA" for the same; the document keeps the spelling.
            data.Run(sql, ("$id", player.Id), ("$name", player.Name.ToUpperInvariant()), ("$club", player.Club.Name.ToUpperInvariant()), ("$document", document));
        }
        catch (SqliteException error) when (error.SqliteExtendedErrorCode == UniqueViolation)
        {
            throw new Refusal("This name is taken.", error.Message.Contains("players.name") ? "username_exists" : "clubname_exists");
        }
    }

    /// <returns>The cards as they are stored now, sharing nothing with <paramref name="after"/>.</returns>
    List<OwnedCard> UpdateCards(string player, List<OwnedCard> before, List<OwnedCard> after)
    {
        // Most cards stand unchanged at their old place; only the others are looked up.
        var places = DifferingPlaces(before, after);
        // Example: before is A, B, C and after is A, C. Places 1 and 2 differ, so this holds B and
        // C; C is found again unchanged and isn't written, B is left over and its row goes.
        var old = places.Where(place => place < before.Count).Select(place => before[place]).ToDictionary(card => card.Id);
        var stored = before[..Math.Min(before.Count, after.Count)];
        // When the list grows, the new slots hold nothing valid yet. Their places all count as
        // differing, so the loop fills each of them.
        CollectionsMarshal.SetCount(stored, after.Count);
        foreach (var place in places.Where(place => place < after.Count))
        {
            var card = stored[place] = after[place] with { };
            if (!old.Remove(card.Id, out var was) || was != card)
                data.Run("insert into cards values ($player, $id, $document) on conflict (player, id) do update set document = $document",
                    ("$player", player), ("$id", card.Id), ("$document", PlayerDocument.Write(card)));
        }
        // Cards that Read has set aside are in neither list, so they never get here and keep their
        // rows.
        foreach (var gone in old.Keys)
            data.Run("delete from cards where player = $player and id = $id", ("$player", player), ("$id", gone));
        return stored;
    }

    static List<int> DifferingPlaces(List<OwnedCard> before, List<OwnedCard> after)
    {
        List<int> places = [];
        for (var place = 0; place < Math.Max(before.Count, after.Count); place++)
            if (place >= before.Count || place >= after.Count || before[place] != after[place])
                places.Add(place);
        return places;
    }

    /// <summary>Cards whose footballer the content lacks leave their squads and stay in their rows: they come back with him.</summary>
    void SetUnknownCardsAside(Player player)
    {
        var unknown = player.Cards.Where(card => !world.Knows(card.Footballer)).Select(card => card.Id).ToHashSet<string?>();
        player.Cards.RemoveAll(card => unknown.Contains(card.Id));
        foreach (var squad in player.Squads)
            squad.Roster = [.. squad.Roster.Select(place => unknown.Contains(place.Card) ? place with { Card = null } : place)];
    }
}
