using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Grounds;

namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <summary>
/// Puts buildings into the world where they stand on their ground. One in the player's hand floats by itself.
/// </summary>
[RunsIn(SystemGroup.Sync, Place.First)]
sealed class GridToWorldSystem : GameSystem
{
    Query Standing => World.With<GridTransform>().With<Building>().Without<MoveSelectionTag>();

    protected override void OnCreated() => Require(Standing);

    protected override void Update(float delta)
    {
        foreach (var building in Standing.Changed<GridTransform, Building>())
            building.Set(new WorldPosition(MiddleOf(building)))
                .Set(new WorldRotation(Turned(building.Get<GridTransform>())));
    }

    Vector3 MiddleOf(Entity building) =>
        Get<IBuildingGroundService>()[building.Get<Building>().Ground].Current.MiddleOf(building.Footprint);

    /// <summary>The front always shows to the player.</summary>
    internal static Quaternion Turned(GridTransform place) =>
        Quaternion.CreateFromAxisAngle(Vector3.UnitY, place.IsRotated ? MathF.PI / 2 : 0);
}
