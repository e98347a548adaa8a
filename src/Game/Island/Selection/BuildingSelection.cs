using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Selection;

/// <summary>The building that the player deals with.</summary>
public interface IBuildingSelection
{
    /// <summary>Null for none. It ends by itself when the building is gone, or has finished what it did.</summary>
    IValue<Entity?> Selected { get; }

    void Select(Entity building);

    void Deselect();
}

sealed class BuildingSelection : GameService, IBuildingSelection
{
    /// <summary>The part of the window between the counters above and the panels below.</summary>
    static readonly Rect InSight = new(.08f, .15f, .84f, .47f);

    readonly Value<Entity?> selected = new();

    public IValue<Entity?> Selected => selected;

    public void Select(Entity building)
    {
        if (building == selected.Current || !building.Exists) return;
        if (selected.Current is null) Enter();
        // A second click at the same place shall meet the same building.
        if (!IsWellInSight(building)) Get<IGameCamera>().Follow(building, stopWhenReached: true);
        selected.Current = building;
    }

    public void Deselect()
    {
        if (selected.Current is not { } building) return;
        Get<IGameCamera>().StopFollowing(building);
        Get<ITidewoodGlobalsService>().Remove(TidewoodFlag.BuildingSelectedMode);
        Get<IInputService>().UnblockAction(IslandInput.BuildingLongTap, GetType());
        selected.Current = null;
    }

    protected override void Initialize() => Events.AddListener<BuildingStateChangeEvent>(change =>
    {
        if (change.Building == selected.Current && IsOver(change.State)) Deselect();
    });

    void Enter()
    {
        Get<ITidewoodGlobalsService>().Add(TidewoodFlag.BuildingSelectedMode);
        Get<IInputService>().BlockAction(IslandInput.BuildingLongTap, GetType());
    }

    bool IsWellInSight(Entity building)
    {
        var camera = Get<WorldCamera>();
        return InSight.Contains(camera.ToWindow(building.Get<WorldPosition>().Value).Point / camera.WindowSize);
    }

    static bool IsOver(BuildingState state) =>
        state == BuildingState.None || (state & BuildingState.AnyFinishedState) != 0;
}
