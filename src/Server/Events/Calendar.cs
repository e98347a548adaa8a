using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using static Kestrel.Tidewood.Design.Events.CalendarEntry;

namespace Kestrel.Tidewood.Server.Events;

/// <summary>One run of an event, from its start until just before its end.</summary>
sealed record EventRun(int Id, Id<EventType> Event, int Start, int End, bool IsDisabled = false)
{
    public bool IsActiveAt(int time) => !IsDisabled && Start <= time && time < End;

    public EventParam ToParam(int now) => new()
    {
        EventId = Id,
        BalancingId = Event.Value,
        StartTime = Start,
        EndTime = End,
        RemainingTime = Math.Max(0, End - now),
        Disabled = IsDisabled,
    };
}

sealed class CalendarState : IWorldState
{
    public static string Domain => "calendar";

    /// <summary>The midnight at which the first cycle began: that before the world first had a calendar.</summary>
    public int Origin { get; set; }

    /// <summary>Runs that developers have created or moved. They replace planned ones of the same id.</summary>
    public List<EventRun> Changed { get; init; } = [];

    public int CreatedCount { get; set; }
}

/// <summary>
/// Which events run when. Runs are computed from the time, so the calendar is right however long the server was off.
/// </summary>
sealed class Calendar(DesignData design, Clock clock, World world, ServerOptions options) : Feature
{
    const int CycleSeconds = CycleDays * TimeUnits.Day;
    const int FirstCreatedId = 100_000_000, MaxChangedRuns = 200;

    (int Time, IReadOnlyList<EventRun> Runs)? running;

    public override IEnumerable<SetUpStep<World>> WorldSetUp =>
        [new("calendar", _ => State.Origin = clock.Now - clock.Now % TimeUnits.Day)];

    /// <summary>By start time.</summary>
    public IReadOnlyList<EventRun> Running => running?.Time == clock.Now
        ? running.Value.Runs
        : (running = (clock.Now, Between(clock.Now, clock.Now + 1))).Value.Runs;

    CalendarState State => world.Get<CalendarState>();

    public EventRun? RunOf(Id<EventType> type) => Running.FirstOrDefault(run => run.Event == type);

    /// <summary>Refuses an id that doesn't name a running event.</summary>
    public EventRun RequireRunning(int id) => Running.FirstOrDefault(run => run.Id == id)
        ?? throw new Refused(Find(id) is null ? StatusCode.InvalidEventId : StatusCode.EventIsNotRunning);

    /// <summary>All that run at any time of that span, by start time.</summary>
    public IReadOnlyList<EventRun> Between(int from, int until)
    {
        var changed = State.Changed;
        // Runs of the cycle before may last into the span.
        var (first, last) = (CycleAt(from) - 1, CycleAt(until));
        return
        [
            .. Enumerable.Range(first, last - first + 1)
                .SelectMany(cycle => design.Calendar.Select(entry => Planned(entry, cycle))).OfType<EventRun>()
                .Where(planned => !changed.Exists(run => run.Id == planned.Id))
                .Concat(changed.Where(run => design.Events.Find(run.Event) is not null))
                .Where(run => !run.IsDisabled && run.Start < until && run.End > from)
                .OrderBy(run => run.Start).ThenBy(run => run.Id),
        ];
    }

    /// <summary>Past, running or coming.</summary>
    public EventRun? Find(int id) => State.Changed.Find(run => run.Id == id)
        ?? (design.Calendar.Find(new(id % IdLimit)) is { } entry ? Planned(entry, id / IdLimit) : null);

    [Command(CommandCode.CreateEventCheat)]
    CreateEventCheatResponse Create(Player player, CreateEventCheatRequest request)
    {
        var type = design.Events.Find(new(request.BalancingId)) ?? throw new Refused(StatusCode.InvalidEventId);
        var start = request.StartTime > 0 ? request.StartTime : clock.Now;
        var id = FirstCreatedId + ++State.CreatedCount * IdLimit; // Ends in zeros, as no planned id does.
        return new() { Event = Store(new(id, type.Id, start, EndOf(start, request.Duration), request.Disabled)) };
    }

    [Command(CommandCode.UpdateEventCheat)]
    UpdateEventCheatResponse Move(Player player, UpdateEventCheatRequest request)
    {
        var run = Find(request.EventId) ?? throw new Refused(StatusCode.InvalidEventId);
        var start = request.StartTime > 0 ? request.StartTime : run.Start;
        var end = EndOf(Math.Max(start, clock.Now), request.Duration);
        var moved = run with { Start = start, End = end, IsDisabled = request.Disabled };
        player.Report(new EventMoved(moved));
        return new() { Event = Store(moved) };
    }

    static int EndOf(int start, int duration) => duration >= 0 && duration < int.MaxValue - start
        ? start + duration
        : throw new Refused(StatusCode.InvalidTimeAmount);

    EventParam Store(EventRun run)
    {
        State.Changed.RemoveAll(old => old.Id == run.Id || old.End < clock.Now - 2 * CycleSeconds);
        if (State.Changed.Count >= MaxChangedRuns)
            throw new Refused(StatusCode.InvalidData);
        State.Changed.Add(run);
        running = null;
        return run.ToParam(clock.Now);
    }

    /// <summary>The first is 1.</summary>
    int CycleAt(int time) => (int)Math.Floor((time - State.Origin) / (double)CycleSeconds) + 1;

    EventRun? Planned(CalendarEntry entry, int cycle)
    {
        var start = State.Origin + (cycle - 1L) * CycleSeconds + (entry.Day - 1) * TimeUnits.Day;
        var end = start + entry.Days * TimeUnits.Day;
        return options.FollowsCalendar && cycle >= 0 && entry.RunsInCycle(cycle) && end <= int.MaxValue
            && HasUse(design.Events[entry.Event])
            ? new(cycle * IdLimit + entry.Id.Value, entry.Event, (int)start, (int)end)
            : null;
    }

    /// <summary>Some events lead to the store, and not every server takes money.</summary>
    bool HasUse(EventType type) =>
        options.TakesTestReceipts || type.Kind is not (EventKind.PiggyBankEvent or EventKind.ChainOfferEvent);
}
