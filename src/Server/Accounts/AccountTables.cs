/*
 * Gives the storage the SQL that creates the accounts table and the statement that deletes a
 * player's accounts.
 */
using Velmora.Server.Storage;

namespace Velmora.Server.Accounts;

sealed class AccountTables : ITables
{
    public string Name => "accounts";

    /// <summary>
    /// The last index skips rows without an e-mail, so a player has at most one account with an
    /// e-mail.
    /// </summary>
    public string[] Steps =>
    [
        """
        create table if not exists accounts (id text primary key, email text unique, password text, player text references players) without rowid;
        create index if not exists accounts_by_player on accounts (player);
        create unique index if not exists one_registered_account on accounts (player) where email is not null
        """,
    ];

    public string Forget => "delete from accounts where player = $player";
}
