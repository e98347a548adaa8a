using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Island.Locks;

/// <summary>On the lock over an island; there is one for each feature.</summary>
/// <param name="FeatureId">The feature that opens the island.</param>
/// <param name="BuildingGroundId">The island.</param>
/// <param name="UnlockIndicatorWorldPosition">Where the lock was first shown, for whatever points at it.</param>
/// <param name="ZoomTargetPosition">Where the camera flies on a tap.</param>
/// <param name="ShouldInteract">Whether taps count.</param>
public readonly record struct IslandLocked(
    Id<FeatureUnlockType> FeatureId, Id<BuildingGroundType> BuildingGroundId,
    Vector3 UnlockIndicatorWorldPosition, Vector3 ZoomTargetPosition, bool ShouldInteract);

/// <summary>The camera has arrived at a tapped lock that can be opened.</summary>
public readonly record struct UnlockableIslandTappedEvent(
    Id<FeatureUnlockType> FeatureId, Id<BuildingGroundType> BuildingGroundId) : IGameEvent;
