using System.Numerics;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>What particles of one kind do. Lengths and directions are those of the place where it is used.</summary>
public sealed record ParticleEffect
{
    /// <summary>Emitted at once, at the beginning of each cycle.</summary>
    public int Burst { get; init; }

    /// <summary>Emitted per second.</summary>
    public float Rate { get; init; }

    /// <summary>How long it emits, in seconds.</summary>
    public float Duration { get; init; } = 1;

    public bool Loops { get; init; }

    /// <summary>Particles move with their emitter instead of staying in world space.</summary>
    public bool MovesAlong { get; init; }

    /// <summary>The size of the box in which they spawn.</summary>
    public Vector3 Area { get; init; }

    public Vector3 Direction { get; init; } = Vector3.UnitY;

    /// <summary>How far they stray from the direction: 0 not at all, 1 to all sides.</summary>
    public float Spread { get; init; }

    public FloatRange Speed { get; init; } = 1;

    public Vector3 Gravity { get; init; }

    /// <summary>The share of its speed that a particle loses in a second.</summary>
    public float Drag { get; init; }

    public FloatRange Life { get; init; } = 1;

    public FloatRange Size { get; init; } = 1;

    /// <summary>At the end of its life, as a share of its first size.</summary>
    public float Growth { get; init; } = 1;

    /// <summary>Radians a second.</summary>
    public FloatRange Spin { get; init; }

    /// <summary>Each particle takes one of them.</summary>
    public IReadOnlyList<SKColor> Colors { get; init; } = [SKColors.White];

    /// <summary>The fractions of a particle's lifetime spent fading in and out.</summary>
    public float FadeIn { get; init; } = .1f;

    public float FadeOut { get; init; } = .4f;
}

/// <summary>Any value from the least to the most.</summary>
public readonly record struct FloatRange(float Least, float Most)
{
    public static implicit operator FloatRange(float value) => new(value, value);

    public float Pick(Random random) => Least + (Most - Least) * random.NextSingle();
}
