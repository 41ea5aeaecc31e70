using Microsoft.Data.Sqlite;

namespace Climbrace.Backend.Storage;

/// <summary>
/// The SQLite database, on one connection. SQL names its arguments $1, $2 and so on. Not thread-safe.
/// </summary>
public sealed class Store : IDisposable
{
    // In pages of 4 KB, like SQLite's own limit of 1000.
    private const int CheckpointPages = 1000;

    // A log that is written to all the time never becomes empty by Checkpoint alone. At this size, a commit empties it.
    private const int MaxLogPages = 16_000;

    private readonly SqliteConnection _connection;
    private readonly Dictionary<string, SqliteCommand> _commands = [];
    private long _lastLogPages;

    private Store(string dataSource, bool migrates = true)
    {
        _connection = new(new SqliteConnectionStringBuilder { DataSource = dataSource, Pooling = false }.ToString());
        try
        {
            _connection.Open();
            Migrations.CheckVersion(this);
            ExecuteScript("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = ON");
            ExecuteScript($"PRAGMA wal_autocheckpoint = {MaxLogPages}");
            if (migrates)
            {
                Migrations.Apply(this);
                ExecuteScript("DELETE FROM account WHERE FALSE"); // fails if SQLite has opened a file for reading only
            }
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Counts the rows written, even if they were rolled back. It may overflow, so compare it only for equality.</summary>
    public int ChangeCount => SQLitePCL.raw.sqlite3_total_changes(_connection.Handle);

    public static Store InMemory() => new(":memory:");

    /// <summary>Opens the database file, creating or migrating it as needed. Waits if another program locks it.</summary>
    /// <param name="migrates">False keeps the schema for a backend of an earlier version that may be running.</param>
    /// <exception cref="InvalidDataException">The file is unreadable or too new. It is left untouched.</exception>
    public static Store Open(string path, bool migrates = true)
    {
        try
        {
            return LockedFile.Retry(path, () => TryOpen(path, migrates));
        }
        catch (Exception ex) when (ex is SqliteException or IOException or InvalidDataException)
        {
            throw new InvalidDataException($"cannot use the database {path}: {ex.Message}", ex);
        }
    }

    /// <exception cref="IOException">
    /// The file may be locked. On Windows, SQLite opens such a file for reading only, or not at all.
    /// </exception>
    private static Store TryOpen(string path, bool migrates)
    {
        try
        {
            return new(path, migrates);
        }
        catch (SqliteException ex) when (
            ex.SqliteErrorCode is SQLitePCL.raw.SQLITE_READONLY or SQLitePCL.raw.SQLITE_CANTOPEN)
        {
            throw new IOException(ex.Message, ex);
        }
    }

    /// <summary>Whether the disk has refused the work, which may succeed later: it is full, failing or read-only.</summary>
    public static bool IsDiskError(Exception ex) => ex is SqliteException
    {
        SqliteErrorCode: SQLitePCL.raw.SQLITE_FULL or SQLitePCL.raw.SQLITE_IOERR or SQLitePCL.raw.SQLITE_READONLY,
    };

    /// <summary>Runs the work atomically: an exception undoes its changes. Transactions may nest.</summary>
    public T Transaction<T>(Func<T> work)
    {
        Execute("SAVEPOINT work");
        try
        {
            var result = work();
            Execute("RELEASE work");
            return result;
        }
        catch when (IsInTransaction)
        {
            Execute("ROLLBACK TO work");
            Execute("RELEASE work");
            throw;
        }
    }

    public void Transaction(Action work) => Transaction(() =>
    {
        work();
        return true;
    });

    /// <returns>The number of rows changed.</returns>
    public int Execute(string sql, params ReadOnlySpan<object?> arguments) => Prepare(sql, arguments).ExecuteNonQuery();

    public List<T> Query<T>(string sql, Func<SqliteDataReader, T> read, params ReadOnlySpan<object?> arguments)
    {
        using var reader = Prepare(sql, arguments).ExecuteReader();
        List<T> rows = [];
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    }

    /// <summary>The first column of the first row; null if there is no row or the value is NULL.</summary>
    public long? QueryNumber(string sql, params ReadOnlySpan<object?> arguments) =>
        Prepare(sql, arguments).ExecuteScalar() as long?;

    public bool Exists(string sql, params ReadOnlySpan<object?> arguments) =>
        Prepare(sql, arguments).ExecuteScalar() is not null;

    /// <summary>
    /// Copies the write-ahead log into the database file once it has grown enough. This waits for the disk, so call it on
    /// another thread than the one that serves requests, and on a store of its own.
    /// </summary>
    /// <returns>Whether the log has been written to since the last call.</returns>
    public bool Checkpoint()
    {
        try
        {
            var (pages, copiedPages) =
                Query("PRAGMA wal_checkpoint(NOOP)", row => (row.GetInt64(1), row.GetInt64(2))).Single();
            if (pages - copiedPages >= CheckpointPages)
                Execute("PRAGMA wal_checkpoint(PASSIVE)");
            bool isInUse = pages != _lastLogPages;
            _lastLogPages = pages;
            return isInUse;
        }
        catch (Exception ex) when (IsDiskError(ex))
        {
            return false; // the log keeps everything until the disk has room again
        }
    }

    public void Dispose()
    {
        foreach (var command in _commands.Values)
            command.Dispose();
        _connection.Dispose();
    }

    internal void ExecuteScript(string sql)
    {
        using var command = new SqliteCommand(sql, _connection);
        command.ExecuteNonQuery();
    }

    // SQLite rolls the whole transaction back by itself after some errors, such as a full disk.
    private bool IsInTransaction => SQLitePCL.raw.sqlite3_get_autocommit(_connection.Handle) == 0;

    private SqliteCommand Prepare(string sql, ReadOnlySpan<object?> arguments)
    {
        if (!_commands.TryGetValue(sql, out var command))
        {
            _commands[sql] = command = new(sql, _connection);
            for (int i = 1; i <= arguments.Length; i++)
                command.Parameters.Add(new() { ParameterName = $"${i}" });
        }

        for (int i = 0; i < arguments.Length; i++)
            command.Parameters[i].Value = arguments[i] ?? DBNull.Value;
        return command;
    }
}
