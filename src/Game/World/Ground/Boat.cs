using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>Sails its own circle for ever, so that it meets neither land nor another boat.</summary>
sealed class Boat(BoatRoute route) : Component, IUpdated
{
    readonly Vector2 center = route.Position.ToVector2();

    // Boats of different circles don't point the same way.
    float angle = (float)route.Position[0];

    public void Update(float delta)
    {
        angle = (angle + delta * (float)(route.Speed / route.Radius)) % MathF.Tau;
        var (x, z) = MathF.SinCos(angle);
        var place = center + new Vector2(x, z) * (float)route.Radius;
        Object.Position = new(place.X, LandShape.WaterLevel, place.Y);
        Object.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle + MathF.PI / 2);
    }
}
