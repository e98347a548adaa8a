/*
 * Turns the two phases of one hold gesture into lifting a building. When the press starts, an
 * event with the building under it goes out. When the hold completes, the lookup runs again and
 * the building goes to BuildingPlacement, if it is movable and EditModeLock agrees. Both phases
 * use BuildingsAt, which finds nothing while any TidewoodFlag is active.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>A press on a building has begun that would lift it when the action is performed.</summary>
public sealed record BuildingLongTapStartedEvent(Entity Building, InputAction Action) : IGameEvent
{
    /// <summary>Seconds.</summary>
    public float TotalHoldDurationForLongTap => ((Hold)Action.Gesture).Seconds;
}

/// <summary>A long tap on one of the player's buildings enters edit mode with it.</summary>
sealed class StartBuildingMovementByLongTapSystem : GameSystem
{
    protected override void OnCreated()
    {
        var input = Get<IInputService>();
        input.InputStarted.Add(IslandInput.BuildingLongTap, OnLongTapStarted);
        input.InputPerformed.Add(IslandInput.BuildingLongTap, OnLongTapPerformed);
    }

    void OnLongTapStarted(InputEvent press)
    {
        foreach (var building in BuildingsAt(press.Value).Take(1))
            Stage.Events.SendEvent(new BuildingLongTapStartedEvent(building, press.Action));
    }

    /// <summary>
    /// Walks the hits in the picker's order. An immovable building shows its text and the search
    /// goes on, while the first movable one ends it, whether or not the lock lets it be lifted.
    /// With an immovable A before a movable B, A shows the text and B is lifted.
    /// </summary>
    void OnLongTapPerformed(InputEvent press)
    {
        var placement = Get<BuildingPlacement>();
        foreach (var building in BuildingsAt(press.Value))
        {
            // The release of this press is no tap.
            Get<IInputService>().CancelAction(IslandInput.SelectGridObject);
            if (!placement.IsBuildingMovable(building))
            {
                placement.ShowFloatingTextOnStaticBuilding(press.Value);
                continue;
            }
            if (Get<EditModeLock>().Check(press.Value)) placement.StartMovementOfBuilding(building);
            return;
        }
    }

    IEnumerable<Entity> BuildingsAt(Vector2 point) =>
        Get<ITidewoodGlobalsService>().ActiveFlags != TidewoodFlag.None
            ? []
            : Get<IslandPicker>().AllPressedAt(point)
                .Where(hit => hit.Has<Building>() && hit.Has<PlayerOwnedTag>() && !hit.Has<GuildBuildingTag>());
}
