using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <summary>
/// On every building. It also has its <see cref="BuildingState"/>, and the <see cref="Protocol.BuildingParam"/> that
/// the server last told.
/// </summary>
/// <param name="Id">The server's; 0 while the player still looks for a place.</param>
/// <param name="Type">Its level. From the beginning of an upgrade on, that is the next one.</param>
/// <param name="Skin">0 for its own look.</param>
public readonly record struct Building(
    int Id, BuildingType Type, Id<BuildingGroundType> Ground, Id<SkinType> Skin = default);

/// <summary>The tile with the smallest x and y that a building takes. Those beside the grid have none.</summary>
public readonly record struct GridTransform(int X, int Y, bool IsRotated = false)
{
    /// <summary>
    /// The player always sees the front and the same side: a turned building is its own mirror image.
    /// </summary>
    public WorldRotation Rotation =>
        new(Quaternion.CreateFromAxisAngle(Vector3.UnitY, IsRotated ? MathF.PI / 2 : 0), IsRotated);
}

/// <summary>On buildings of another player's island.</summary>
public readonly record struct OtherPlayerOwnedTag;

public static class BuildingEntities
{
    extension(Entity entity)
    {
        /// <summary>False for what is no building.</summary>
        public bool IsIn(BuildingState states) => entity.TryGet<BuildingState>(out var state) && (state & states) != 0;

        public bool IsBuildingBusy => entity.IsIn(BuildingState.Busy);

        /// <summary>Also true during an upgrade.</summary>
        public bool IsBuildingUnderConstruction => entity.IsIn(BuildingState.ConstructionOrUpgrade);

        public bool IsBuildingReadyToUnveil => entity.IsIn(BuildingState.ConstructionOrUpgradeFinished);

        public bool IsBuildingProducing => entity.IsIn(BuildingState.RunningProduction);

        public bool IsBuildingReadyToCollect => entity.IsIn(BuildingState.ProductionFinished);

        public Footprint Footprint => entity.FootprintAt(entity.Get<GridTransform>());

        /// <summary>The tiles that it would take elsewhere.</summary>
        public Footprint FootprintAt(GridTransform place) =>
            Design.Island.Footprint.Of(entity.Get<Building>().Type, place.X, place.Y, place.IsRotated);
    }

    public static GridTransform ToTransform(this GridParam grid) =>
        new(grid.PosX, grid.PosY, grid.RotationMode == GridRotationMode.Rotated);

    public static GridParam ToParam(this GridTransform place) => new()
    {
        PosX = place.X, PosY = place.Y,
        RotationMode = place.IsRotated ? GridRotationMode.Rotated : GridRotationMode.Default,
    };
}
