using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Ground;

namespace Kestrel.Tidewood.Game.Fishing.Territories;

/// <summary>A rounded bar on the water, such as a pier. With both ends at one place it is a disc.</summary>
readonly record struct Obstacle(Vector2 From, Vector2 To, float Radius)
{
    public Obstacle(Vector2 center, float radius) : this(center, center, radius) { }

    public float DistanceTo(Vector2 place)
    {
        var bar = To - From;
        var along = bar == Vector2.Zero ? 0 : Math.Clamp(Vector2.Dot(place - From, bar) / bar.LengthSquared(), 0, 1);
        return Vector2.Distance(place, From + bar * along) - Radius;
    }
}

/// <summary>
/// What ship and line can't cross: all coasts, the edge of the sea, piers and rocks. Heights don't count. They form
/// one distance field, so the ship slides smoothly along them, and a ray that leads out of one is never stopped.
/// </summary>
public sealed class SeaObstacles : Collider
{
    public const string ObstacleLayer = "obstacles";

    /// <summary>The ship is steered by its middle, so everything is grown by half its width.</summary>
    const float Margin = .9f;

    const float Contact = .02f, SmallestStep = .05f, Grazing = -.05f;
    const int MostSteps = 400;

    internal ArchipelagoImmutableData Sea { get; init; } = new();
    internal Obstacle[] Obstacles { get; init; } = [];

    public override Bounds WorldBounds => new(Sea.SeaMin.ToVector3(), Sea.SeaMax.ToVector3());

    public override Hit? Hit(Ray ray)
    {
        var distance = 0f;
        for (var step = 0; step < MostSteps; step++)
        {
            var point = ray.At(distance);
            var room = RoomAt(point);
            if (room < Contact && AwayAt(point) is var away && Vector3.Dot(away, ray.Direction) < Grazing)
                return new(this, distance, point, away);
            // The coasts' distances are estimates, so a whole step might jump into one.
            distance += Math.Max(SmallestStep, room * .7f);
        }
        return null;
    }

    public override bool Touches(Vector3 center, float radius) => RoomAt(center) <= radius;

    float RoomAt(Vector3 point)
    {
        var place = new Vector2(point.X, point.Z);
        var toEdge = Vector2.Min(place - Sea.SeaMin.ToVector2(), Sea.SeaMax.ToVector2() - place);
        var room = Math.Min(Get<ISeaService>().DistanceToShore(point), Math.Min(toEdge.X, toEdge.Y));
        foreach (var obstacle in Obstacles) room = Math.Min(room, obstacle.DistanceTo(place));
        return room - Margin;
    }

    Vector3 AwayAt(Vector3 point)
    {
        Vector3 x = Vector3.UnitX * .2f, z = Vector3.UnitZ * .2f;
        var slope = new Vector3(RoomAt(point + x) - RoomAt(point - x), 0, RoomAt(point + z) - RoomAt(point - z));
        return slope == Vector3.Zero ? slope : Vector3.Normalize(slope);
    }
}
