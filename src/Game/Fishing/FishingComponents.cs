using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Fishing.Controls;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing;

/// <summary>On an entity of its own: the chosen lure, and how many of it a cast needs.</summary>
public readonly record struct CurrentFishingCost(Id<FishingLureType> LureBalancingId, int Amount = 1);

/// <summary>A fish as the server lists it.</summary>
public readonly record struct FishSpawnData(
    int FishServerId, int SpawnPointId, int FishableContainerId, int ExpirationTimeStamp);

public readonly record struct FishingShipTag;

/// <summary>The ship holds this and <see cref="FishingShipStandingTag"/>; one of them is switched on.</summary>
public readonly record struct FishingShipMovingTag;

public readonly record struct FishingShipStandingTag;

/// <summary>On the ship: the longest cast.</summary>
public readonly record struct ReelingRange(float Value);

/// <summary>On the ship: the shortest cast.</summary>
public readonly record struct MinCastingDistance(float Value);

/// <summary>On the marker of the place that the ship sails to.</summary>
public readonly record struct FishingShipMovementMarkerTag;

public readonly record struct FishingCameraFollowTargetTag;

public readonly record struct FishingMarketShipTag;

public readonly record struct FishMarketBoatId(int Value);

/// <summary>Switched on while the ship is near enough for the market ship or the boatyard to be tapped.</summary>
public readonly record struct FishingInteractableObjectActiveTag;

public static class FishingQueries
{
    extension(Engine.Entities.World world)
    {
        /// <summary>Matches while the player fishes, casts or reels.</summary>
        public Query AnyFishingMode =>
            world.With<TidewoodFlagFishingTag>().Or<TidewoodFlagCastingTag>().Or<TidewoodFlagReelingTag>();

        public Query CastingOrReeling => world.With<TidewoodFlagCastingTag>().Or<TidewoodFlagReelingTag>();

        /// <summary>Doesn't exist until fishing is unlocked.</summary>
        public Entity FishingShip => world.With<FishingShipTag>().First ?? default;

        public CurrentFishingCost FishingCost =>
            world.With<CurrentFishingCost>().First!.Value.Get<CurrentFishingCost>();

        public CurrentFishingInput FishingInput =>
            world.With<CurrentFishingInput>().First!.Value.Get<CurrentFishingInput>();
    }
}
