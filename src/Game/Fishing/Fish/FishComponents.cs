using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.Fishing.Fish;

public readonly record struct FishTag;

public readonly record struct FishServerId(int Value);

public readonly record struct FishExpirationTimestamp(int Value);

/// <summary>It has bitten and is being reeled in: it neither expires nor is startled.</summary>
public readonly record struct FishHookedTag;

/// <summary>It has reached the ship, and is gone at the end of the frame.</summary>
public readonly record struct FishCaughtTag;

readonly record struct FishableLocksByVisionConeTag;

readonly record struct FishableLocksByRadiusTag;

readonly record struct FishBobberDetectionConfig(
    float BobberDetectionRange, float BobberDetectionConeFactor, float BobberSlowDetectionRange,
    float BobberSlowDetectionTime, float MinWaitingTime, float MaxWaitingTime);

/// <summary>The bobber that the fish is after.</summary>
readonly record struct FishLockOnEntity(Entity Value);

/// <summary>Where the bobber lay when the fish noticed it.</summary>
readonly record struct BobberPosition(Vector3 Value);

/// <summary>From the fish's middle to its mouth.</summary>
readonly record struct BitePositionOffset(float Value);

readonly record struct NibbleConfigData(
    float MinimumCooldown, float MaximumCooldown, int MinimumNibbles, int MaximumNibbles,
    float MinWaitTimeBeforeFleeing, float MaxWaitTimeBeforeFleeing, float NibbleMovementDistance,
    float MoveBackwardsTime, float MoveForwardsTime);

readonly record struct NibbleTag;

record struct NibbleAmount(int CurrentNibbles, int TargetNibbles);

/// <summary>Where the fish is when its mouth touches the bobber.</summary>
readonly record struct NibblePosition(Vector3 Value);

enum NibblePhase { MoveBackwards, Wait, MoveForwards }

record struct NibbleMovementData(
    Vector3 OriginPosition, Vector3 TargetPosition, float TotalMovementTime, NibblePhase NibblePhase,
    float CurrentMovementTime = 0);

record struct NibbleCooldown(float CurrentCooldown, float TotalCooldown);

/// <summary>On a fish that bites, until the player reels: the time to react.</summary>
record struct TimeUntilFleeing(float TotalWaitTime, float CurrentWaitTime = 0);

/// <summary>Units a second squared. The bobber gets a copy when the fish is hooked.</summary>
readonly record struct PullForce(float Value);

/// <summary>How often the pull changes its direction. The bobber gets a copy when the fish is hooked.</summary>
record struct FishPullAngleRecalculationTimer(float TotalTime, float CurrentTime = 0);

readonly record struct FleesWhenBobberTooCloseTag;

/// <summary>A bobber has landed too near. It stays until the flight is over.</summary>
readonly record struct FishStartledTag;

readonly record struct FleeRange(float Value);

readonly record struct FleeDistance(float Value);

readonly record struct FleeStartleDistance(float Value);

readonly record struct FleeOrigin(Vector3 Value);

readonly record struct FleeMovementSpeedModifier(float Value);

readonly record struct FishFleeDistancePercentageBeforeScaleDown(float Value);

readonly record struct FishSpawnConfigData(float RespawnTime, float SpawnScaleTime);

record struct FishRespawnTimer(float TotalTime, float CurrentTime = 0);
