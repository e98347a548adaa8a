/*
 * Keeps the player's bonuses in step with the running events. An event that starts or ends, a new
 * player level and a reset of the buffs all lead to the same full pass. It works out which bonuses
 * should apply now, ends the grants that no longer belong, adds those that are missing and then
 * tells the views. Because it compares the present state with the grants held, and not with what
 * set it off, it can be run at any time and repeated without granting a bonus twice.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Buffs;

public sealed record BuffEventBuffsUpdatedEvent : IGameEvent;

/// <summary>Gives the player the bonuses of running events, which no game state lists.</summary>
public interface IBuffEventService
{
    /// <summary>The running events with bonuses whose requirements the player meets.</summary>
    IEnumerable<(EventParam Run, BuffEventType Bonuses)> FillListWithActiveBuffEvents();

    void UpdateBuffsForActiveEvents();
}

sealed class BuffEventService : GameService, IBuffEventService
{
    /// <summary>One grant for each bonus, however many events list it. They outlast a reset of the buffs.</summary>
    readonly Dictionary<Id<BuffType>, IDisposable> added = [];

    /// <summary>
    /// The checks run while the result is gone through, not when the method is called, so a result
    /// that is kept and read later reflects the later moment.
    /// </summary>
    public IEnumerable<(EventParam Run, BuffEventType Bonuses)> FillListWithActiveBuffEvents() =>
        from run in Get<IEventService>().GetAllEvents()
        where Get<IEventService>().IsEventParamActive(run)
        let type = Design.EventOf(run)
        let bonuses = Design.BuffEvents.Find(type?.RelatedBuffEvent)
        where bonuses is not null && type.Requirements.AreMet(Get<IPlayerFacts>())
        select (run, bonuses);

    public void UpdateBuffsForActiveEvents()
    {
        // If two running events list the same bonus, the set holds it once, and it is lost when
        // the last of them ends.
        var wanted = FillListWithActiveBuffEvents().SelectMany(active => active.Bonuses.BuffList).ToHashSet();
        // A Dictionary may lose entries while it is gone through, but not gain them, so new grants
        // are added in a second loop that goes through the set instead.
        foreach (var (buff, grant) in added)
            if (!wanted.Contains(buff) && added.Remove(buff)) grant.Dispose();
        foreach (var buff in wanted.Where(buff => !added.ContainsKey(buff)))
            added[buff] = Get<IBuffService>().Grant([buff]);
        Events.SendEvent(new BuffEventBuffsUpdatedEvent());
    }

    protected override void Initialize()
    {
        Events.AddListener<EventStartedEvent>(_ => UpdateBuffsForActiveEvents());
        Events.AddListener<EventEndedEvent>(_ => UpdateBuffsForActiveEvents());
        Events.AddListener<PlayerLevelChangedEvent>(_ => UpdateBuffsForActiveEvents());
        Events.AddListener<BuffsResetEvent>(_ => UpdateBuffsForActiveEvents());
    }
}
