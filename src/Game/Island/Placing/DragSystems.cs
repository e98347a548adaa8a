using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>On the held building while the pointer drags it: where both were when the drag began.</summary>
readonly record struct PinnedGridObjectOriginPositions(GridTransform ObjectGridPos, (int X, int Y) TouchedGridPos);

/// <summary>A press on the held building pins it to the pointer, whatever stands in front of it.</summary>
sealed class PinMovableGridObjectToPointerSystem : GameSystem
{
    Entity moving;
    IDisposable? presses, stillCamera;

    protected override void OnCreated() => Require<MoveSelectionTag>();

    protected override void OnStarted() =>
        presses = Get<IInputService>().InputStarted.Add(IslandInput.MoveBuildingByTouch, press => Pin(press.Value));

    protected override void Update(float delta)
    {
        var input = Get<IInputService>();
        if (!input.IsPointerPressed) Unpin();
        if (World.With<MoveSelectionTag>().First is not { } building || building == moving) return;
        Unpin();
        moving = building;
        // The press of a long tap has begun before its building was held.
        if (input.IsPointerPressed && !input.IsPointerOverUi) Pin(input.PointerPosition);
    }

    protected override void OnStopped()
    {
        Unpin();
        moving = default;
        presses?.Dispose();
    }

    void Pin(Vector2 point)
    {
        if (!moving.Has<MoveSelectionTag>() || !Get<EditModeLock>().Check(point)) return;
        if (Get<BuildingPlacement>().TileAt(moving, point) is not { } tile) return;
        var isOnItsTiles = moving.Footprint.Overlaps(new(tile.X, tile.Y, 1, 1));
        if (!isOnItsTiles && !Get<IslandPicker>().AllAt(point).Contains(moving)) return;
        moving.Set(new PinnedGridObjectOriginPositions(moving.Get<GridTransform>(), tile));
        Get<IGameCamera>().StopFollowing(moving);
        stillCamera ??= Get<IGameCamera>().HoldStill();
    }

    void Unpin()
    {
        if (moving.Has<PinnedGridObjectOriginPositions>()) moving.Remove<PinnedGridObjectOriginPositions>();
        stillCamera?.Dispose();
        stillCamera = null;
    }
}

/// <summary>The pinned building keeps its offset to the pointer, also while the camera pans at the edge.</summary>
[RunsAfter<PinMovableGridObjectToPointerSystem>]
sealed class MovePinnedGridObjectSystem : GameSystem
{
    Query Pinned => World.With<PinnedGridObjectOriginPositions>().With<MoveSelectionTag>();

    protected override void OnCreated() => Require(Pinned);

    protected override void Update(float delta)
    {
        var placement = Get<BuildingPlacement>();
        foreach (var building in Pinned)
        {
            if (placement.TileAt(building, Get<IInputService>().PointerPosition) is not { } tile) continue;
            var (origin, touched) = building.Get<PinnedGridObjectOriginPositions>();
            placement.Move(building.Get<GridTransform>() with
            {
                X = origin.X + tile.X - touched.X, Y = origin.Y + tile.Y - touched.Y,
            });
        }
    }
}
