/*
 * Keeps one SQLite connection and one command for each text of SQL. Both Run and Rows fetch their
 * command from that store and fill in new values, so a read callback must not run the same SQL
 * here again while its rows are still being read.
 */
using Microsoft.Data.Sqlite;

namespace Velmora.Server.Storage;

/// <summary>One way into the file, for one caller at a time. Each text of SQL is compiled once.</summary>
sealed class Connection : IDisposable
{
    readonly SqliteConnection _connection;
    readonly Dictionary<string, SqliteCommand> _commands = [];

    public Connection(string file, SqliteOpenMode mode = SqliteOpenMode.ReadWriteCreate)
    {
        // Without pooling, Dispose really closes the file.
        _connection = new(new SqliteConnectionStringBuilder { DataSource = file, Mode = mode, Pooling = false, DefaultTimeout = 1 }.ToString());
        _connection.Open();
    }

    public int Run(string sql, params (string Name, object? Value)[] values) => Command(sql, values).ExecuteNonQuery();

    public List<T> Rows<T>(int most, string sql, Func<SqliteDataReader, T> read, params (string Name, object? Value)[] values)
    {
        using var reader = Command(sql, values).ExecuteReader();
        List<T> rows = [];
        // The count is checked first, so no row beyond the limit is fetched.
        while (rows.Count < most && reader.Read())
            rows.Add(read(reader));
        return rows;
    }

    public void Dispose() => _connection.Dispose();

    SqliteCommand Command(string sql, (string Name, object? Value)[] values)
    {
        if (!_commands.TryGetValue(sql, out var command))
        {
            command = _connection.CreateCommand();
            command.CommandText = sql;
            _commands[sql] = command;
        }
        // The stored command still carries the values of its last call.
        command.Parameters.Clear();
        foreach (var (name, value) in values)
            command.Parameters.AddWithValue(name, value ?? DBNull.Value);
        return command;
    }
}
