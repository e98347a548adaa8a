using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Tutorial.Guidances;

/// <summary>Bobs beside a place of the world, facing the camera and keeping its size on the screen.</summary>
public sealed class GuidanceArrow : SceneObject, IUpdated
{
    internal const string Place = "WorldPosition", Offset = "WorldPositionOffset", Angle = "Rotation";
    internal const float DefaultRotation = -45;
    const float UsualDistance = 46, LongestSeconds = 6, ShortestSeconds = .5f;

    internal static readonly Vector3 DefaultOffset = new(-1.5f, 1.5f, 0);

    internal static readonly Guidance AtPosition = new("arrow", PointAsync)
    {
        Variables = new Dictionary<string, object>
        {
            [Place] = Vector3.Zero, [Offset] = DefaultOffset, [Angle] = DefaultRotation,
        },
    };

    /// <summary>Points down.</summary>
    static readonly Model Shape = Model.Build(b =>
    {
        b.Cone(0, 0, 0, .3f, .3f, .9f, 10, Palette.Mango);
        b.Rolled(MathF.PI).Cone(0, 0, 0, .72f, 0, 1, 10, Palette.Gold);
    });

    readonly ModelObject model;
    float seconds;

    public GuidanceArrow() => model = Add(new ModelObject { Model = Shape, Still = false });

    public required Vector3 Target { get; init; }
    public Vector3 TargetOffset { get; init; } = DefaultOffset;
    public float Degrees { get; init; } = DefaultRotation;

    public void Update(float delta)
    {
        seconds += delta;
        var camera = Get<WorldCamera>();
        var size = camera.Distance / UsualDistance;
        // The camera's own x points to the left of the screen. Halfway to the camera, no roof hides the arrow.
        var beside = Target + Vector3.Transform(TargetOffset with { X = -TargetOffset.X } * size, camera.Rotation);
        Position = Vector3.Lerp(beside, camera.Position, .5f);
        Rotation = camera.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(Degrees));
        Scale = new(size / 2);
        model.Position = new(0, .4f * MathF.Abs(MathF.Sin(seconds * 4)), 0);
    }

    protected override void OnEnabled() => Update(0);

    static async Task<bool> PointAsync(GuidanceController controller)
    {
        var arrow = controller.Add(new GuidanceArrow
        {
            Target = controller.GetBlackboardVariable<Vector3>(Place),
            TargetOffset = controller.GetBlackboardVariable<Vector3>(Offset),
            Degrees = controller.GetBlackboardVariable<float>(Angle),
        });
        var input = controller.Get<IInputService>();
        await controller.Stage.Loop.Until(
            () => arrow.seconds > (input.IsPointerPressed ? ShortestSeconds : LongestSeconds), controller.Stopped);
        return true;
    }
}
