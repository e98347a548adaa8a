using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events;

sealed class EventService : GameService, IEventService
{
    readonly Dictionary<int, EventPointsParam> points = [];
    readonly Dictionary<int, EventThresholdParam> thresholds = [];

    /// <summary>By start time.</summary>
    List<EventParam> events = [];

    EventTimerHandler Timers => field ??= new(Get<ITimeService>(), Get<ITimerService>(), this, Events, RefreshAsync);
    INetworkService Network => Get<INetworkService>();
    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    public async Task RefreshAsync()
    {
        var state = await Network.SendNetworkMessageAsync(new EventStateRequest());
        SetEventStateInformation(state.Event, state.Points, state.Threshold, state.UpdateTime);
        Get<IBuildingService>().SetEventBuildingData(state.EventBuilding);
    }

    public void SetEventStateInformation(
        IReadOnlyList<EventParam> events, IReadOnlyList<EventPointsParam> points,
        IReadOnlyList<EventThresholdParam> thresholds, int nextUpdateTimestamp)
    {
        Store(events);
        this.points.Clear();
        foreach (var each in points) SetUpdatedEventPointsInformation(each);
        SetEventThresholdParams(thresholds);
        Timers.UpdateEventUpdateTimer();
        Timers.UpdateEventStateUpdateTimer(nextUpdateTimestamp);
    }

    public void SetUpdatedEventInformation(EventParam updated)
    {
        Store([.. events.Where(run => run.EventId != updated.EventId), updated]);
        Timers.UpdateEventUpdateTimer();
    }

    public void SetUpdatedEventPointsInformation(EventPointsParam? updated)
    {
        if (updated is not null) points[updated.EventId] = updated;
    }

    public async Task<EventRankingInfoResponse> RequestEventDetailsAsync(int serverEventId)
    {
        var answer = await Network.SendNetworkMessageAsync(new EventRankingInfoRequest { EventId = serverEventId });
        SetUpdatedEventPointsInformation(answer.Points);
        return answer;
    }

    public async Task MarkEventAsSeenAsync(int serverEventId)
    {
        if (!TryGetEventParamByServerId(serverEventId, out var run))
        {
            Log.Error<EventService>(
                $"Tried to mark event with serverId {serverEventId} as seen, but event is not known");
            return;
        }
        if (run.HasBeenSeen) return;
        await Network.SendNetworkMessageAsync(new SetEventAsSeenRequest { EventId = serverEventId }, isShared: true);
        run.HasBeenSeen = true;
        // A new state may have replaced the record meanwhile.
        if (TryGetEventParamByServerId(serverEventId, out var current)) current.HasBeenSeen = true;
        Events.SendEvent(new EventSeenEvent(current ?? run));
    }

    public bool IsEventParamActive(EventParam run) => run.StartTime <= Now && Now < run.EndTime;

    public IReadOnlyList<EventParam> GetAllEvents() => events;

    public bool TryGetActiveEventByBalancingId(Id<EventType> id, [NotNullWhen(true)] out EventParam? running)
    {
        // A plain loop: systems ask in every frame.
        foreach (var run in events)
            if (run.BalancingId == id.Value && IsEventParamActive(running = run)) return true;
        running = null;
        return false;
    }

    public bool TryGetActiveEventsByEventType(EventKind kind, out IReadOnlyList<EventParam> running) =>
        (running = events.FindAll(run => Design.EventOf(run)?.Kind == kind && IsEventParamActive(run))).Count > 0;

    public bool TryGetNextScheduledEvent(EventKind kind, [NotNullWhen(true)] out EventParam? next) =>
        (next = events.Find(run => Design.EventOf(run)?.Kind == kind && Now < run.EndTime)) is not null;

    public bool TryGetEventParamByServerId(int serverEventId, [NotNullWhen(true)] out EventParam? run) =>
        (run = events.Find(each => each.EventId == serverEventId)) is not null;

    public bool TryGetEventPointsByServerId(int serverEventId, [NotNullWhen(true)] out EventPointsParam? points) =>
        this.points.TryGetValue(serverEventId, out points);

    public bool TryGetEventThresholdByServerId(
        int serverEventId, [NotNullWhen(true)] out EventThresholdParam? threshold) =>
        thresholds.TryGetValue(serverEventId, out threshold);

    public bool TryGetActiveEventWithMatchingThresholdsByBalancingId(
        Id<ThresholdEventType> id, [NotNullWhen(true)] out EventParam? running) =>
        (running = events.Find(run => Design.EventOf(run)?.ThresholdEventId == id && IsEventParamActive(run)))
        is not null;

    public async Task<int> GetThresholdEventLevelBracketsAsync(int serverEventId)
    {
        if (Bracket() is { } known) return known;
        var answer = await Network.SendNetworkMessageAsync(new EventThresholdInfoRequest(), isShared: true);
        SetEventThresholdParams(answer.Threshold);
        if (Bracket() is { } assigned) return assigned;
        Log.Error<EventService>($"Level bracket for server event id {serverEventId} not set in event threshold params");
        return 1;

        int? Bracket() => thresholds.GetValueOrDefault(serverEventId)?.LevelBracketId is > 0 and var id ? id : null;
    }

    public Task DeliverEventThresholdPointsAsync(int serverEventId, int pointsToDeliver) =>
        DeliverCustomEventThresholdPointsAsync(serverEventId, pointsToDeliver, dropsPellets: true);

    public Task DeliverEventThresholdPointsAsync(int serverEventId) =>
        DeliverCustomEventThresholdPointsAsync(serverEventId, 0, dropsPellets: false);

    public void SetUpdatedEventThreshold(EventThresholdParam updated)
    {
        var before = thresholds.GetValueOrDefault(updated.EventId)?.Threshold ?? 0;
        thresholds[updated.EventId] = updated;
        if (before != updated.Threshold) Events.SendEvent(new EventThresholdUpdatedEvent());
    }

    void Store(IEnumerable<EventParam> all) => events = [.. all.OrderBy(run => run.StartTime)];

    void SetEventThresholdParams(IReadOnlyList<EventThresholdParam> all)
    {
        foreach (var unknown in thresholds.Keys.Except(all.Select(each => each.EventId)).ToList())
            thresholds.Remove(unknown);
        foreach (var each in all) SetUpdatedEventThreshold(each);
    }

    async Task DeliverCustomEventThresholdPointsAsync(int serverEventId, int amount, bool dropsPellets)
    {
        if (WhyNotDeliver(serverEventId) is { } reason)
        {
            Log.Warning<EventService>(reason);
            return;
        }
        var request = new DeliverEventThresholdPointsRequest { EventId = serverEventId, PointsToDeliver = amount };
        var pointer = Get<IInputService>().PointerPosition;
        if (await Get<IPlayerRequests>().AskAsync(request, pointer, dropsPellets) is { } answer)
            SetUpdatedEventThreshold(answer.Threshold);
    }

    string? WhyNotDeliver(int serverEventId)
    {
        const string Ignoring = "ignoring threshold point delivery";
        if (!TryGetEventParamByServerId(serverEventId, out var run) || !IsEventParamActive(run))
            return $"No event with serverId {serverEventId} active, {Ignoring}.";
        if (Design.EventOf(run) is not { } type)
            return $"Found no event with id {run.BalancingId} in balancing, {Ignoring}.";
        if (type.ThresholdEventId is not { } id)
            return $"Event {type.Name} (balancingId {type.Id.Value}) has no threshold event id defined, {Ignoring}.";
        if (Design.ThresholdEvents.Find(id) is not { PointsType: var item })
            return $"Found no threshold event with id {id.Value} for event {type.Name} in balancing, {Ignoring}.";
        return Get<IPlayerInventoryService>().GetAmount(item) < 1
            ? $"No items of inventoryGroup {item.Group.Value} id {item.Id} in inventory, {Ignoring}"
            : null;
    }
}
