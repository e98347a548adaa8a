using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>Circles above a point that itself wanders over the island.</summary>
/// <param name="groundSize">In tiles.</param>
/// <param name="ahead">Seconds by which this one is ahead of the others, so that they fly apart.</param>
sealed class Gull(Vector2 groundSize, float ahead) : Component, IUpdated
{
    const float Radius = 5, Height = 6.5f, TurnsPerSecond = .05f;

    float time;

    public void Update(float delta)
    {
        time += delta;
        var turn = (time + ahead) * TurnsPerSecond * MathF.Tau;
        var (z, x) = MathF.SinCos(turn);
        var middle = new Vector3(
            groundSize.X * (.5f + .2f * MathF.Sin(time * .031f + ahead)), Height + MathF.Sin(time * .4f),
            groundSize.Y * (.5f + .2f * MathF.Cos(time * .023f + ahead)));
        Object.Position = middle + new Vector3(x, 0, z) * Radius;
        Object.Rotation = Quaternion.CreateFromYawPitchRoll(-turn, 0, -.35f);
    }
}
