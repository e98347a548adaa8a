using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Island.Buildings.Views;

/// <summary>
/// Lifts a body, lets it bob and lean into its way, and lands it again. The body's rest is where its parent is, at its
/// normal size.
/// </summary>
sealed class BuildingMovementAnimationBehaviour(SceneObject body) : Component, IUpdated
{
    const float HighestHoverPoint = .85f, StartHoverDuration = .35f, EndHoverDuration = .16f, PunchDuration = .4f;

    /// <summary>The bob: its amplitude, and radians a second.</summary>
    const float HoverIntensity = .12f, HoverSpeed = 3.2f;

    /// <summary>A landing takes longer when the body has to fly back to its place.</summary>
    const float SecondsForTile = .03f, LongestFlight = .3f;

    /// <summary>Radians for each tile a second, and how quickly it follows.</summary>
    const float Lean = .035f, MostLean = .3f, LeanRate = 9;

    Sequence? sequence;
    Vector3 lastPosition, lean;
    float hoverSeconds;
    bool isLifted, isHovering;

    public void StartAnimation()
    {
        sequence?.Kill();
        body.Position = default;
        body.Scale = Vector3.One;
        isLifted = true;
        isHovering = false;
        hoverSeconds = 0;
        lastPosition = Object.WorldPosition;
        lean = default;
        IsOn = true;
        sequence = new Sequence(body)
            .Insert(0, Tween.Move(body, new(0, HighestHoverPoint, 0), StartHoverDuration, Ease.OutBack))
            .Insert(0, Tween.PunchScale(body, new(0, .14f, 0), PunchDuration, swings: 3))
            .Insert(StartHoverDuration, () => isHovering = true);
    }

    /// <param name="place">Where the parent is about to be put.</param>
    /// <param name="landed">Called when the body touches the ground.</param>
    public void StopAnimation(Vector3 place, Action landed)
    {
        if (!isLifted) return;
        sequence?.Kill();
        isLifted = isHovering = IsOn = false;
        body.Scale = Vector3.One;
        var way = Object.WorldPosition - place;
        body.Position += Vector3.Transform(way, Quaternion.Inverse(Object.Rotation));
        var seconds = EndHoverDuration + MathF.Min(way.Length() * SecondsForTile, LongestFlight);
        sequence = new Sequence(body)
            .Insert(0, Tween.Turn(body, Quaternion.Identity, EndHoverDuration))
            .Insert(0, Tween.Move(body, default, seconds, Ease.InQuad))
            .Insert(seconds, landed)
            .Insert(seconds, Tween.PunchScale(body, new(.1f, -.16f, .1f), PunchDuration, swings: 3));
    }

    public void Update(float delta)
    {
        LeanIntoWay(delta);
        if (!isHovering) return;
        var bob = HoverIntensity * MathF.Cos(hoverSeconds * HoverSpeed);
        body.Position = new(0, HighestHoverPoint - HoverIntensity + bob, 0);
        hoverSeconds += delta;
    }

    void LeanIntoWay(float delta)
    {
        var speed = (Object.WorldPosition - lastPosition) / delta;
        lastPosition = Object.WorldPosition;
        var wanted = new Vector3(speed.Z, 0, -speed.X) * Lean;
        if (wanted.Length() > MostLean) wanted *= MostLean / wanted.Length();
        lean = Vector3.Lerp(wanted, lean, MathF.Exp(-LeanRate * delta));
        var angle = lean.Length();
        var upright = Quaternion.Inverse(Object.Rotation);
        body.Rotation = angle < 1e-4f ? Quaternion.Identity
            : Quaternion.CreateFromAxisAngle(Vector3.Transform(lean / angle, upright), angle);
    }
}
