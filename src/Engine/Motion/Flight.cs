using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>A cubic curve from start to end, drawn towards the two points between them.</summary>
public readonly record struct Bezier(Vector3 Start, Vector3 StartControl, Vector3 EndControl, Vector3 End)
{
    public Vector3 At(float t)
    {
        var rest = 1 - t;
        return rest * rest * rest * Start + 3 * rest * rest * t * StartControl
            + 3 * rest * t * t * EndControl + t * t * t * End;
    }
}

/// <summary>
/// Flies an object along a curve. How far it is, and how large, are read from curves over the elapsed seconds.
/// </summary>
sealed class Flight : Tween
{
    readonly SceneObject target;
    readonly Bezier path;
    readonly Func<float, float> progress;
    readonly Func<float, float>? scale;

    public Flight(
        SceneObject target, Bezier path, float seconds, Func<float, float> progress, Func<float, float>? scale)
        : base(target, seconds, Ease.Linear)
    {
        this.target = target;
        this.path = path;
        this.progress = progress;
        this.scale = scale;
        Show(0);
    }

    internal override (object? Target, object? Property) Subject => (target, ObjectProperties.Position);

    private protected override void Show(float share)
    {
        var elapsed = share * Seconds;
        target.Position = path.At(progress(elapsed));
        if (scale is not null) target.Scale = new(scale(elapsed));
    }
}
