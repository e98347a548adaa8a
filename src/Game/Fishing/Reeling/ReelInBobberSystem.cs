using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing.Reeling;

/// <summary>On the bobber: by how many degrees the fish pulls to one side of straight away from the ship.</summary>
readonly record struct FishPullAngle(float Value);

/// <summary>The tug of war: the fish keeps pulling the bobber away, each press jerks it towards the ship.</summary>
sealed class ReelInBobberSystem : FishingSystem
{
    const float WidestPullAngle = 75;

    protected override void OnCreated() => Require<TidewoodFlagReelingTag>();

    protected override void Update(float delta)
    {
        if (IsPlayerKeptFromRod)
        {
            foreach (var bobber in ActiveBobbers.With<Velocity>()) bobber.Set<Velocity>();
            return;
        }
        foreach (var bobber in ActiveBobbers.With<CurrentFishingShipPosition>().With<PullForce>())
        {
            var away = FishMath.Direction(bobber.Get<CurrentFishingShipPosition>().Value, bobber.Place);
            var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(PullAngle(bobber, delta)));
            Push(bobber, Vector3.Transform(away, turn), bobber.Get<PullForce>().Value * delta);
            if (World.FishingInput.IsReelingFish) Push(bobber, -away, ShipConfig.ReelingSpeed);
        }
    }

    float PullAngle(Entity bobber, float delta)
    {
        ref var timer = ref bobber.Write<FishPullAngleRecalculationTimer>();
        if (timer.CurrentTime < timer.TotalTime) timer.CurrentTime += delta;
        else
        {
            timer.CurrentTime = 0;
            bobber.Set(new FishPullAngle(Random.Between(-WidestPullAngle, WidestPullAngle)));
        }
        return bobber.Get<FishPullAngle>().Value;
    }

    /// <summary>On each axis the bobber gets no faster than the reeling speed along that direction.</summary>
    void Push(Entity bobber, Vector3 direction, float speed)
    {
        var limit = Vector3.Abs(direction) * ShipConfig.ReelingSpeed;
        bobber.Set(new Velocity(Vector3.Clamp(bobber.Get<Velocity>().Value + direction * speed, -limit, limit)));
    }
}
