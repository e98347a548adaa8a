using System.Globalization;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Kestrel.Tidewood.Server.Disk;

/// <summary>
/// The world's file. Statements are interpolated texts whose values travel as parameters. Changes gather in steps,
/// which are kept or undone one by one and reach the disk together.
/// </summary>
sealed class Database(WorldFile file) : IDisposable
{
    readonly SqliteConnection connection = file.Open();
    readonly Dictionary<string, SqliteCommand> prepared = [];

    /// <summary>The nested steps that are running, and how many of the outer ones have a savepoint.</summary>
    int steps, savepoints;

    bool hasUncommittedChanges;

    /// <summary>Rises with every statement that writes.</summary>
    public long ChangeCount { get; private set; }

    /// <summary>Hears the table and the id of each owner whose documents or items are written or deleted.</summary>
    public Action<string, long>? OwnerChanged { get; set; }

    /// <summary>Why the last change couldn't be saved. Any thread may ask.</summary>
    public WorldException? Problem { get; private set; }

    /// <summary>Asked of the database itself, which rolls a transaction back when its disk is full.</summary>
    bool IsInTransaction => raw.sqlite3_get_autocommit(connection.Handle) == 0;

    public void Change(FormattableString statement)
    {
        if (hasUncommittedChanges)
            RequireTransaction();
        else
            Run("BEGIN");
        hasUncommittedChanges = true;
        // Savepoints are set at the first write, so that queries cost none.
        for (; savepoints < steps; savepoints++)
            Run("SAVEPOINT step");
        ChangeCount++;
        Run(Fill(statement));
    }

    public List<T> Read<T>(FormattableString query, Func<SqliteDataReader, T> row)
    {
        using var reader = Fill(query).ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(row(reader));
        return rows;
    }

    public void BeginStep() => steps++;

    public void KeepStep()
    {
        if (savepoints == steps && IsInTransaction)
            Run("RELEASE step");
        savepoints = Math.Min(savepoints, --steps);
    }

    public void UndoStep()
    {
        try
        {
            if (savepoints == steps && IsInTransaction)
                Run("ROLLBACK TO step");
            KeepStep();
        }
        catch (SqliteException)
        {
            // Half a step must never be committed. Without its transaction, the commit fails.
            savepoints = Math.Min(savepoints, --steps);
            if (IsInTransaction)
                Run("ROLLBACK");
        }
    }

    /// <summary>Returns when all kept steps are on the disk.</summary>
    public void Commit()
    {
        if (!hasUncommittedChanges)
            return;
        RequireTransaction();
        Run("COMMIT");
        hasUncommittedChanges = false;
    }

    /// <summary>Forgets every step since the last commit.</summary>
    public void Rollback()
    {
        if (IsInTransaction)
            Run("ROLLBACK");
        hasUncommittedChanges = false;
    }

    /// <summary>Finds out whether changes can be saved again.</summary>
    public void CheckProblem()
    {
        try
        {
            file.ProveRoom();
            Problem = null;
        }
        catch (Exception cause) when (WorldException.Of(cause) is { } reason)
        {
            Problem = reason;
        }
    }

    /// <summary>Call between transactions.</summary>
    public void Copy() => file.Copy(connection);

    public void Dispose()
    {
        foreach (var command in prepared.Values)
            command.Dispose();
        file.Close(connection);
    }

    void RequireTransaction()
    {
        if (!IsInTransaction)
            throw new IOException("The database has rolled back unsaved changes. Its disk may be full.");
    }

    void Run(string statement) => Run(Prepare(statement, 0));

    void Run(SqliteCommand command)
    {
        try
        {
            command.ExecuteNonQuery();
        }
        catch (SqliteException cause) when (WorldException.Of(cause) is { } reason)
        {
            Problem = reason;
            throw;
        }
    }

    SqliteCommand Fill(FormattableString statement)
    {
        var command = Prepare(statement.Format, statement.ArgumentCount);
        for (var i = 0; i < statement.ArgumentCount; i++)
            command.Parameters[i].Value = statement.GetArgument(i) ?? DBNull.Value;
        return command;
    }

    SqliteCommand Prepare(string format, int arguments)
    {
        if (prepared.TryGetValue(format, out var command))
            return command;
        command = connection.CreateCommand();
        var names = Enumerable.Range(0, arguments).Select(i => $"$p{i}").ToArray();
        command.CommandText = string.Format(CultureInfo.InvariantCulture, format, names);
        foreach (var name in names)
            command.Parameters.Add(new() { ParameterName = name });
        return prepared[format] = command;
    }
}
