using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>The water between the grounds, for whatever sails, swims or is cast into it. Coasts never move.</summary>
public interface ISeaService
{
    /// <summary>The height of the surface.</summary>
    float WaterLevel { get; }

    /// <summary>
    /// To the nearest shore of any ground or islet, in tiles: below 0 on land, and at most 10, which is open sea.
    /// </summary>
    float DistanceToShore(Vector3 worldPosition);

    /// <summary>Puts a ground into the world with all expansions locked, and with the first one the water.</summary>
    /// <param name="ground">Which one.</param>
    /// <param name="occupiedTiles">Those on which something stands; plants keep off them.</param>
    IslandGround AddGround(Id<BuildingGroundType> ground, Func<IReadOnlySet<(int X, int Y)>> occupiedTiles);
}

sealed class SeaService : GameService, ISeaService
{
    public const float OpenSea = 10;

    Task<ArchipelagoModels> models = null!;

    public float WaterLevel => LandShape.WaterLevel;

    /// <summary>They are built while the game connects; an earlier caller waits.</summary>
    ArchipelagoModels Models => models.GetAwaiter().GetResult();

    public float DistanceToShore(Vector3 worldPosition) => Models.Shore.At(worldPosition.X, worldPosition.Z);

    public IslandGround AddGround(Id<BuildingGroundType> ground, Func<IReadOnlySet<(int X, int Y)>> occupiedTiles)
    {
        Get<Scenery>().Sea ??= new(WaterLevel, Models.Shore);
        return Stage.Root.Add(new IslandGround(Models.Grounds.First(land => land.Type.Id == ground), occupiedTiles));
    }

    protected override void Initialize() => models = ArchipelagoModels.BuildAsync(Design);
}
