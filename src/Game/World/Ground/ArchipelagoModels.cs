/*
 * Builds the models of a design's grounds in parallel, then joins their coasts in one shore map
 * over the rectangle that encloses them. BuildAsync is the way in: it keeps the task under its
 * design, so later callers with that design await the same result. The constructor must finish the
 * grounds first, because their coasts give the map its bounds.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>The land of all grounds, and one shore map for the sea around them.</summary>
sealed class ArchipelagoModels
{
    const float ShoreStep = .5f;

    /// <summary>
    /// Keys are compared by reference and held weakly: an equal but separate design gets its own
    /// build, and an entry goes with its design.
    /// </summary>
    static readonly ConditionalWeakTable<DesignData, Task<ArchipelagoModels>> Built = [];

    ArchipelagoModels(DesignData design)
    {
        Grounds = [.. design.BuildingGrounds.AsParallel().AsOrdered().Select(type => new GroundModels(type, design))];
        // Aggregate without a seed throws on an empty sequence, so a design needs at least one
        // ground.
        var min = Grounds.Select(Corner).Aggregate(Vector2.Min);
        var max = Grounds.Select(ground => Corner(ground) + Size(ground)).Aggregate(Vector2.Max);
        Shore = ShoreMap.DeepWater(min, max, ShoreStep, SeaService.OpenSea);
        foreach (var ground in Grounds)
        {
            // The map asks in world coordinates, but a coast counts from its ground's origin: with
            // the origin at 100, x = 103 becomes 3.
            var origin = ground.Type.Layout.OriginPosition.ToVector2();
            Shore.AddLand(Corner(ground), Corner(ground) + Size(ground),
                (x, z) => ground.Coast.Shore(x - origin.X, z - origin.Y));
        }
    }

    public IReadOnlyList<GroundModels> Grounds { get; }

    public ShoreMap Shore { get; }

    /// <summary>Builds them on other threads, once for each design.</summary>
    public static Task<ArchipelagoModels> BuildAsync(DesignData design) =>
        Built.GetValue(design, static design => Task.Run(() => new ArchipelagoModels(design)));

    static Vector2 Corner(GroundModels ground) =>
        ground.Type.Layout.OriginPosition.ToVector2() + new Vector2(ground.Coast.Area.X, ground.Coast.Area.Y);

    static Vector2 Size(GroundModels ground) => new(ground.Coast.Area.Width, ground.Coast.Area.Height);
}
