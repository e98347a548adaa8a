using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>Circles above a point that itself wanders over the island.</summary>
/// <param name="groundSize">In tiles.</param>
/// <param name="ahead">Seconds by which this one is ahead of the others, so that they fly apart.</param>
sealed class Gull(Vector2 groundSize, float ahead) : Component, IUpdated
{
    const float Radius = 5, Height = 6.5f, TurnsPerSecond = .05f;

    /// <summary>From the camera. A bird that comes closer than that would fill the view, so it is gone by then.</summary>
    const float Nearest = 20, WholeFrom = 30;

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
        var away = Vector3.Distance(Get<WorldCamera>().Position, Object.Position);
        Object.Scale = new(Math.Clamp((away - Nearest) / (WholeFrom - Nearest), 0, 1));
        Object.Rotation = Quaternion.CreateFromYawPitchRoll(-turn, 0, -.35f);
    }
}
