/*
 * Fills the points of a player's spawn zones with collectibles and hands out what is collected.
 * SystemOf finds the player's system for the present event run or begins a new one; Refresh
 * catches up on respawns and starts zones; ToParam describes the result to the client. Commands
 * that act on a system go through Require first, which refuses when its event isn't running or
 * requirements aren't met. What lies there is in SpawnState, but the next respawn is in a player
 * timer, so the two have to be kept in step.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Profile;

namespace Kestrel.Tidewood.Server.SpawnPoints;

/// <summary>Collectibles that appear at fixed points. Time is caught up with when the player asks.</summary>
sealed class SpawnSystemFeature(
    DesignData design, Clock clock, Calendar calendar, Cashier cashier, RequirementChecker requirements,
    Features features) : Feature
{
    /// <summary>Before the timers are listed.</summary>
    public override HookOrder Order => HookOrder.Island;

    /// <summary>
    /// Refreshing can set respawn timers, which is why this hook has to come before the timers are
    /// listed.
    /// </summary>
    public override void AddToGameState(Player player, PlayerGameStateResponse state) => state.SpawnSystem.Add(
        from type in design.SpawnSystemDefinitions
        where RunIdOf(type) is not null && IsOpenTo(player, type)
        select Refresh(player, type));

    /// <summary>Answers nothing for a system that isn't running: the client's clock may be ahead or behind.</summary>
    [Command(CommandCode.SpawnSystemInfo)]
    SpawnSystemInfoResponse Describe(Player player, SpawnSystemInfoRequest request)
    {
        // An unknown id is refused, unlike a known system that isn't running or open.
        var type = Find(request.SpawnSystemId);
        return RunIdOf(type) is not null && IsOpenTo(player, type)
            ? new() { SpawnSystem = { Refresh(player, type) } }
            : new();
    }

    [Command(CommandCode.InitSpawnSystem)]
    InitSpawnSystemResponse StartZone(Player player, InitSpawnSystemRequest request)
    {
        var (type, zone) = Require(player, request.SpawnSystemId, request.SpawnZoneId);
        if (!zone.NeedsManualStart || !ShouldBeActive(player, type, zone))
            throw new Refused(StatusCode.InvalidSpawnZoneAction);
        // Does nothing if the zone already runs or its own requirements aren't met; the answer
        // then shows the system without that start.
        Start(player, SystemOf(player, type), zone);
        return new() { SpawnSystem = Refresh(player, type) };
    }

    /// <summary>Only when its quests say so: otherwise stopping and starting would refill it for free.</summary>
    [Command(CommandCode.ClearSpawnSystem)]
    ClearSpawnSystemResponse StopZone(Player player, ClearSpawnSystemRequest request)
    {
        var (type, zone) = Require(player, request.SpawnSystemId, request.SpawnZoneId);
        if (!zone.CanBeStopped || ShouldBeActive(player, type, zone))
            throw new Refused(StatusCode.InvalidSpawnZoneAction);
        var system = SystemOf(player, type);
        system.RunningZones.Remove(zone.ZoneId);
        // The collectibles go with the zone, so nothing is left to collect in a zone that has
        // stopped.
        system.Collectibles.RemoveAll(lying => lying.ZoneId == zone.ZoneId);
        return new() { SpawnSystem = Refresh(player, type) };
    }

    [Command(CommandCode.CollectSpawnPoint)]
    CollectSpawnPointResponse Collect(Player player, CollectSpawnPointRequest request)
    {
        var (type, zone) = Require(player, request.SpawnSystemId, request.SpawnZoneId);
        var lying = SystemOf(player, type).Collectibles;
        // The zone has to match as well as the point.
        var found = lying.Find(each => each.ZoneId == zone.ZoneId && each.Point.Value == request.SpawnPointId)
            ?? throw new Refused(StatusCode.InvalidSpawnPointId);
        lying.Remove(found);
        // The container was chosen when the collectible appeared, so nothing is drawn here.
        player.Inventory.Earn(design.SpawnSystemContainers[found.Container].Items);
        player.Report(new SpawnItemCollected(type.Id, zone.ZoneId));
        // Not refreshed, so the freed point isn't filled again in this answer, even if a respawn
        // is due.
        return new() { SpawnSystem = ToParam(player, type) };
    }

    [Command(CommandCode.SkipSpawnSystemCooldown)]
    SkipSpawnSystemCooldownResponse Skip(Player player, SkipSpawnSystemCooldownRequest request)
    {
        var type = Require(player, request.SpawnSystemId);
        var timer = design.ResetTimers[type.RespawnTimerId];
        var secondsLeft = TimerFeature.EndOf(player, timer) - clock.Now;
        if (secondsLeft <= 0)
            throw new Refused(StatusCode.SpawnSystemIsNotInCooldown);
        // Paid before the timer changes, so the cooldown stays as it is if the payment is refused.
        cashier.Pay(player, [new(design.Constants.HardCurrency, Prices.Skip(design, secondsLeft))]);
        // Due from now, so Refresh counts 1 + 0 periods and respawns once.
        TimerFeature.Set(player, timer, clock.Now);
        return new() { SpawnSystem = Refresh(player, type) };
    }

    SpawnSystemDefinitionType Find(int id) =>
        design.SpawnSystemDefinitions.Find(new(id)) ?? throw new Refused(StatusCode.InvalidSpawnDefinitionId);

    /// <summary>
    /// The event's run is checked before the requirements, so a player hears first that it isn't
    /// running. A system without an event passes that check.
    /// </summary>
    SpawnSystemDefinitionType Require(Player player, int id)
    {
        var type = Find(id);
        if (RunIdOf(type) is null)
            throw new Refused(StatusCode.EventIsNotRunning);
        requirements.Require(player, design.Events.Find(type.EventId)?.Requirements);
        requirements.Require(player, type.Requirements);
        return type;
    }

    (SpawnSystemDefinitionType, SpawnerZone) Require(Player player, int id, int zoneId)
    {
        var type = Require(player, id);
        var zone = type.SpawnerZones.FirstOrDefault(known => known.ZoneId == zoneId);
        return (type, zone ?? throw new Refused(StatusCode.InvalidSpawnZoneId));
    }

    /// <summary>0 without an event; null while its event doesn't run.</summary>
    int? RunIdOf(SpawnSystemDefinitionType type) => type.EventId is { } owner ? calendar.RunOf(owner)?.Id : 0;

    /// <summary>
    /// Asks the same requirements as Require but doesn't refuse, for callers that just leave a
    /// closed system out.
    /// </summary>
    bool IsOpenTo(Player player, SpawnSystemDefinitionType type) => requirements.Meets(player, type.Requirements)
        && requirements.Meets(player, design.Events.Find(type.EventId)?.Requirements);

    bool ShouldBeActive(Player player, SpawnSystemDefinitionType type, SpawnerZone zone) =>
        type.ShouldZoneBeActive(zone.ZoneId, quest => features.Get<IFinishedQuests>().IsFinished(player, quest));

    /// <summary>Each run of an event begins anew.</summary>
    SpawnSystem SystemOf(Player player, SpawnSystemDefinitionType type)
    {
        var systems = player.Get<SpawnState>().Systems;
        var runId = RunIdOf(type) ?? 0;
        // A system from another run is replaced as a whole, with its zones and collectibles.
        if (systems.TryGetValue(type.Id, out var known) && known.RunId == runId)
            return known;
        var timer = design.ResetTimers[type.RespawnTimerId];
        // Set along with the new system, or a timer left from an earlier run could count as many
        // missed periods.
        TimerFeature.Set(player, timer, clock.Now + timer.ResetTimer);
        return systems[type.Id] = new() { RunId = runId };
    }

    /// <summary>Respawns once for each period that has passed, and starts the zones that start by themselves.</summary>
    SpawnSystemDefinitionParam Refresh(Player player, SpawnSystemDefinitionType type)
    {
        var system = SystemOf(player, type);
        var timer = design.ResetTimers[type.RespawnTimerId];
        var due = TimerFeature.EndOf(player, timer);
        if (clock.IsOver(due))
        {
            // With a period of 600, due at 1000 and now 2250, this is 1 + 1250 / 600 = 3. The long
            // keeps the product with the respawn amount from overflowing, and a period of 0 is
            // treated as 1.
            var periods = 1L + Math.Max(0, clock.Now - due) / Math.Max(1, timer.ResetTimer);
            // Only zones that already run catch up. Those started below get their first amount
            // once, not for past periods.
            foreach (var zone in type.SpawnerZones.Where(zone => system.RunningZones.Contains(zone.ZoneId)))
                Spawn(player, system, zone, periods * zone.RespawnAmount);
            // Counts from now, so the rest of a period, 50 in that example, isn't carried over.
            TimerFeature.Set(player, timer, clock.Now + timer.ResetTimer);
        }
        foreach (var zone in type.SpawnerZones.Where(zone => !zone.NeedsManualStart))
            if (ShouldBeActive(player, type, zone)) Start(player, system, zone);
        return ToParam(player, type);
    }

    void Start(Player player, SpawnSystem system, SpawnerZone zone)
    {
        // A running zone is left alone, so repeated refreshes don't fill it again.
        if (system.RunningZones.Contains(zone.ZoneId) || !requirements.Meets(player, zone.Requirements))
            return;
        system.RunningZones.Add(zone.ZoneId);
        Spawn(player, system, zone, zone.RespawnAmount);
    }

    static void Spawn(Player player, SpawnSystem system, SpawnerZone zone, long amount)
    {
        var chance = player.Get<PlayerRandom>();
        var room = zone.MaxSpawnPoints - system.Collectibles.Count(lying => lying.ZoneId == zone.ZoneId);
        // With 9 to spawn, room for 5 and 3 lying there, 2 appear. Without room the loop doesn't
        // run.
        for (var left = Math.Min(amount, room); left > 0; left--)
        {
            // Looked up anew each round, as the last one took a point. Collectibles of all zones
            // count, so a point shared by two zones holds only one.
            var free = zone.SpawnPoints
                .Where(point => !system.Collectibles.Exists(lying => lying.Point == point.SpawnPointId)).ToList();
            // If either pick gives nothing, the rest of the amount is dropped.
            if (chance.Pick(free, each => each.Weight) is not { } point
                || chance.Pick(zone.ContainersAt(point), each => each.Weight) is not { } choice)
                return;
            system.Collectibles.Add(new(zone.ZoneId, point.SpawnPointId, choice.ItemContainerId));
        }
    }

    SpawnSystemDefinitionParam ToParam(Player player, SpawnSystemDefinitionType type)
    {
        var system = SystemOf(player, type);
        // What goes out as the event id is the id of the run, or 0 without an event.
        return new()
        {
            SpawnSystemId = type.Id.Value,
            EventId = system.RunId,
            NextSpawnTime = TimerFeature.EndOf(player, design.ResetTimers[type.RespawnTimerId]),
            Zone = { system.RunningZones.Select(system.ToZoneParam) },
        };
    }
}
