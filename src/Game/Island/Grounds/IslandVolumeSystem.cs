using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>The part of the world (x, z) in which the camera counts as being over an island, locked or not.</summary>
readonly record struct IslandVolume(int IslandViewId, Vector2 Min, Vector2 Max)
{
    /// <summary>Takes in the beaches and capes.</summary>
    const float Margin = 12;

    public static IslandVolume Around(BuildingGroundType ground)
    {
        var origin = ground.Layout.OriginPosition.ToVector2();
        var land = ground.Layout.AvailableExpansions.Select(ground.Layout.TilesOf).ToList();
        var min = new Vector2(land.Min(tiles => tiles.X), land.Min(tiles => tiles.Y));
        var max = new Vector2(land.Max(tiles => tiles.Right), land.Max(tiles => tiles.Top));
        return new(ground.IslandTypeId.Value, origin + min - new Vector2(Margin), origin + max + new Vector2(Margin));
    }

    public bool Contains(Vector2 place) => Vector2.Clamp(place, Min, Max) == place;
}

/// <summary>Tells which island the camera is over. Where volumes overlap, the one entered last holds.</summary>
[RunsIn(SystemGroup.Input, Place.First)]
sealed class IslandVolumeSystem : GameSystem
{
    readonly List<int> entered = [];
    IslandVolume[] volumes = [];

    protected override void OnCreated() =>
        volumes = [.. Get<IBalancingDataService>().Current.BuildingGrounds.Select(IslandVolume.Around)];

    protected override void Update(float delta)
    {
        var camera = Get<IGameCamera>().Position;
        foreach (var volume in volumes)
            if (!volume.Contains(new(camera.X, camera.Z))) entered.Remove(volume.IslandViewId);
            else if (!entered.Contains(volume.IslandViewId)) entered.Add(volume.IslandViewId);
        Get<ITidewoodGlobalsService>().SetIslandViewId(entered.Count > 0 ? entered[^1] : 0);
    }
}
