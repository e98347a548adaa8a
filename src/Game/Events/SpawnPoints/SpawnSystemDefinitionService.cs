/*
 * Holds the latest definition of each spawn system, keyed by its id, and brings timers, zones and
 * entities in line with it. Answers to requests go through Store first and then through
 * UpdateSpawnSystemDefinitionAsync, which sets the respawn timer, starts or stops zones, and has
 * the spawner match the entities to the slots. Collecting puts the reward display between these
 * two steps. Since updates await the network, stored can change meanwhile and is read again
 * afterwards.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Profile.PlayerTimers;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.SpawnPoints;

sealed class SpawnSystemDefinitionService : GameService, ISpawnSystemDefinitionService
{
    /// <summary>
    /// Counted in inventory changes, not in amounts: 50 pieces of one item are one change and open
    /// no dialog.
    /// </summary>
    const int RewardAmountThresholdToShowDialog = 2;

    /// <summary>
    /// By SpawnSystemId. An entry is replaced as a whole, never altered in place.
    /// </summary>
    readonly Dictionary<int, SpawnSystemDefinitionParam> stored = [];
    /// <summary>
    /// Points whose collection is still under way, up to the closing of the dialog and the update
    /// after it.
    /// </summary>
    readonly HashSet<SpawnSystemPointEntityIdentifier> activeCollections = [];

    INetworkService Network => Get<INetworkService>();
    SpawnSystemPointVisualSpawner Spawner => Get<SpawnSystemPointVisualSpawner>();

    /// <summary>
    /// Updates all stored definitions, not just the given ones, because zones also depend on quests
    /// that may have been finished since. One event at the end stands for all of them, which is why
    /// the single updates send none.
    /// </summary>
    public async Task SetSpawnSystemDefinitionsAsync(IEnumerable<SpawnSystemDefinitionParam> definitions)
    {
        foreach (var definition in definitions) Store(definition);
        if (stored.Count == 0) return;
        // The keys are copied, since an update may store an answer while the sequence is still
        // being walked.
        await Task.WhenAll(
            stored.Keys.ToList().Select(id => UpdateSpawnSystemDefinitionAsync(id, allowSendEvent: false)));
        Events.SendEvent(new SpawnSystemDefinitionsUpdatedEvent());
    }

    public async Task CollectSpawnPointAsync(SpawnSystemPointEntityIdentifier point)
    {
        // Add returns false for a point that is already in the set, so a second tap sends no
        // second request.
        if (!activeCollections.Add(point)) return;
        // Frees the point on every way out, including a failed request, so that it can be tapped
        // again.
        using var _ = new DisposeAction(() => activeCollections.Remove(point));
        var request = new CollectSpawnPointRequest
        {
            SpawnSystemId = point.SpawnSystemId, SpawnZoneId = point.ZoneId, SpawnPointId = point.SpawnPointId,
        };
        // No pellets here: ShowRewardsAsync drops them itself, once a dialog has closed. Without
        // an answer, the collectible stays as it is.
        if (await Get<IPlayerRequests>().AskAsync(request, dropsPellets: false) is not { } answer) return;

        // Stored now, so that it can't overwrite what arrives while the dialog is open.
        Store(answer.SpawnSystem);
        try
        {
            await ShowRewardsAsync(point.SpawnSystemId, Get<IPlayerInventoryService>().TakeChangesBy(answer));
        }
        finally
        {
            // The entities and the timer follow only now, so the collectible stays in view behind
            // its dialog. This also runs if showing the rewards fails, as the stored definition
            // has already changed.
            if (!Loop.IsQuitting) await UpdateSpawnSystemDefinitionAsync(point.SpawnSystemId, allowSendEvent: true);
        }
    }

    public async Task SkipRespawnAsync(Id<SpawnSystemDefinitionType> id)
    {
        var request = new SkipSpawnSystemCooldownRequest { SpawnSystemId = id.Value };
        if (await Get<IPlayerRequests>().AskAsync(request, Get<UiRoot>().WindowBounds.Center) is not { } answer) return;
        Store(answer.SpawnSystem);
        await UpdateSpawnSystemDefinitionAsync(id.Value, allowSendEvent: true);
    }

    public int GetSpawnDefinitionRespawnTime(Id<SpawnSystemDefinitionType> id) =>
        stored.GetValueOrDefault(id.Value)?.NextSpawnTime ?? -1;

    /// <summary>
    /// True for a stored definition even if none of its zones run. The list is empty, not null,
    /// when the result is false, and callers rely on that.
    /// </summary>
    public bool TryGetSpawnZones(Id<SpawnSystemDefinitionType> id, out IReadOnlyList<SpawnSystemZoneParam> zones)
    {
        zones = stored.GetValueOrDefault(id.Value)?.Zone ?? [];
        return stored.ContainsKey(id.Value);
    }

    /// <summary>
    /// Needs a stored definition, a type in the design and a running zone that the quests switch
    /// on. A zone that still runs although its quests no longer ask for it doesn't count.
    /// </summary>
    public bool IsSpawnDefinitionActive(Id<SpawnSystemDefinitionType> id) =>
        TryGetSpawnZones(id, out var zones) && Design.SpawnSystemDefinitions.Find(id) is { } type
        && zones.Any(zone => ShouldZoneBeActive(type, zone.ZoneId));

    /// <summary>
    /// The zone is handed over as a component on the controller, where RandomSpawnPointGuidance
    /// looks for it.
    /// </summary>
    public void FocusOnRandomSpawnPointInZoneInBackground(Id<SpawnSystemDefinitionType> id, int zoneId) =>
        Guard.InBackground(() => Get<IGuidanceService>().ShowGuidanceAsync(
            RandomSpawnPointGuidance.Guidance,
            controller => controller.Add(new SpawnSystemRandomPointGuidanceInputData()).SetData(id, zoneId, Spawner)));

    public bool Knows(Id<SpawnSystemDefinitionType> id) => stored.ContainsKey(id.Value);

    /// <summary>Its event has ended.</summary>
    public void Forget(Id<SpawnSystemDefinitionType> id)
    {
        // Removed before the entities go, so that a later update for this id returns early and
        // doesn't create them again.
        stored.Remove(id.Value);
        Spawner.DespawnSpawnPointsForSystem(id.Value);
    }

    void Store(SpawnSystemDefinitionParam definition) => stored[definition.SpawnSystemId] = definition;

    bool ShouldZoneBeActive(SpawnSystemDefinitionType type, int zoneId) =>
        type.ShouldZoneBeActive(zoneId, quest => Get<IQuestService>().IsQuestFinished(quest));

    /// <summary>
    /// Works from what is stored under the id. If the type is missing from the design or its
    /// requirements aren't met, timer, zones and entities are left alone and no event is sent.
    /// </summary>
    async Task UpdateSpawnSystemDefinitionAsync(int id, bool allowSendEvent)
    {
        if (!stored.TryGetValue(id, out var definition)) return;
        var type = Design.SpawnSystemDefinitions.Find(new(id));
        if (type is null || !type.Requirements.AreMet(Get<IPlayerFacts>())) return;

        // SpawnSystemListener waits for this timer id to be reached and then asks for the
        // definition again.
        Get<IPlayerTimerService>().UpdateTimerData(type.RespawnTimerId.Value, definition.NextSpawnTime);
        await StartAndStopZonesAsync(type, definition);
        // Starting or stopping a zone may have stored a newer definition, and the event may have
        // ended meanwhile. The spawner must see the current one, or nothing.
        if (!stored.TryGetValue(id, out definition)) return;
        Spawner.UpdateSpawnSystemDefinition(definition);
        if (allowSendEvent) Events.SendEvent(new SpawnSystemDefinitionsUpdatedEvent());
    }

    /// <summary>
    /// Compares the zones of the design with those that run. If a finished quest switches on zone 2
    /// and definition.Zone lacks it, zone 2 is started, provided that it needs a manual start. A
    /// running zone that is switched off is stopped only if it can be. The definition passed in
    /// stays the same throughout the loop; answers go to stored.
    /// </summary>
    async Task StartAndStopZonesAsync(SpawnSystemDefinitionType type, SpawnSystemDefinitionParam definition)
    {
        var id = type.Id.Value;
        foreach (var zone in type.SpawnerZones)
        {
            var isActive = ShouldZoneBeActive(type, zone.ZoneId);
            var isRunning = definition.Zone.Any(running => running.ZoneId == zone.ZoneId);
            if (isActive && !isRunning && zone.NeedsManualStart)
            {
                var start = new InitSpawnSystemRequest { SpawnSystemId = id, SpawnZoneId = zone.ZoneId };
                if ((await Network.SendNetworkMessageAsync(start)).SpawnSystem is { } started) Store(started);
            }
            else if (!isActive && isRunning && zone.CanBeStopped)
            {
                var stop = new ClearSpawnSystemRequest { SpawnSystemId = id, SpawnZoneId = zone.ZoneId };
                if ((await Network.SendNetworkMessageAsync(stop)).SpawnSystem is { } stopped) Store(stopped);
            }
        }
    }

    /// <summary>The counters wait for a rich find until its dialog has closed.</summary>
    async Task ShowRewardsAsync(int id, IReadOnlyList<InventoryChange> changes)
    {
        ItemTransaction[] gains = [.. changes.Select(change => change.ToItemTransaction())];
        // Held until the method ends, thus until after the pellets have been dropped.
        using var heldBack = Get<IPlayerInventoryService>().HoldBackAll(gains);
        // One change goes straight to the pellets, two or more open the dialog first. A type that
        // the design lacks also skips the dialog, but not the pellets.
        if (changes.Count >= RewardAmountThresholdToShowDialog
            && Design.SpawnSystemDefinitions.Find(new(id)) is { } type)
        {
            var dialog = new SpawnSystemRewardDialog(type);
            dialog.ShowRewards(changes);
            await Get<IUiStackingService>().AskAsync(dialog);
        }
        if (!Loop.IsQuitting)
            Get<IFlyingRewardPelletService>().DropPellets(gains, Get<IInputService>().PointerPosition);
    }
}
