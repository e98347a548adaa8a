using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.Fishing.Territories;

/// <summary>
/// What ship and line can't cross. Heights don't count. It is a distance field, so the ship slides smoothly along it,
/// and a ray that leads out of it is never stopped.
/// </summary>
public abstract class WaterObstacle : Collider
{
    /// <summary>The ship is steered by its middle, so everything is grown by half its width.</summary>
    const float Margin = .9f;

    const float Contact = .02f, SmallestStep = .05f, Grazing = -.05f, Farthest = 500;
    const int MostSteps = 400;

    public override Hit? Hit(Ray ray) => Hit(ray, Margin);

    /// <summary>Whether it would stop a line, which has no width, unlike the ship.</summary>
    public bool IsBetween(Vector3 from, Vector3 to) =>
        Hit(new(from, Vector3.Normalize(to - from)), margin: 0) is { } hit
        && hit.Distance <= Vector3.Distance(from, to);

    Hit? Hit(Ray ray, float margin)
    {
        var distance = 0f;
        for (var step = 0; step < MostSteps && distance < Farthest; step++)
        {
            var point = ray.At(distance);
            var room = DistanceTo(point) - margin;
            if (room < Contact && AwayAt(point) is var away && Vector3.Dot(away, ray.Direction) < Grazing)
                return new(this, distance, point, away);
            // The coasts' distances are estimates, so a whole step might jump into one.
            distance += Math.Max(SmallestStep, room * .7f);
        }
        return null;
    }

    public override bool Touches(Vector3 center, float radius) => RoomAt(center) <= radius;

    /// <summary>Negative inside.</summary>
    protected abstract float DistanceTo(Vector3 point);

    float RoomAt(Vector3 point) => DistanceTo(point) - Margin;

    Vector3 AwayAt(Vector3 point)
    {
        Vector3 x = Vector3.UnitX * .2f, z = Vector3.UnitZ * .2f;
        var slope = new Vector3(RoomAt(point + x) - RoomAt(point - x), 0, RoomAt(point + z) - RoomAt(point - z));
        return slope == Vector3.Zero ? slope : Vector3.Normalize(slope);
    }
}
