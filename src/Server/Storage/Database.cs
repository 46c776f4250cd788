using Microsoft.Data.Sqlite;

namespace Velmora.Server.Storage;

/// <summary>The server's one file of data. One caller at a time: each statement takes microseconds.</summary>
sealed class Database : IDisposable
{
    const int Busy = 5;
    const int Full = 13;

    readonly SqliteConnection _connection;
    readonly Dictionary<string, SqliteCommand> _commands = [];
    readonly Lock _turn = new();

    public Database(GameServerOptions options)
    {
        Directory.CreateDirectory(options.DataFolder);
        _connection = new($"Data Source={Path.Combine(options.DataFolder, "players.db")};Pooling=False;Default Timeout=1");
        try
        {
            _connection.Open();
            Prepare();
        }
        catch (SqliteException failure)
        {
            _connection.Dispose();
            throw new IOException(failure.SqliteErrorCode switch
            {
                Busy => "Another server has these players.",
                Full => "The disk is full.",
                _ => failure.Message,
            }, failure);
        }
    }

    public int Run(string sql, params (string Name, object? Value)[] values)
    {
        lock (_turn)
            return Command(sql, values).ExecuteNonQuery();
    }

    /// <summary>The first row, or null.</summary>
    public T? First<T>(string sql, Func<SqliteDataReader, T> read, params (string Name, object? Value)[] values) where T : class
    {
        lock (_turn)
        {
            using var reader = Command(sql, values).ExecuteReader();
            return reader.Read() ? read(reader) : null;
        }
    }

    /// <summary>All that <paramref name="work"/> writes is kept, or nothing of it.</summary>
    public void Together(Action work)
    {
        lock (_turn)
        {
            Run("begin immediate");
            try
            {
                work();
                Run("commit");
            }
            catch
            {
                Run("rollback");
                throw;
            }
        }
    }

    public void Dispose()
    {
        lock (_turn)
            _connection.Dispose();
    }

    void Prepare()
    {
        // players also live in the memory of their server, so no second one may write into the file
        Run("pragma locking_mode = exclusive");
        Run("pragma journal_mode = wal");
        Run("pragma synchronous = normal; pragma foreign_keys = on");
        Run("""
            create table if not exists players (id text primary key, name text not null unique, club text not null unique, document blob not null) without rowid;
            create table if not exists answers (player text not null, request text not null, at integer not null, answer blob not null, primary key (player, request)) without rowid;
            create index if not exists answers_by_time on answers (at);
            create table if not exists accounts (id text primary key, email text unique, password text, player text references players) without rowid;
            create index if not exists accounts_by_player on accounts (player);
            create unique index if not exists one_registered_account on accounts (player) where email is not null;
            """);
    }

    SqliteCommand Command(string sql, (string Name, object? Value)[] values)
    {
        if (!_commands.TryGetValue(sql, out var command))
        {
            command = _connection.CreateCommand();
            command.CommandText = sql;
            _commands[sql] = command;
        }
        command.Parameters.Clear();
        foreach (var (name, value) in values)
            command.Parameters.AddWithValue(name, value ?? DBNull.Value);
        return command;
    }
}
