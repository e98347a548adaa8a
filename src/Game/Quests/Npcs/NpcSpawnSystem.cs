/*
 * Turns each changed NpcActiveOccupation into a figure: created, moved, given another view or
 * deleted. NpcSpawnedWorldCharacter, on the resident's entity, remembers the figure with its slot
 * and view, and is what the next change is compared with. It also outlasts the destroyed resident,
 * so that the figure can still be found and removed. The record is set at once, while changes to
 * an existing figure wait in the world's buffers.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Quests.Npcs;

/// <summary>Keeps a figure on the island for each resident whose occupation names a place and a view.</summary>
sealed class NpcSpawnSystem : GameSystem
{
    Query Npcs => World.With<NpcSpawnedWorldCharacter>().With<NpcActiveOccupation>();
    /// <summary>
    /// The record is an ICleanUp and stays when the entity is destroyed, while Npc goes. A record
    /// without Npc is therefore a remnant.
    /// </summary>
    Query Deleted => World.With<NpcSpawnedWorldCharacter>().Without<Npc>();

    /// <summary>
    /// Asks for the record alone, so that updates go on when the last resident is gone and only a
    /// remnant needs cleaning up.
    /// </summary>
    protected override void OnCreated() => Require<NpcSpawnedWorldCharacter>();

    protected override void Update(float delta)
    {
        foreach (var npc in Npcs.Changed<NpcActiveOccupation>()) Follow(npc);
        foreach (var remnant in Deleted) CleanUp(remnant);
    }

    void Follow(Entity npc)
    {
        var occupation = npc.Get<NpcActiveOccupation>().ActiveOccupation;
        var (slot, view) = (occupation.WorldSlotId, occupation.AssetReferenceGuid);
        var spawned = npc.Get<NpcSpawnedWorldCharacter>();
        // The default occupation has slot 0 and no view, so losing the last request ends here too.
        if (slot == 0 || string.IsNullOrEmpty(view)) Delete(npc, spawned.SpawnedWorldEntity);
        else if (spawned.SpawnedWorldEntity is not { } figure)
            npc.Set(new NpcSpawnedWorldCharacter(Create(npc, slot, view), slot, view));
        else
        {
            // Only what differs is passed on: from slot 3 to 5 with the same view, the figure
            // moves and keeps its view. A new request with equal slot and view leaves it
            // untouched.
            if (slot != spawned.AssignedWorldSlotId) Move(figure, slot);
            if (view != spawned.AssignedAssetGuid) ChangeView(figure, view);
            npc.Set(new NpcSpawnedWorldCharacter(figure, slot, view));
        }
    }

    Entity Create(Entity npc, int slot, string view)
    {
        Log.Debug<NpcSpawnSystem>($"Create new entity with world slot {slot} and asset guid {view}");
        var figure = World.Create();

        // It gets its view only in the frame in which the slot system places it.
        World.BeginSimulation.Set(figure, new UsedWorldSlotId(slot));
        World.BeginSimulation.Set(figure, new ViewAssetReference(view));
        // The figure carries Npc as well, but neither a list of requests nor a spawn record, so
        // the queries for residents pass over it. Its interactions are forwarded to the resident's
        // entity.
        return figure.Set<PlayerOwnedTag>().Set(npc.Get<Npc>()).Set(new InteractionForward(npc))
            .Set<WorldPosition>().Set<WorldRotation>().Set<WorldScale>()
            .Set<OverriddenZoomTarget>().Set<FocusSettings>()
            .Set<DisabledByType>().Set<DisableOnZoomTag>().Set(new DisableOnTidewoodFlag(TidewoodFlag.EditMode));
    }

    void Move(Entity figure, int slot)
    {
        World.EndSimulation.Set(figure, new UsedWorldSlotId(slot));
        Log.Debug<NpcSpawnSystem>($"Adjust world slot for entity {figure} to {slot}");
    }

    void ChangeView(Entity figure, string view)
    {
        World.EndSimulation.Set(figure, new ViewAssetReference(view));
        Log.Debug<NpcSpawnSystem>($"Adjust view asset for entity {figure} to {view}");
    }

    void Delete(Entity npc, Entity? spawned)
    {
        if (spawned is not { } figure) return;
        World.BeginPresentation.Destroy(figure);
        // The record is emptied at once, although the figure goes only later, so that the next
        // request with a place creates a new one.
        npc.Set<NpcSpawnedWorldCharacter>();
        Log.Debug<NpcSpawnSystem>($"Delete spawned entity {figure}");
    }

    void CleanUp(Entity remnant)
    {
        Log.Debug<NpcSpawnSystem>("Cleanup deleted npcs");
        if (remnant.Get<NpcSpawnedWorldCharacter>() is ({ } figure, var slot, var view))
        {
            Log.Debug<NpcSpawnSystem>($"Cleanup entity {figure} on slot {slot} with asset guid {view}");
            World.BeginPresentation.Destroy(figure);
        }

        // Without this the remnant would match again in each update, and its figure would be
        // destroyed repeatedly.
        World.BeginPresentation.Remove<NpcSpawnedWorldCharacter>(remnant);
    }
}
