using Velmora.Server.Storage;

namespace Velmora.Server.Players;

/// <summary>Cards have rows of their own, so that a change costs the same however many a player has.</summary>
sealed class PlayerTables : ITables
{
    public string Name => "players";

    public string[] Steps =>
    [
        "create table if not exists players (id text primary key, name text not null unique, club text not null unique, document blob not null) without rowid",
        """
        create table cards (player text not null references players, id text not null, document blob not null, unique (player, id));
        insert into cards select players.id, card.value ->> 'Id', cast(card.value as blob)
            from players, json_each(cast(players.document as text), '$.Cards') card order by players.id, card.key
        """,
    ];

    public string Forget => "delete from cards where player = $player; delete from players where id = $player";
}
