using Microsoft.Data.Sqlite;

namespace Velmora.Server.Storage;

/// <summary>Looks the file of the players over before anything is written into it.</summary>
static class Inspection
{
    const int Corrupt = 11, NoDatabase = 26;

    /// <param name="wasUsed">A server has run in this folder: an empty file is then no new one.</param>
    public static bool IsDamaged(string file, bool wasUsed)
    {
        var (players, hasJournal) = (new FileInfo(file), new FileInfo(file + "-wal") is { Exists: true, Length: > 0 });
        // beside a new file, SQLite would throw the journal away
        if (players is not { Exists: true, Length: > 0 })
            return hasJournal || players.Exists && wasUsed;
        try
        {
            using var reader = new Connection(file, SqliteOpenMode.ReadOnly);
            return reader.Rows(1, "pragma quick_check(1)", row => row.GetString(0)) is not ["ok"]
                // the missing end of a last page would be read as zeros
                || !hasJournal && players.Length % reader.Rows(1, "pragma page_size", row => row.GetInt32(0))[0] != 0;
        }
        catch (SqliteException failure)
        {
            // any other failure is met again, and told, when the file is opened for writing
            return failure.SqliteErrorCode is Corrupt or NoDatabase;
        }
    }
}
