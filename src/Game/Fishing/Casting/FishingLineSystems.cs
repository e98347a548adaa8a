/*
 * Keeps the line and the range circle in the world while they are needed, and shapes the line. The
 * spawning systems create an entity with a view reference when their required queries are met and
 * destroy it when they stop. The points system finds the line by its tag, once it also has a
 * renderer, and lays a curve from the tip of the rod to the knot on the bobber.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Fishing.Fish;

namespace Kestrel.Tidewood.Game.Fishing.Casting;

/// <summary>On the ship: the tip of the rod.</summary>
readonly record struct FishingLineStartTransformComponent(SceneObject Value);

/// <summary>On the bobber: where the line is tied.</summary>
readonly record struct FishingLineEndTransformComponent(SceneObject Value);

readonly record struct FishingLineRendererTag;

readonly record struct FishingRangeRendererTag;

sealed class SpawnAndDespawnFishingLineRendererSystem : FishingSystem
{
    Entity line;

    protected override void OnCreated() => Require(Bobbers);

    protected override void OnStarted() => line = World.Create().Set<FishingLineRendererTag>()
        .Set(new ViewAssetReference(FishingViews.FishingLineRendererReference)).Set<WorldPosition>();

    protected override void OnStopped() => line.Destroy();
}

/// <summary>Draws the line from the rod to the bobber, once both views stand: slack, or taut while reeling.</summary>
[RunsIn(SystemGroup.Views)]
sealed class CreateFishingLinePointsSystem : FishingSystem
{
    const int PointAmount = 100;
    const float Sag = 2;

    Query Lines => World.With<FishingLineRendererTag>().With<LineRendererComponent>();

    protected override void OnCreated() => Require(Lines);

    protected override void Update(float delta)
    {
        // While either end is missing, the line keeps the points it had.
        if (!World.FishingShip.TryGet<FishingLineStartTransformComponent>(out var rod)
            || World.With<FishingLineEndTransformComponent>().First is not { } bobber) return;

        var start = rod.Value.WorldPosition;
        var end = bobber.Get<FishingLineEndTransformComponent>().Value.WorldPosition;
        // This pulls the curve but does not lie on it: the curve's middle gets only half of the
        // way there, so a Sag of 2 hangs 1 below the straight line. With 0 the line is straight.
        var bend = (start + end) / 2 - Vector3.UnitY * (IsReeling ? 0 : Sag);

        Span<Vector3> points = stackalloc Vector3[PointAmount];
        for (var i = 0; i < PointAmount; i++)
        {
            // Divided by 99, not 100, so that the last point has a share of 1 and lands exactly on
            // the bobber.
            var share = i / (PointAmount - 1f);
            // Blending the two legs by the same share gives a quadratic curve: at .5 it is a
            // quarter start, half bend and a quarter end.
            points[i] = Vector3.Lerp(Vector3.Lerp(start, bend, share), Vector3.Lerp(bend, end, share), share);
        }

        foreach (var line in Lines) line.Get<LineRendererComponent>().Value?.SetPositions(points);
    }
}

/// <summary>The circle around the ship that shows how far a cast may go.</summary>
sealed class SpawnAndDespawnFishingRangeLineRendererSystem : FishingSystem
{
    static readonly Vector3 AboveWater = new(0, .08f, 0);

    Entity circle;

    protected override void OnCreated()
    {
        Require(World.CastingOrReeling);
        Require<FishingShipTag>();
    }

    /// <summary>
    /// The radius is set once here; after that only the position is renewed.
    /// </summary>
    protected override void OnStarted() => circle = World.Create().Set<FishingRangeRendererTag>()
        .Set(new ViewAssetReference(FishingViews.FishingRangeLineRendererReference))
        .Set(new DrawCircleData(ShipConfig.ReelingRange));

    /// <summary>The ship may still be gliding.</summary>
    protected override void Update(float delta) => circle.Set(new WorldPosition(World.FishingShip.Place + AboveWater));

    protected override void OnStopped() => circle.Destroy();
}
