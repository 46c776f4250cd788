using Microsoft.Data.Sqlite;

namespace Velmora.Server.Storage;

/// <summary>
/// The server's one file of data. Inside a transaction it can be written, and shows what has been written so far.
/// Everybody else reads what is on the disk, and doesn't wait for the one who writes.
/// </summary>
sealed class Database : IDisposable
{
    const int Busy = 5, Full = 13, NoRoomForIndex = 4874, FullDisk = unchecked((int)0x80070070);
    const string InUse = "Another server has these players.";

    readonly Lock _writing = new(), _reading = new();
    readonly FileStream _claim;
    readonly Connection _writer, _reader;

    public Database(GameServerOptions options, IEnumerable<ITables> features)
    {
        var file = Path.Combine(options.DataFolder, "players.db");
        _claim = Claim(options.DataFolder);
        try
        {
            if (Journal.IsDamaged(file + "-wal"))
                throw new DamagedDataException(file + "-wal");
            if (Inspection.IsDamaged(file, wasUsed: File.Exists(Secret.FileIn(options))))
                throw new DamagedDataException(file);
            OwnersFile.Protect(file, file + "-wal", file + "-shm");
            _writer = new(file);
            _writer.Run("pragma journal_mode = wal");
            _writer.Run("pragma synchronous = full; pragma fullfsync = on; pragma foreign_keys = on; pragma secure_delete = on");
            Together(() => Migration.Run(this, features));
            _reader = new(file);
        }
        catch (Exception failure)
        {
            Dispose();
            if (failure is not SqliteException { SqliteErrorCode: var code, SqliteExtendedErrorCode: var detail })
                throw;
            throw code == Full || detail == NoRoomForIndex
                ? new IOException("The disk is full.", FullDisk)
                : new IOException(code == Busy ? InUse : failure.Message, failure);
        }
    }

    /// <returns>How many rows it has changed.</returns>
    public int Run(string sql, params (string Name, object? Value)[] values) =>
        _writing.IsHeldByCurrentThread ? _writer.Run(sql, values) : throw new InvalidOperationException("Only a transaction can write.");

    /// <summary>The first row, or the default of its type.</summary>
    public T? First<T>(string sql, Func<SqliteDataReader, T> read, params (string Name, object? Value)[] values) => Rows(1, sql, read, values).FirstOrDefault();

    public List<T> All<T>(string sql, Func<SqliteDataReader, T> read, params (string Name, object? Value)[] values) => Rows(int.MaxValue, sql, read, values);

    /// <summary>All that <paramref name="work"/> writes is on the disk afterwards, or nothing of it.</summary>
    public void Together(Action work)
    {
        lock (_writing)
        {
            Run("begin immediate");
            try
            {
                work();
                Run("commit");
            }
            catch
            {
                RollBack();
                throw;
            }
        }
    }

    /// <summary>Moves the latest changes from the journal into the file itself.</summary>
    public void EmptyJournal()
    {
        try
        {
            lock (_writing)
                lock (_reading)
                    Run("pragma wal_checkpoint(truncate)");
        }
        catch (Exception failure) when (failure is SqliteException or InvalidOperationException)
        {
            // On a full disk the changes stay in the journal; a file that has been closed has none.
        }
    }

    public void Dispose()
    {
        lock (_reading)
            _reader?.Dispose();
        lock (_writing)
            _writer?.Dispose();
        _claim.Dispose();
    }

    List<T> Rows<T>(int most, string sql, Func<SqliteDataReader, T> read, (string Name, object? Value)[] values)
    {
        if (_writing.IsHeldByCurrentThread)
            return _writer.Rows(most, sql, read, values);
        lock (_reading)
            return _reader.Rows(most, sql, read, values);
    }

    void RollBack()
    {
        try
        {
            Run("rollback");
        }
        catch (SqliteException)
        {
            // A full or failing disk has ended the transaction already.
        }
    }

    /// <summary>Players also live in the memory of their server, so no second one may write into the file.</summary>
    static FileStream Claim(string folder)
    {
        var file = Path.Combine(Directory.CreateDirectory(folder).FullName, "lock");
        try
        {
            return new(file, FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
        }
        catch (IOException failure) when (File.Exists(file))
        {
            throw new IOException(InUse, failure);
        }
    }
}
