/*
 * Keeps each match as one JSON document in a row, beside the id, player and start time that the
 * queries need. Every read deserializes a new object, so a change lasts only if the caller passes
 * the match to Save.
 */
using System.Text.Json;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;
using Velmora.Server.Storage;

namespace Velmora.Server.Matches;

/// <summary>The stored matches. A player only ever finds his own.</summary>
sealed class MatchStore(Database data)
{
    static readonly TimeSpan Kept = TimeSpan.FromDays(7);

    public Match? Find(string player, string id) => data.First("select document from matches where id = $id and player = $player",
        row => JsonSerializer.Deserialize<Match>((byte[])row[0]), ("$id", id), ("$player", player));

    public Match Get(Player player, string id) => Find(player.Id, id) ?? throw new Refusal("You have no such match.");

    /// <summary>
    /// Null also when the player still points to a match whose row has been deleted.
    /// </summary>
    public Match? Latest(Player player) => player.LatestMatch is { } latest ? Find(player.Id, latest.Id) : null;

    /// <summary>The player's old matches make way.</summary>
    public void Add(Match match)
    {
        // Age is measured from the new match's start, and only this player's rows go. One that
        // started exactly seven days before stays.
        data.Run("delete from matches where player = $player and started < $old", ("$player", match.PlayerId), ("$old", (match.Started - Kept).ToUnixTimeSeconds()));
        // The values go in by position, so their order must match the columns in MatchTables.
        data.Run("insert into matches values ($id, $player, $started, $document)",
            ("$id", match.Id), ("$player", match.PlayerId), ("$started", match.Started.ToUnixTimeSeconds()), ("$document", JsonSerializer.SerializeToUtf8Bytes(match)));
    }

    public void Forget(Player player) => data.Run("delete from matches where player = $player", ("$player", player.Id));

    /// <summary>
    /// Changes the document alone; if the row is gone, nothing is written.
    /// </summary>
    public void Save(Match match) =>
        data.Run("update matches set document = $document where id = $id", ("$id", match.Id), ("$document", JsonSerializer.SerializeToUtf8Bytes(match)));
}
