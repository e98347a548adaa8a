using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>
/// Worlds used to follow a clock that had failed to the last days that the game can count. Nothing could end there any
/// more, so what has been noted and planned there moves to the present.
/// </summary>
static partial class FalseFuture
{
    static readonly (string Table, string Column)[] Times =
    [
        ("schedule", "time"), ("answer", "time"), ("inbox", "time"), ("guild_log", "time"),
        ("guild_invitation", "time"), ("receipt", "time"), ("receipt", "run_start"),
    ];

    /// <summary>Returns the world's time, which follows the present by less than a week: days of the week stay.</summary>
    public static long Leave(Database database, long world, long present)
    {
        var seconds = (world - present) / 1000 / TimeUnits.Week * TimeUnits.Week;
        foreach (var (table, column) in Times)
            Change($"UPDATE {table} SET {column} = {column} - {seconds} WHERE {column} >= {Clock.EndOfDates / 1000}");
        Change($"UPDATE chat_message SET time = time - {seconds * 1000} WHERE time >= {Clock.EndOfDates}");

        foreach (var kind in (OwnerTables[])[OwnerTables.Player, OwnerTables.Guild, OwnerTables.World])
            foreach (var (row, document) in database.Read(
                FormattableStringFactory.Create($"SELECT rowid, document FROM {kind.States}"),
                row => (row.GetInt64(0), row.GetString(1))))
            {
                var moved = Time().Replace(document, time => $"{Parse(time.Value) - seconds}");
                if (moved != document)
                    database.Change(FormattableStringFactory.Create(
                        $"UPDATE {kind.States} SET document = {{0}} WHERE rowid = {{1}}", moved, row));
            }
        return world - seconds * 1000;

        void Change(string statement) => database.Change(FormattableStringFactory.Create(statement));
    }

    static long Parse(string digits) => long.Parse(digits, CultureInfo.InvariantCulture);

    /// <summary>Seconds from 2036 on. No amount is as large.</summary>
    [GeneratedRegex(@"(?<=[:\[,])(20[89]\d{7}|21[0-4]\d{7})(?=[,\]}])")]
    private static partial Regex Time();
}
