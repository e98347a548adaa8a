/*
 * Builds the scenery of a fishing territory and the shapes that stop a ship, all in the
 * constructor. Props become models, and those with a clearance also become round obstacles. Piers,
 * boats and sea stacks off the building grounds and the barriers of the territories join them in
 * one SeaObstacles object. MarkEdge puts floats around the bounds of the whole sea, not of the
 * territory. Places on the sea are 2D, and their Y becomes Z in the scene.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Fishing.Territories;

/// <summary>The buoys, rocks and weeds of a territory and of those it includes, and all that a ship can hit.</summary>
sealed class FishingTerritory : SceneObject
{
    const string Pier = "pier", SeaStack = "prop/sea-stack";
    const float PierLength = 6, PierRadius = .7f, MooredBoatRadius = .8f, SeaStackRadius = 1.4f, FloatSpacing = 5;

    public FishingTerritory(DesignData design, FishingTerritoryDefinition definition, float waterLevel)
    {
        Definition = definition;
        // Made a list because it is gone through twice, for the models and for the obstacles.
        var props = design.TerritoriesUpTo(definition).SelectMany(territory => territory.Props).ToList();
        foreach (var prop in props)
            Add(new ModelObject
            {
                Key = prop.View,
                Position = prop.Position.ToVector3(),
                Rotation = Coordinates.ToRotation(prop.Rotation),
                Scale = new((float)prop.Scale),
            });
        MarkEdge(design.Archipelago, waterLevel);
        Add(new SeaObstacles
        {
            Layer = SeaObstacles.ObstacleLayer,
            Sea = design.Archipelago,
            Obstacles =
            [
                .. from prop in props
                   where prop.Clearance > 0
                   select new Obstacle(prop.Position.ToVector2(), (float)prop.Clearance),
                .. design.BuildingGrounds.SelectMany(ObstaclesOff),
                .. from territory in design.TerritoriesUpTo(definition)
                   from barrier in territory.Barriers
                   select new Obstacle(barrier.From.ToVector2(), barrier.To.ToVector2(), (float)barrier.Radius),
            ],
        });
    }

    public FishingTerritoryDefinition Definition { get; }

    /// <summary>A line of floats shows why the ship goes no further.</summary>
    void MarkEdge(ArchipelagoImmutableData sea, float waterLevel)
    {
        Vector2 min = sea.SeaMin.ToVector2(), max = sea.SeaMax.ToVector2();
        // The first corner comes again at the end, so that pairing each with its successor gives
        // all four sides.
        Vector2[] corners = [min, new(max.X, min.Y), max, new(min.X, max.Y), min];
        foreach (var (from, to) in corners.Zip(corners.Skip(1)))
        {
            // Rounding to a whole number spreads the floats evenly, so the spacing is only near 5.
            // A side of 52 gets 10 floats, 5.2 apart; one of 2.5 or less gets none.
            var count = MathF.Round(Vector2.Distance(from, to) / FloatSpacing);
            for (var i = 0; i < count; i++)
            {
                // The division is a float one, as count is a float. It stays below 1, so the far
                // corner is left to the next side and gets no second float.
                var place = Vector2.Lerp(from, to, i / count);
                Add(new ModelObject { Key = SeaProps.Float, Position = new(place.X, waterLevel, place.Y) });
            }
        }
    }

    /// <summary>What stands in the water off the coast of a ground.</summary>
    static IEnumerable<Obstacle> ObstaclesOff(BuildingGroundType ground)
    {
        // The kind of obstacle hangs on the model key. A prop whose key matches none of the cases
        // is passed over, so a new kind of thing in the water needs its own case here.
        foreach (var prop in ground.Landscape.Props)
        {
            // Props are placed relative to the origin of their ground.
            var place = ground.Layout.OriginPosition.ToVector2() + prop.Position.ToVector2();
            // Sine goes to X and cosine to Y, so a rotation of 0 points along +Y and 90 along +X.
            // A pier at (10, 20) turned by 90 reaches to (16, 20).
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians((float)prop.Rotation));
            // Only the sea stack follows the scale of its prop: at 1.5 its radius is 2.1. Piers
            // and boats have fixed sizes.
            if (prop.View == Pier) yield return new(place, place + new Vector2(sin, cos) * PierLength, PierRadius);
            else if (prop.View.StartsWith("boat/", StringComparison.Ordinal)) yield return new(place, MooredBoatRadius);
            else if (prop.View == SeaStack) yield return new(place, SeaStackRadius * (float)prop.Scale);
        }
    }
}
