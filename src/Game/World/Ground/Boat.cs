using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>Sails around the island for ever, at a fixed distance from whatever shore is nearest.</summary>
sealed class Boat(Func<Coast> coast, float distance, float speed) : Component, IUpdated
{
    const float Look = .6f, SharpestTurn = .7f;

    float heading;

    protected override void OnStarted()
    {
        var place = Object.Position;
        while (coast().Shore(place.X, place.Z) < distance && place.X < GroundPlan.Size + Coast.Margin) place.X += 1;
        Object.Position = place;
    }

    public void Update(float delta)
    {
        var place = Object.Position;
        var wanted = Course(place.X, place.Z);
        var turn = MathF.IEEERemainder(wanted - heading, MathF.Tau);
        heading += Math.Clamp(turn, -SharpestTurn * delta, SharpestTurn * delta);
        var (x, z) = MathF.SinCos(heading);
        Object.Position = place + new Vector3(x, 0, z) * speed * delta;
        Object.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, heading);
    }

    /// <summary>Along the shore, and the more towards it or away from it the farther off the mark.</summary>
    float Course(float x, float z)
    {
        float here = coast().Shore(x, z);
        var away = new Vector2(coast().Shore(x + Look, z) - here, coast().Shore(x, z + Look) - here);
        if (away.LengthSquared() < 1e-6f) away = new(x - GroundPlan.Size / 2f, z - GroundPlan.Size / 2f);
        away = Vector2.Normalize(away);
        var course = new Vector2(-away.Y, away.X) + away * Math.Clamp((distance - here) * .4f, -1.5f, 1.5f);
        return MathF.Atan2(course.X, course.Y);
    }
}
