using System.Numerics;

namespace Kestrel.Tidewood.Game.Fishing.Casting;

/// <summary>On the marker that shows where a cast would land.</summary>
readonly record struct CastAimTag;

/// <summary>On a sign that leads an angler: where a click on it casts.</summary>
public readonly record struct PlaceToCast(Vector3 Value);

/// <summary>On an entity of its own, while the fisherman winds up: where the cast will land.</summary>
readonly record struct PlannedBobberPosition(Vector3 Value);

/// <summary>On an entity of its own: the fisherman's swing has reached the moment to let go.</summary>
readonly record struct CastTriggered;

/// <summary>On an entity of its own: the player wants the bobber back.</summary>
readonly record struct RetrievalTriggered;

public readonly record struct FishingBobberTag;

/// <summary>The bobber flies out.</summary>
readonly record struct BobberCastingTag;

/// <summary>The bobber lies in the water, and fish may take it.</summary>
public readonly record struct BobberActiveTag;

/// <summary>The bobber flies back.</summary>
readonly record struct BobberRetrievingTag;
