using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;

namespace Kestrel.Tidewood.Server.Events;

/// <summary>Takes each player through the events of the <see cref="Calendar"/>.</summary>
sealed class EventFeature(
    DesignData design, Clock clock, Calendar calendar, RequirementChecker requirements, Features features) : Feature
{
    const int AskAgain = 6 * 3600;

    /// <summary>Far enough that every event's next run is announced.</summary>
    const int LookAhead = CalendarEntry.CycleDays * TimeUnits.Day;

    /// <summary>Before the features whose content depends on events.</summary>
    public override HookOrder Order => HookOrder.Island;

    public override IEnumerable<SetUpStep<Player>> PlayerSetUp =>
        design.Start.TakesPartInEvents ? [new("events seen", MarkAllSeen)] : [];

    /// <summary>Whether content of that event is available. Content without an event always is.</summary>
    public bool IsRunning(Id<EventType>? type) => type is not { } bound || calendar.RunOf(bound) is not null;

    /// <summary>The running events whose requirements the player meets, by start time.</summary>
    public IEnumerable<EventRun> OpenTo(Player player) =>
        calendar.Running.Where(run => requirements.Meets(player, design.Events[run.Event].Requirements));

    /// <summary>The player's share in a running event. Refuses any other id.</summary>
    public Participation PartIn(Player player, int runId)
    {
        calendar.RequireRunning(runId);
        return Parts(player).Find(part => part.RunId == runId)!;
    }

    /// <summary>One for each running event.</summary>
    public List<Participation> Parts(Player player)
    {
        CatchUp(player); // A developer command may have changed the calendar within this second.
        return player.Get<EventState>().Running;
    }

    public override void CatchUp(Player player)
    {
        var state = player.Get<EventState>();
        foreach (var ended in state.Running.FindAll(part => !calendar.Running.Any(run => run.Id == part.RunId)))
        {
            ended.EndTime = Math.Min(calendar.Find(ended.RunId)?.End ?? ended.EndTime, clock.Now);
            state.Running.Remove(ended);
            state.Ended.RemoveAll(earlier => earlier.Event == ended.Event);
            state.Ended.Add(ended);
            player.Report(new EventEnded(ended.RunId, ended.Event));
        }
        foreach (var run in calendar.Running.Where(run => !state.Running.Exists(part => part.RunId == run.Id)))
        {
            state.Running.Add(new() { RunId = run.Id, Event = run.Event, EndTime = run.End });
            player.Report(new EventBegan(run));
        }
    }

    /// <summary>A bonus that several events list counts once.</summary>
    public override IEnumerable<Id<BuffType>> TimedBuffs(Player player) =>
        OpenTo(player).Select(run => design.BuffEvents.Find(design.Events[run.Event].RelatedBuffEvent))
            .SelectMany(bonuses => bonuses?.BuffList ?? []).Distinct();

    [Command(CommandCode.EventState)]
    EventStateResponse List(Player player, EventStateRequest request)
    {
        var parts = Parts(player);
        var runs = calendar.Between(clock.Now, clock.Now + LookAhead).Select(run => run.ToParam(clock.Now)).ToList();
        foreach (var run in runs)
            run.HasBeenSeen = parts.Exists(part => part.RunId == run.EventId && part.IsSeen);
        return new()
        {
            // A second after each start and end, so that the client learns what that has changed.
            UpdateTime = runs.Select(run => run.StartTime > clock.Now ? run.StartTime : run.EndTime)
                .Append(clock.Now + AskAgain).Min() + 1,
            Event = { runs },
            Points = { features.Get<IEventPoints>().PointsOf(player) },
            Threshold =
            {
                parts.Where(part => design.Events[part.Event].ThresholdEventId is not null)
                    .Select(part => part.ToThresholdParam()),
            },
            EventBuilding = { features.Get<IEventBuildings>().EventBuildingsOf(player) },
        };
    }

    [Command(CommandCode.SetEventAsSeen)]
    SetEventAsSeenResponse MarkSeen(Player player, SetEventAsSeenRequest request)
    {
        // An intro that is closed by its event's end still sends this.
        if (calendar.Find(request.EventId) is null)
            throw new Refused(StatusCode.InvalidEventId);
        Parts(player).Find(part => part.RunId == request.EventId)?.IsSeen = true;
        return new();
    }

    [Command(CommandCode.MarkSurveyAsCompleted)]
    MarkSurveyAsCompletedResponse CompleteSurvey(Player player, MarkSurveyAsCompletedRequest request)
    {
        var part = PartIn(player, request.EventId);
        if (part.Event.Value != request.BalancingId || design.Events[part.Event].Kind != EventKind.TakeSurvey)
            throw new Refused(StatusCode.InvalidEventId);
        if (!part.IsSurveyTaken)
            player.Report(new SurveyTaken(part.Event));
        part.IsSurveyTaken = true;
        return new();
    }

    void MarkAllSeen(Player player)
    {
        foreach (var run in OpenTo(player))
            PartIn(player, run.Id).IsSeen = true;
    }
}

interface IEventBuildings
{
    /// <summary>The player's buildings that belong to an event, whether it runs or not.</summary>
    IEnumerable<BuildingParam> EventBuildingsOf(Player player);
}

interface IEventPoints
{
    /// <summary>In each running tournament: the player's own, or those of their guild.</summary>
    IEnumerable<EventPointsParam> PointsOf(Player player);
}
