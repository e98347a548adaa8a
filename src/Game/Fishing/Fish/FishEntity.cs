/*
 * Assembles a fish entity from a server slot and the configuration of its container.
 * CreateNewFishEntity sets identity, view, position and spawn data, then the helpers add the
 * components for swimming, biting and fleeing, the starting state and the growth from nothing. The
 * fish's behaviour is not here: these methods only attach data and tags. GrowIn can also be used
 * by itself on a fish that already has its spawn data.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Fishing.Fish;

public static class FishEntity
{
    /// <summary>A new fish. It grows in at <paramref name="position"/> and wanders around its origin.</summary>
    public static Entity CreateNewFishEntity(
        this Engine.Entities.World world, FishSpawnData slot, FishableContainerType container, Vector3 origin,
        float range, Vector3 position)
    {
        // The container decides how the fish behaves and looks; the slot only gives the server's
        // id and the expiry time.
        var config = container.FishConfigData;
        var fish = world.Create().Set<FishTag>().Set<PlayerOwnedTag>()
            .Set(new FishServerId(slot.FishServerId))
            .Set(new FishExpirationTimestamp(slot.ExpirationTimeStamp))
            .Set(new ViewAssetReference(container.View)).Set<DisabledByType>().Set<DisableOnZeroScaleTag>()
            .Set(new WorldPosition(position)).Set<LocalPosition>().Set<WorldRotation>().Set<WorldScale>()
            .Set(new MovementOriginPoint(origin)).Set(new MovementRange(range))
            .Set(new FishSpawnConfigData(config.RespawnTime, config.SpawnScaleUpTime));
        AddSwimming(fish, config);
        AddBiting(fish, config);
        AddFleeing(fish, config);
        InitializeFishState(fish);
        // Has to follow the chain above: it reads the FishSpawnConfigData set there, and replaces
        // the default WorldScale with zero.
        GrowIn(fish);
        return fish;
    }

    /// <summary>
    /// Starts at scale zero and asks for a change from 0 to 1 over the configured SpawnScaleTime.
    /// The fish must already carry FishSpawnConfigData, because the duration is read from it.
    /// </summary>
    internal static void GrowIn(Entity fish) => fish
        .Set(new WorldScale(Vector3.Zero))
        .Set(new ScaleEntityProcessData(0, 1))
        .Set(new ScaleEntityProcessTime(fish.Get<FishSpawnConfigData>().SpawnScaleTime));

    /// <summary>
    /// The current speed starts at the configured movement speed. It is a component of its own
    /// beside MovementConfigData, so it can change while the configured value stays.
    /// </summary>
    static void AddSwimming(Entity fish, FishConfigData config) => fish
        .Set<Velocity>().Set<DesiredMovementVector>()
        .Set(new VelocityDamping(config.DecelerationRate))
        .Set(new MovementConfigData(config.MovementSpeed, config.TurningSpeed, config.MinimumSpeedFactor))
        .Set(new CurrentMovementSpeed(config.MovementSpeed))
        .Set(new RandomMovementDistance(config.MinMovementDistance, config.MaxMovementDistance))
        .Set(new MovementCooldownConfigData(config.MinimumIdleInSeconds, config.MaximumIdleInSeconds));

    static void AddBiting(Entity fish, FishConfigData config)
    {
        // A fish gets exactly one of the two tags. Any lock type other than Radius ends up with
        // the vision cone, so a new type would need its own branch here.
        if (config.FishLockOnType == FishLockOnType.Radius) fish.Set<FishableLocksByRadiusTag>();
        else fish.Set<FishableLocksByVisionConeTag>();
        // The offset is only a default here, since nothing in the configuration supplies the
        // distance from the fish's middle to its mouth.
        fish.Set<BitePositionOffset>()
            .Set(new FishBobberDetectionConfig(
                config.BobberDetectionRange, config.BobberDetectionConeFactor,
                config.BobberSlowDetectionRange, config.BobberSlowDetectionTime,
                config.MinWaitingTimeBeforeSwimmingToBobberInSeconds,
                config.MaxWaitingTimeBeforeSwimmingToBobberInSeconds))
            .Set(new NibbleConfigData(
                config.MinimumTimeBetweenNibbles, config.MaximumTimeBetweenNibbles,
                config.MinimumNibbleAmount, config.MaximumNibbleAmount,
                config.MinTimeOfNotReelingBeforeFishFleesInSeconds, config.MaxTimeOfNotReelingBeforeFishFleesInSeconds,
                config.MovementDistanceBetweenNibbles,
                config.NibbleBackwardsMovementTime, config.NibbleForwardsMovementTime))
            .Set(new PullForce(config.FishPullForce))
            .Set(new FishPullAngleRecalculationTimer(config.TimeBetweenPullAngleChange));
    }

    static void AddFleeing(Entity fish, FishConfigData config)
    {
        // The tag alone says whether a bobber that lands too near startles the fish. The ranges
        // and distances below are set either way, so their presence doesn't mean that the fish
        // flees.
        if (config.FleesIfBobberLandsTooClose) fish.Set<FleesWhenBobberTooCloseTag>();
        fish.Set(new FleeRange(config.FleeRange))
            .Set(new FleeDistance(config.FleeDistance))
            .Set(new FleeStartleDistance(config.FleeStartleDistance))
            .Set(new FleeMovementSpeedModifier(config.FleeingMovementSpeedFactor))
            .Set(new FishFleeDistancePercentageBeforeScaleDown(config.FleePercentageBeforeScaleDown));
    }

    /// <summary>
    /// Puts the components of the later states on the fish from the start, with default values.
    /// Those values mean nothing yet: an empty FishLockOnEntity, for instance, is not a bobber that
    /// the fish is after.
    /// </summary>
    static void InitializeFishState(Entity fish)
    {
        // The fish begins by wandering, with no state before it. StateChanged is true from the
        // start, which marks this first state as newly entered.
        fish.Set(new CurrentFishState(FishState.MoveRandomly, FishState.None, FishSubState.None, StateChanged: true))
            .Set<MoveRandomlyTag>().Set<FishLockOnEntity>().Set<BobberPosition>()
            .Set<NibbleTag>().Set<NibbleAmount>().Set<NibbleMovementData>().Set<NibbleCooldown>().Set<NibblePosition>()
            .Set<FleeOrigin>().Set<FishRespawnTimer>();
        // Comes last, when the state and the components set above are already on the fish.
        FishStateConstants.SwitchComponents(fish, FishState.None);
    }
}
