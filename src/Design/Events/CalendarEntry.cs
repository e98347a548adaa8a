namespace Kestrel.Tidewood.Design.Events;

/// <summary>When an event runs within the four weeks that repeat without end.</summary>
public sealed record CalendarEntry : IRecord<CalendarEntry>
{
    public const int CycleDays = 28;

    /// <summary>Ids stay below this: they are the last digits of the id of each run.</summary>
    public const int IdLimit = 1000;

    public Id<CalendarEntry> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<EventType> Event { get; init; }

    /// <summary>The first day, from 1 to 28. Days change at midnight UTC.</summary>
    public int Day { get; init; } = 1;

    /// <summary>It may last into the next cycle.</summary>
    public int Days { get; init; } = 1;

    /// <summary>For events that take turns: it runs in one of so many cycles.</summary>
    public int EveryCycles { get; init; } = 1;

    /// <summary>In which of these, from 1.</summary>
    public int Turn { get; init; } = 1;

    /// <param name="cycle">A world's first is 1.</param>
    public bool RunsInCycle(int cycle) => (cycle - Turn) % EveryCycles == 0;

    public bool Covers(int day) => (day - Day + CycleDays) % CycleDays < Days;
}
