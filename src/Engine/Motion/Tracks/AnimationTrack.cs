using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion.Tracks;

/// <summary>Leads a property from key to key, on an object that may be bound and unbound while it plays.</summary>
public sealed class AnimationTrack(Property<SceneObject, Vector3> property, params Keyframe<Vector3>[] keys) : Track
{
    Track? bound;
    float? shown;

    /// <summary>A new object takes the current pose at once; the old one is left as it was found.</summary>
    public SceneObject? Binding
    {
        get;
        set
        {
            bound?.Rest();
            field = value;
            bound = value is null ? null : Keys(value, property, keys);
            if (shown is { } time) bound?.Show(time);
        }
    }

    internal override void Show(float time)
    {
        shown = time;
        bound?.Show(time);
    }

    internal override void Rest() => bound?.Rest();
}
