using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>Circles above a point that itself wanders over the island.</summary>
/// <param name="ahead">Seconds: gulls with different ones fly apart.</param>
sealed class Gull(float ahead) : Component, IUpdated
{
    const float Radius = 5, Height = 6.5f, TurnsPerSecond = .05f;

    float time;

    public void Update(float delta)
    {
        time += delta;
        var turn = (time + ahead) * TurnsPerSecond * MathF.Tau;
        var (z, x) = MathF.SinCos(turn);
        var middle = new Vector3(
            GroundPlan.Size * (.5f + .2f * MathF.Sin(time * .031f + ahead)), Height + MathF.Sin(time * .4f),
            GroundPlan.Size * (.5f + .2f * MathF.Cos(time * .023f + ahead)));
        Object.Position = middle + new Vector3(x, 0, z) * Radius;
        Object.Rotation = Quaternion.CreateFromYawPitchRoll(-turn, 0, -.35f);
    }
}
