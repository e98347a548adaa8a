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

/// <summary>All that stays in its place: the coasts, the edge of the sea, piers and rocks.</summary>
public sealed class SeaObstacles : WaterObstacle
{
    public const string ObstacleLayer = "obstacles";

    internal ArchipelagoImmutableData Sea { get; init; } = new();
    internal Obstacle[] Obstacles { get; init; } = [];

    public override Bounds WorldBounds => new(Sea.SeaMin.ToVector3(), Sea.SeaMax.ToVector3());

    protected override float DistanceTo(Vector3 point)
    {
        var place = new Vector2(point.X, point.Z);
        var toEdge = Vector2.Min(place - Sea.SeaMin.ToVector2(), Sea.SeaMax.ToVector2() - place);
        var room = Math.Min(Get<ISeaService>().DistanceToShore(point), Math.Min(toEdge.X, toEdge.Y));
        foreach (var obstacle in Obstacles) room = Math.Min(room, obstacle.DistanceTo(place));
        return room;
    }
}

/// <summary>A part of another ship's view: its hull, along z. It is in the way wherever that ship is seen.</summary>
public sealed class HullObstacle(float width, float length) : WaterObstacle
{
    const float Unseen = .1f;

    public override Bounds WorldBounds =>
        new Bounds(new(-width / 2, 0, -length / 2), new(width / 2, 0, length / 2)).Transformed(Object.WorldMatrix);

    protected override float DistanceTo(Vector3 point)
    {
        var ahead = Vector3.TransformNormal(Vector3.UnitZ, Object.WorldMatrix);
        var scale = ahead.Length();
        if (scale < Unseen) return float.MaxValue;

        var middle = new Vector2(Object.WorldPosition.X, Object.WorldPosition.Z);
        var half = new Vector2(ahead.X, ahead.Z) * (length - width) / 2;
        return new Obstacle(middle - half, middle + half, scale * width / 2).DistanceTo(new(point.X, point.Z));
    }
}
