/*
 * Mirrors the selection tag into an observable value, a mode and events. Select and
 * UnselectBuildings only change tags, then leave the rest to Refresh, which compares the first
 * tagged entity with the announced one and acts on a difference. Code that changes a tag directly
 * therefore needs a Refresh before anyone hears of it.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Selection;

/// <summary>Announces what carries the selection tag, and keeps the island's mode in step with it.</summary>
sealed class BuildingSelection : GameService, IBuildingSelection
{
    readonly Value<Entity?> selectedBuilding = new();
    Entity? announced;
    IDisposable? mode;

    public IValue<Entity?> Selected => selectedBuilding;

    Query Tagged => Get<Engine.Entities.World>().With<InteractableObjectSelectedTag>();

    public void Select(Entity building)
    {
        if (!building.Exists) return;
        building.Set<InteractableObjectSelectedTag>();
        Refresh();
    }

    public void UnselectBuildings()
    {
        foreach (var entity in Tagged) entity.Remove<InteractableObjectSelectedTag>();
        Refresh();
    }

    /// <summary>A newly tagged entity takes the place of the one that was announced.</summary>
    public void Refresh()
    {
        // With A announced and B newly tagged, A loses its tag here, so that First below yields B.
        if (Tagged.Count > 1 && announced is { } replaced) replaced.Remove<InteractableObjectSelectedTag>();
        if (Tagged.First == announced) return;
        var before = announced;
        announced = Tagged.First;
        // Other tagged objects are announced by event only; here they count as no building.
        selectedBuilding.Current = announced?.Has<Building>() == true ? announced : null;
        if (announced is { } entity)
        {
            // A mode already held is kept, so going from building to building doesn't enter it
            // twice.
            if (entity.Has<Building>())
                mode ??= Get<ITidewoodGlobalsService>().Enter(TidewoodFlag.BuildingSelectedMode);
            Events.SendEvent(new GridObjectSelectedEvent(entity));
            return;
        }
        mode?.Dispose();
        mode = null;
        // Never null here: nothing is tagged now, and equal values have returned above.
        Events.SendEvent(new GridObjectUnselectedEvent(before!.Value));
    }

    protected override void Initialize()
    {
        Events.AddListener<LoginDetectedEvent>(_ => UnselectBuildings());
        Events.AddListener<BuildingStateChangeEvent>(change =>
        {
            if (change.Building == announced && HasEnded(change.State)) UnselectBuildings();
        });
    }

    /// <summary>It is gone, or its timer has run out.</summary>
    static bool HasEnded(BuildingState state) =>
        state is BuildingState.None or BuildingState.ConstantProductionPartial
        || (state & BuildingState.AnyFinishedState) != 0;
}
