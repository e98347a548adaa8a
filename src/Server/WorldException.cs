/*
 * Sorts failures of the file system and of SQLite into a few problems with a text for the player.
 * Of() tests for a full disk before its wider match on lost access, because that match would take
 * a full disk's IOException too. A WorldException passes through unchanged, so wrapping twice does
 * no harm.
 */
using Kestrel.Tidewood.Protocol;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Kestrel.Tidewood.Server;

/// <summary>A world can't be opened or saved.</summary>
public sealed class WorldException(WorldProblem problem, Exception? cause = null)
    : IOException(Explain(problem), cause)
{
    /// <summary>
    /// Linux error numbers, which .NET hands on as the HResult of an IOException. Windows reports a
    /// full disk as 0x80070070 instead.
    /// </summary>
    const int NoSpaceLeft = 28, QuotaExceeded = 122;

    /// <summary>Of errors that don't come from the file system, such as a port that is in use.</summary>
    const int OtherError = unchecked((int)0x80131620);

    public WorldProblem Problem => problem;

    /// <summary>Null if something else has gone wrong.</summary>
    internal static WorldException? Of(Exception exception) => exception switch
    {
        WorldException known => known,
        SqliteException { SqliteErrorCode: raw.SQLITE_FULL }
            or IOException { HResult: NoSpaceLeft or QuotaExceeded or unchecked((int)0x80070070) } =>
            new(WorldProblem.NoRoom, exception),
        UnauthorizedAccessException or IOException { HResult: not OtherError } or SqliteException
        {
            // SqliteErrorCode is the primary code, so the extended variants of these errors match
            // as well.
            SqliteErrorCode: raw.SQLITE_CANTOPEN or raw.SQLITE_READONLY or raw.SQLITE_PERM or raw.SQLITE_IOERR,
        } => new(WorldProblem.NoAccess, exception),
        _ => null,
    };

    /// <summary>
    /// NoAccess has no arm of its own and gets the last text.
    /// </summary>
    static string Explain(WorldProblem problem) => problem switch
    {
        WorldProblem.Unreadable => "Neither the world nor a copy of it can be read. "
            + "To begin a new one, move their folder away.",
        WorldProblem.Newer => "This world was last played with a newer version of the game.",
        WorldProblem.InUse => "This world is open already, in another window or server.",
        WorldProblem.NoRoom => "There is no room left where the world is kept.",
        _ => "The folder of the world can't be read or written.",
    };
}
