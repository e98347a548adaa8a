using System.Numerics;

namespace Kestrel.Tidewood.Engine.Drawing;

[Flags]
public enum PartKind
{
    /// <summary>Casts a shadow where it rests.</summary>
    Solid = 1,

    /// <summary>Drops, sparks, letters of sleep: without a shadow.</summary>
    Airy = 2,

    /// <summary>Is itself a soft shadow, for models that move: still ones cast real shadows.</summary>
    Shade = 4,

    /// <summary>Without a shadow, and what lies behind it shines through. A see-through model has none.</summary>
    Smoke = 8,

    /// <summary>Without a shadow, and as bright at each corner as "sway" tells.</summary>
    Light = 16,
}

/// <param name="Place">Where the part belongs.</param>
/// <param name="Motion">How it has moved there after so many seconds.</param>
public sealed record ModelPart(Model Model, Matrix4x4 Place, Func<float, Matrix4x4> Motion, PartKind Kind)
{
    public Matrix4x4 At(float seconds) => Motion(seconds) * Place;
}
