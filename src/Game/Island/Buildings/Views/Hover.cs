using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Island.Buildings.Views;

/// <summary>Lets a lifted body bob in the air and lean into its way. Its rest is where its parent is.</summary>
sealed class Hover(SceneObject body) : Component, IUpdated
{
    const float Height = .75f, LiftSeconds = .35f, Bob = .12f, BobSpeed = 3.2f;

    /// <summary>Radians for each tile a second, and how quickly it follows.</summary>
    const float Lean = .035f, MostLean = .3f, LeanRate = 9;

    Vector3 last, lean;
    float time;

    public void Update(float delta)
    {
        time += delta;
        var up = Ease.OutBack.Evaluate(Math.Min(time, LiftSeconds), LiftSeconds) * Height;
        body.Position = new(0, up + Bob * MathF.Sin(Math.Max(0, time - LiftSeconds) * BobSpeed), 0);

        var speed = (Object.WorldPosition - last) / delta;
        last = Object.WorldPosition;
        var wanted = new Vector3(speed.Z, 0, -speed.X) * Lean;
        if (wanted.Length() > MostLean) wanted *= MostLean / wanted.Length();
        lean = Vector3.Lerp(wanted, lean, MathF.Exp(-LeanRate * delta));
        var angle = lean.Length();
        var upright = Quaternion.Inverse(Object.Rotation);
        body.Rotation = angle < 1e-4f ? Quaternion.Identity
            : Quaternion.CreateFromAxisAngle(Vector3.Transform(lean / angle, upright), angle);
    }

    protected override void OnEnabled() => (last, lean, time) = (Object.WorldPosition, default, 0);
}
