using System.Globalization;
using Microsoft.Data.Sqlite;
using Velkor.Backend.Core;
using Velkor.Backend.Economy;
using Velkor.Backend.Queries;
using Velkor.Backend.Requests;

namespace Velkor.Backend.Storage;

/// <summary>One connection to the state, with its prepared statements. Used by one thread at a time.</summary>
internal sealed class Store : IDisposable
{
    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> commands = [];
    readonly List<LiveEvent> told = [];
    readonly Stack<int> steps = new();

    public Store(string path, bool readOnly)
    {
        connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        connection.Open();
        // FULL: what has been committed has also reached the disk, so an answered change survives a power cut.
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = FULL");
        Run("PRAGMA foreign_keys = ON");
        if (readOnly) Run("PRAGMA query_only = ON");
        connection.CreateFunction("finds", static (string search, string? text) => text is not null && new SearchWords(search).AreIn(text), isDeterministic: true);
        // the database's own order has all accents after z
        connection.CreateCollation("alphabet", static (one, other) => CultureInfo.InvariantCulture.CompareInfo.Compare(one, other, CompareOptions.IgnoreCase));
    }

    /// <summary>Takes the live events of what has been committed.</summary>
    public Action<LiveEvent>? Listener { get; set; }

    /// <summary>Takes what people do, while the change is going on.</summary>
    public Action<Store, Deed>? Heard { get; set; }

    /// <summary>Keeps what is left for later. Only the store that writes has one.</summary>
    public Agenda? Agenda { get; set; }

    /// <summary>Leaves work to be done at a later time, as part of the running change. The kind is named in <see cref="IFeature.AddDueWork"/>.</summary>
    public void Later(string kind, DateTimeOffset at, string subject = "") => Agenda!.Add(this, kind, at, subject);

    /// <summary>
    /// Tells somebody a piece of news, or everybody when nobody is named: after the commit and before the answer, and not at all when the
    /// change is undone.
    /// </summary>
    /// <param name="knower">The device that is not told, since it was done there.</param>
    public void Tell(string? profile, object news, string? knower = null) => told.Add(new LiveEvent(profile, Wire.Write(news), knower));

    public void Begin() => Run("BEGIN IMMEDIATE");

    public void Commit()
    {
        Run("COMMIT");
        foreach (var news in told) Listener?.Invoke(news);
        told.Clear();
    }

    public void RollBack()
    {
        told.Clear();
        steps.Clear();
        try
        {
            Run("ROLLBACK");
        }
        catch (SqliteException)
        {
            // A full disk or a read error may already have ended the transaction. What was thrown first says more.
        }
    }

    /// <summary>
    /// A full disk can end a transaction in its middle. Whatever were done after that would be kept by itself, though all of it is said to
    /// have failed.
    /// </summary>
    public void CheckIsOpen()
    {
        if (SQLitePCL.raw.sqlite3_get_autocommit(connection.Handle) != 0) throw new IOException("The transaction has ended early, as on a full disk.");
    }

    /// <summary>Begins a part of the transaction that can be undone alone. Each is ended once, undone or not.</summary>
    public void BeginStep()
    {
        Run("SAVEPOINT step");
        steps.Push(told.Count);
    }

    public void UndoStep()
    {
        CheckIsOpen();
        Run("ROLLBACK TO step");
        told.RemoveRange(steps.Peek(), told.Count - steps.Peek());
    }

    public void EndStep()
    {
        Run("RELEASE step");
        steps.Pop();
    }

    /// <summary>
    /// Runs a statement whose values are ?1, ?2 and so on, and gives the number of changed rows. A time is kept as milliseconds since 1970,
    /// and read back with <see cref="Row.Time"/>.
    /// </summary>
    public int Run(string sql, params ReadOnlySpan<object?> values) => Prepare(sql, values).ExecuteNonQuery();

    /// <summary>Runs several statements without values, as migrations are written.</summary>
    public void RunScript(string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    /// <summary>The first row, or the default when there is none.</summary>
    public T? First<T>(string sql, Func<Row, T> read, params ReadOnlySpan<object?> values)
    {
        using var reader = Prepare(sql, values).ExecuteReader();
        return reader.Read() ? read(new Row(reader)) : default;
    }

    public List<T> All<T>(string sql, Func<Row, T> read, params ReadOnlySpan<object?> values)
    {
        using var reader = Prepare(sql, values).ExecuteReader();
        var rows = new List<T>();
        while (reader.Read()) rows.Add(read(new Row(reader)));
        return rows;
    }

    public bool Any(string sql, params ReadOnlySpan<object?> values) => First(sql, static _ => true, values);

    public void Dispose()
    {
        foreach (var command in commands.Values) command.Dispose();
        connection.Dispose();
    }

    SqliteCommand Prepare(string sql, ReadOnlySpan<object?> values)
    {
        if (!commands.TryGetValue(sql, out var command))
        {
            command = connection.CreateCommand();
            command.CommandText = sql;
            for (var index = 1; index <= values.Length; index++) command.Parameters.Add(new SqliteParameter { ParameterName = "?" + index });
            commands.Add(sql, command);
        }
        for (var index = 0; index < values.Length; index++) command.Parameters[index].Value = Kept(values[index]);
        return command;
    }

    static object Kept(object? value) => value switch
    {
        null => DBNull.Value,
        DateTimeOffset time => time.ToUnixTimeMilliseconds(),
        _ => value,
    };
}

/// <summary>The row that a statement stands on. Valid only inside the function it is handed to.</summary>
internal readonly struct Row(SqliteDataReader reader)
{
    public string Text(int column) => reader.GetString(column);

    public string? TextOrNone(int column) => reader.IsDBNull(column) ? null : reader.GetString(column);

    public long Number(int column) => reader.GetInt64(column);

    public long? NumberOrNone(int column) => reader.IsDBNull(column) ? null : Number(column);

    public double Real(int column) => reader.GetDouble(column);

    public bool Flag(int column) => reader.GetInt64(column) != 0;

    public bool? FlagOrNone(int column) => reader.IsDBNull(column) ? null : Flag(column);

    public byte[] Bytes(int column) => reader.GetFieldValue<byte[]>(column);

    public DateTimeOffset? TimeOrNone(int column) => reader.IsDBNull(column) ? null : Time(column);

    public DateTimeOffset Time(int column) => DateTimeOffset.FromUnixTimeMilliseconds(reader.GetInt64(column));
}
