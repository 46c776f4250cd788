/*
 * Holds the one-column table in which Secret keeps the copy of its key.
 */
namespace Velmora.Server.Storage;

sealed class SecretTables : ITables
{
    public string Name => "secret";

    public string[] Steps => ["create table secret (key blob not null)"];

    /// <summary>It knows of no player.</summary>
    public string Forget => "select $player";
}
