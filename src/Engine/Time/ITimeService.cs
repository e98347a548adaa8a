namespace Kestrel.Tidewood.Engine.Time;

/// <summary>The clock that every end time refers to.</summary>
public interface ITimeService
{
    /// <summary>Whole seconds since the Unix epoch.</summary>
    int CurrentUtcTimestampInt { get; }

    double CurrentUtcTimestampDouble { get; }

    int ClientSessionLengthInMs { get; }

    DateTime CurrentTimeServer { get; }

    DateTime CurrentTimeLocal { get; }
}
