using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Island.NameSigns;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Ground;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Overview;

/// <summary>The open islands on the map, with their beaches and piers.</summary>
sealed class MapLand : GameService
{
    /// <summary>Tiles from the shore to the end of a pier.</summary>
    const float PierLength = 7;

    IslandVolume[] islands = [];

    /// <summary>Where the camera was when it set off for the map by itself.</summary>
    public Vector3? Origin { get; set; }

    /// <summary>The middle of the island under the pointer, if the player may enter it.</summary>
    public Vector3? At(Vector2 windowPoint)
    {
        if (!Get<ITidewoodGlobalsService>().ActiveFlags.HasFlag(TidewoodFlag.SeamlessZoomMode)) return null;
        if (NamedAt(windowPoint) is { } middle) return middle;
        if (Get<WorldCamera>().GroundAt(windowPoint) is not { } place) return null;
        if (Get<ISeaService>().DistanceToShore(place) > PierLength) return null;
        foreach (var island in islands)
            if (island.Contains(new(place.X, place.Z)) && !IsLocked(island)) return MiddleOf(new(island.IslandViewId));
        return null;
    }

    /// <summary>The middle of the island whose name is under the pointer. The name itself hangs at the shore.</summary>
    public Vector3? NamedAt(Vector2 windowPoint)
    {
        foreach (var name in Get<Engine.Entities.World>().With<IslandNameSignTag>().With<WorldSign>())
            if (name.Get<WorldSign>().Node is { IsEnabled: true } sign && sign.WindowBounds.Contains(windowPoint))
                return MiddleOf(name.Get<IslandNameSignTag>().Ground);
        return null;
    }

    public Vector3 MiddleOf(Id<BuildingGroundType> island) => Get<IBuildingGroundService>()[island].Current.Center;

    /// <summary>Whether a place belongs to the island that the camera looks at. Over open water, all do.</summary>
    public bool IsInView(Vector3 place)
    {
        var viewed = Get<ITidewoodGlobalsService>().ActiveIslandViewId;
        foreach (var island in islands)
            if (island.IslandViewId == viewed) return island.Contains(new(place.X, place.Z));
        return true;
    }

    /// <summary>Flies to where all islands are in sight.</summary>
    public void ShowAll()
    {
        var camera = Get<IGameCamera>();
        var sea = Get<IBalancingDataService>().Current.Archipelago;
        var middle = (sea.SeaMin.ToVector3() + sea.SeaMax.ToVector3()) / 2;
        if (!Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.SeamlessZoomMode)) Origin = camera.Position;
        camera.Focus(middle, ZoomMode.ZoomOutOnly, float.MaxValue);
    }

    protected override void Initialize() =>
        islands = [.. Get<IBalancingDataService>().Current.BuildingGrounds.Select(IslandVolume.Around)];

    bool IsLocked(IslandVolume island) => Get<Engine.Entities.World>().With<IslandLocked>()
        .Any(padlock => padlock.Get<IslandLocked>().BuildingGroundId.Value == island.IslandViewId);
}

/// <summary>A tap on the map beside all buildings flies down to the island there.</summary>
sealed class FocusLandByTapSystem : GameSystem
{
    Query Tapped => World.With<InteractableInput>().With<OpenGround>();

    protected override void OnCreated()
    {
        Require<TidewoodFlagSeamlessZoomTag>();
        Require(Tapped);
    }

    protected override void Update(float delta)
    {
        if (Get<MapLand>().At(Tapped.First!.Value.Get<InteractableInput>().Point) is not { } middle) return;
        var camera = Get<IGameCamera>();
        camera.Focus(middle, ZoomMode.ZoomInOnly, camera.PreferredZoomLevel);
    }
}
