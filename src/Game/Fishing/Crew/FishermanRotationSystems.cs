/*
 * Turns the fisherman to the planned landing point, and back to his rest pose once nobody casts or
 * reels. Both systems turn the same node by way of TurnTowards, a share of the remaining angle at
 * a time.
 */
using System.Numerics;
using Kestrel.Tidewood.Game.Fishing.Casting;
using Kestrel.Tidewood.Game.Fishing.Fish;

namespace Kestrel.Tidewood.Game.Fishing.Crew;

/// <summary>While winding up, the fisherman turns to where the cast will land.</summary>
sealed class RotateFishermanToBobberSystem : FishingSystem
{
    protected override void OnCreated() => Require<PlannedBobberPosition>();

    protected override void Update(float delta)
    {
        var ship = World.FishingShip;
        if (!ship.TryGet<FishermanRotationData>(out var fisherman)) return;

        var target = World.With<PlannedBobberPosition>().First!.Value.Get<PlannedBobberPosition>().Value;
        var way = target - fisherman.FishermanTransform.WorldPosition;
        // The node turns relative to the ship, so the ship's heading is taken off: a target at 90
        // degrees seen from a ship heading 30 gives 60.
        var yaw = MathF.Atan2(way.X, way.Z) - MathF.Atan2(ship.Forward.X, ship.Forward.Z);
        fisherman.TurnTowards(Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw), delta);
    }
}

sealed class ResetFishermanRotationSystem : FishingSystem
{
    protected override void OnCreated() => Require<FishermanRotationData>();

    protected override void Update(float delta)
    {
        if (!World.CastingOrReeling.IsEmpty) return;

        var fisherman = World.FishingShip.Get<FishermanRotationData>();
        var likeness = Quaternion.Dot(fisherman.FishermanTransform.Rotation, fisherman.OriginalLocalRotation);
        // A quaternion and its negative are the same rotation, hence Abs. The threshold of .0001
        // is met at about 1.6 degrees.
        if (1 - MathF.Abs(likeness) < fisherman.RotationThreshold) return;

        fisherman.TurnTowards(fisherman.OriginalLocalRotation, delta);
        fisherman.FishermanTransform.Position = fisherman.OriginalLocalPosition;
    }
}
