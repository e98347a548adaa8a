using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>The time of the current turn, the same for everything that happens in it.</summary>
sealed class Clock(ServerOptions options)
{
    public long Milliseconds { get; private set; }

    /// <summary>Whole UTC seconds.</summary>
    public int Now => (int)(Milliseconds / 1000);

    /// <summary>Clients' clocks may be a second ahead.</summary>
    public bool IsOver(int endTime) => endTime <= Now + 1;

    /// <summary>The end of a duration that a client named. Refuses one that is negative or too long.</summary>
    public int EndAfter(int seconds) =>
        seconds >= 0 && seconds < int.MaxValue - Now ? Now + seconds : throw new Refused(StatusCode.InvalidTimeAmount);

    public void Advance() => Milliseconds = options.Time.GetUtcNow().ToUnixTimeMilliseconds();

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
