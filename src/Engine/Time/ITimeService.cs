namespace Kestrel.Tidewood.Engine.Time;

/// <summary>The clock that every end time refers to.</summary>
public interface ITimeService
{
    /// <summary>Whole seconds since the Unix epoch.</summary>
    int CurrentUtcTimestampInt { get; }

    double CurrentUtcTimestampDouble { get; }

    int ClientSessionLengthInMs { get; }

    DateTime CurrentTimeServer { get; }

    /// <summary>What the player's clock shows.</summary>
    DateTime CurrentTimeLocal { get; }

    /// <summary>
    /// When that was, or will be, by the player's clock. The server's goes another way when the computer's is wrong,
    /// and people go by their own.
    /// </summary>
    DateTime OnPlayersClock(DateTime utc)
    {
        var behind = CurrentTimeLocal - CurrentTimeServer.ToLocalTime();
        return utc.ToLocalTime().AddMinutes(Math.Round(behind.TotalMinutes));
    }
}
