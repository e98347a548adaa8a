using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Tutorial.Steps;

namespace Kestrel.Tidewood.Game.Tutorial.Guidances;

/// <summary>The shared arrow: it points at a place of the world until the player presses somewhere.</summary>
static class GuidanceArrow
{
    public const string Place = "WorldPosition", Offset = "WorldPositionOffset", Angle = "Rotation";
    public const float DefaultRotation = -45;
    const float LongestSeconds = 6, ShortestSeconds = .5f;

    public static readonly Vector3 DefaultOffset = new(-1.5f, 1.5f, 0);

    public static readonly Guidance AtPosition = new("arrow", PointAsync)
    {
        Variables = new Dictionary<string, object>
        {
            [Place] = Vector3.Zero, [Offset] = DefaultOffset, [Angle] = DefaultRotation,
        },
    };

    static async Task<bool> PointAsync(GuidanceController guidance)
    {
        // The offset is meant as the player sees it; the camera's own x points to the left of the screen.
        var offset = guidance.GetBlackboardVariable<Vector3>(Offset);
        var beside = Vector3.Transform(offset with { X = -offset.X }, guidance.Get<WorldCamera>().Rotation);
        guidance.ShowArrowOnWorldPositionAction(
            guidance.GetBlackboardVariable<Vector3>(Place), beside,
            arrowRotation: guidance.GetBlackboardVariable<float>(Angle));
        var since = guidance.Stage.Loop.Now;
        var input = guidance.Get<IInputService>();
        await guidance.UntilAsync(() => guidance.Stage.Loop.Now - since
            > (input.IsPointerPressed ? ShortestSeconds : LongestSeconds));
        return true;
    }
}
