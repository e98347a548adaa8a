using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Ground;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Island.Overview;

/// <summary>A tap on the map flies down to where the tapped thing really stands, or to the tapped land.</summary>
sealed class FocusOnlyInteractableByTapSystem : GameSystem
{
    /// <summary>Tiles of water around an island that still count as a hit.</summary>
    const float Shallows = 4;

    /// <summary>A lock has a flight of its own.</summary>
    Query Tapped => World.With<InteractableInput>().Without<IslandLocked>();

    protected override void OnCreated()
    {
        Require<TidewoodFlagSeamlessZoomTag>();
        Require(Tapped);
    }

    protected override void Update(float delta)
    {
        var camera = Get<IGameCamera>();
        if (PlaceOf(Tapped.First!.Value) is { } place)
            camera.Focus(place, ZoomMode.ZoomInOnly, camera.PreferredZoomLevel);
    }

    Vector3? PlaceOf(Entity tapped)
    {
        if (tapped.Has<OpenGround>()) return LandAt(tapped.Get<InteractableInput>().Point);
        if (tapped.TryGet<SeamlessZoomInput>(out var input))
            return input.OriginalPosition + FocusSettings.OffsetOf(tapped);
        return tapped.TryGet<WorldPosition>(out var position) ? position.Value + FocusSettings.OffsetOf(tapped) : null;
    }

    Vector3? LandAt(Vector2 windowPoint)
    {
        var place = Get<WorldCamera>().GroundAt(windowPoint);
        return place is { } ground && Get<ISeaService>().DistanceToShore(ground) < Shallows ? place : null;
    }
}
