using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>
/// The time of the current turn, the same for everything that happens in it. It is the computer's, until that is put
/// back: then the world's time goes on from where it was, so that nobody waits any longer.
/// </summary>
sealed class Clock
{
    /// <summary>Nobody waits longer than that for anything, so more of a pause needn't count.</summary>
    const long LongestPause = 7 * TimeUnits.Day * 1000L;

    /// <summary>
    /// The year 2036. Clocks that have failed show the last moments that some of them can count, in 2036 and 2038. The
    /// game can't count further than that either, so a world that followed them would be at its end.
    /// </summary>
    public const long EndOfDates = 2_082_758_400_000;

    /// <summary>The year 2001. A clock that has forgotten the date begins in 1970 or 2000.</summary>
    const long StartOfDates = 1_000_000_000_000;

    readonly TimeProvider computer;
    readonly Database database;

    /// <summary>Where the time would go on if the computer's clock were put back now.</summary>
    (long Milliseconds, long Timestamp) steady;

    long savedChanges;

    public Clock(ServerOptions options, Database database)
    {
        computer = options.Time;
        this.database = database;
        var last = database.Read($"SELECT world, computer FROM clock",
            row => (World: row.GetInt64(0), Computer: row.GetInt64(1))).Single();
        if (last.World >= EndOfDates && ComputerMilliseconds > 0)
            last.World = FalseFuture.Leave(database, last.World, ComputerMilliseconds);
        var pause = last.Computer == 0 ? 0 : Math.Clamp(ComputerMilliseconds - last.Computer, 0, LongestPause);
        steady = (last.World + pause, computer.GetTimestamp());
        LastPlayed = (int)(last.World / 1000);
        Advance();
    }

    /// <summary>How far the world had come when it was opened.</summary>
    public int LastPlayed { get; }

    public long Milliseconds { get; private set; }

    /// <summary>Whole UTC seconds.</summary>
    public int Now => (int)(Milliseconds / 1000);

    /// <summary>
    /// The date where the computer stands, for holidays: at home, that is the player's. Null if it has forgotten it.
    /// </summary>
    public DateTimeOffset? Date => ComputerMilliseconds == 0 ? null : computer.GetLocalNow();

    /// <summary>0 if it shows a date that can't be.</summary>
    long ComputerMilliseconds =>
        computer.GetUtcNow().ToUnixTimeMilliseconds() is var shown and > StartOfDates and < EndOfDates ? shown : 0;

    /// <summary>Clients' clocks may be a second ahead.</summary>
    public bool IsOver(int endTime) => endTime <= Now + 1;

    /// <summary>The end of a duration that a client named. Refuses one that is negative or too long.</summary>
    public int EndAfter(int seconds) =>
        seconds >= 0 && seconds < int.MaxValue - Now ? Now + seconds : throw new Refused(StatusCode.InvalidTimeAmount);

    public void Advance()
    {
        Milliseconds = steady.Milliseconds + (long)computer.GetElapsedTime(steady.Timestamp).TotalMilliseconds;
        if (ComputerMilliseconds is var shown && shown <= Milliseconds) return;
        Milliseconds = shown;
        steady = (shown, computer.GetTimestamp());
    }

    /// <summary>Stores the time with what the turns have changed, if anything.</summary>
    public void SaveWithChanges()
    {
        if (database.ChangeCount != savedChanges) Save();
    }

    public void Save()
    {
        database.Change($"UPDATE clock SET world = {Milliseconds}, computer = {ComputerMilliseconds}");
        savedChanges = database.ChangeCount;
    }

    /// <summary>Does overdue work with the clock set back to when it was due.</summary>
    public void RunAt(int time, Action work)
    {
        var present = Milliseconds;
        Milliseconds = Math.Min(present, time * 1000L);
        try
        {
            work();
        }
        finally
        {
            Milliseconds = present;
        }
    }
}
