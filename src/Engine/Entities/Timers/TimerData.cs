namespace Kestrel.Tidewood.Engine.Entities.Timers;

/// <summary>
/// A timer on server time. To start it again, set this and remove the <see cref="TimerFinishedTag"/>.
/// </summary>
/// <param name="EndTimestamp">Seconds since the Unix epoch.</param>
public record struct TimerData(double DurationInSeconds, double EndTimestamp);

/// <summary>Seconds, 0 once the timer has ended.</summary>
public record struct TimerRemainingTime(double Value);

public record struct TimerFinishedTag;
