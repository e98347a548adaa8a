using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Fishing.Controls;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Fishing.Territories;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing.Ship;

/// <summary>Steers the ship: along the stick or the keys, towards a held pointer, or to a clicked place.</summary>
[RunsBefore<SteeringSystem>]
sealed class SetFishingShipMovementVectorSystem : GameSystem
{
    /// <summary>How far short of an obstacle a destination lies.</summary>
    const float PullBack = .01f;

    readonly List<Hit> hits = [];

    protected override void OnCreated() => Require<FishingShipTag>();

    protected override void Update(float delta)
    {
        var ship = World.FishingShip;
        var input = World.FishingInput;
        if (World.With<TidewoodFlagFishingTag>().IsEmpty) SetMovementVector(ship, Vector3.Zero);
        else if (input.MovementInput != Vector2.Zero || input.IsUsingControlStick)
            SetMovementVector(ship, AsTheCameraSees(input.MovementInput));
        else if (input.MoveShipByTap || input.MoveShipByTouch) FollowPointer(ship, input);
        else if (!ship.Has<MovementDestination>()) SetMovementVector(ship, Vector3.Zero);
    }

    static void SetMovementVector(Entity ship, Vector3 vector) =>
        ship.Remove<MovementDestination>().Set(new DesiredMovementVector(vector));

    /// <summary>Up is away from the camera. The length stays.</summary>
    Vector3 AsTheCameraSees(Vector2 stick)
    {
        var ahead = Vector3.Normalize(Get<WorldCamera>().Forward with { Y = 0 });
        return Vector3.Cross(ahead, Vector3.UnitY) * stick.X + ahead * stick.Y;
    }

    void FollowPointer(Entity ship, CurrentFishingInput input)
    {
        var position = ship.Place;
        if (Get<WorldCamera>().GroundAt(input.TouchedScreenPosition, position.Y) is not { } target) return;
        var distance = Vector3.Distance(position, target);
        if (distance < PullBack) return;

        var direction = (target - position) / distance;
        if (!input.MoveShipByTap)
        {
            SetMovementVector(ship, direction);
            return;
        }
        Get<Colliders>().Pick(new(position, direction), SeaObstacles.ObstacleLayer, hits);
        if (hits is [var nearest, ..] && nearest.Distance <= distance) target = nearest.Point - direction * PullBack;
        ship.Set(new MovementDestination(target));
    }
}

/// <summary>Once the ship has nearly stopped it lies still, instead of creeping on for seconds.</summary>
[RunsAfter<SteeringSystem>, RunsBefore<SetMovementVelocitySystem>]
sealed class StopCreepingShipSystem : GameSystem
{
    const float Creeping = .12f;

    protected override void OnCreated() => Require<FishingShipTag>();

    protected override void Update(float delta)
    {
        var ship = World.FishingShip;
        var isDriven = ship.Get<DesiredMovementVector>().Value != Vector3.Zero;
        if (!isDriven && ship.Get<Velocity>().Value.Length() < Creeping) ship.Set(new Velocity());
    }
}

/// <summary>A click on the ship puts to sea, and at sea it gets the rod out. A double click only puts to sea.</summary>
[RunsIn(SystemGroup.Input, Place.Last)]
sealed class FishingShipTappedSystem : GameSystem
{
    protected override void OnCreated() => Require(World.With<InteractableInput>().With<FishingShipTag>());

    protected override void Update(float delta)
    {
        if (!World.With<TidewoodFlagNoneTag>().IsEmpty) Get<IFishingService>().StartFishing();
        else if (!World.With<TidewoodFlagFishingTag>().IsEmpty && !Get<IInputService>().IsDoubleClick)
            Get<IFishingService>().StartCasting();
    }
}
