/*
 * Simulates particles in an array whose first entries, up to the count, are the living ones. Emit
 * appends new ones, directly or for EmitFor, and Advance ages, moves and compacts the rest in
 * place. Both paths end in Show, which derives size and color from the age.
 */
using System.Numerics;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Motion;

public struct Particle
{
    internal Vector3 Velocity;
    internal float Life, Spin, FirstSize;
    /// <summary>
    /// Kept unchanged, as is the first size, since Show computes from them anew at each step.
    /// </summary>
    internal SKColor FullColor;

    public Vector3 Position { get; internal set; }

    public float Size { get; internal set; }

    /// <summary>Radians.</summary>
    public float Rotation { get; internal set; }

    public SKColor Color { get; internal set; }

    /// <summary>From 0 at its birth to 1 at its end.</summary>
    public float Age { get; internal set; }
}

/// <summary>
/// The particles of one effect. It only computes them: others draw <see cref="Living"/>, oldest first.
/// </summary>
public sealed class Particles(ParticleEffect effect, Random random)
{
    Particle[] particles = new Particle[16];
    int count;
    float due;

    /// <summary>
    /// A view of the array itself: read it again after emitting or advancing.
    /// </summary>
    public ReadOnlySpan<Particle> Living => particles.AsSpan(0, count);

    public void Clear()
    {
        count = 0;
        due = 0;
    }

    public void Emit(int number, Vector3 origin)
    {
        for (var i = 0; i < number; i++)
        {
            if (count == particles.Length) Array.Resize(ref particles, 2 * count);
            particles[count++] = Create(origin);
        }
    }

    /// <summary>Emits what is due after <paramref name="seconds"/> at the effect's rate.</summary>
    public void EmitFor(float seconds, Vector3 origin)
    {
        // The fraction is carried over: at a rate of 10, steps of .25 seconds emit 2, then 3.
        due += seconds * effect.Rate;
        Emit((int)due, origin);
        due -= (int)due;
    }

    public void Advance(float delta)
    {
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            ref var particle = ref particles[i];
            particle.Age += delta / particle.Life;
            if (particle.Age >= 1) continue;
            Move(ref particle, delta);
            // Closes the gaps of the dead in order of birth. The target never lies beyond the
            // particle being read, so none is overwritten unread.
            particles[kept++] = particle;
        }
        count = kept;
    }

    void Move(ref Particle particle, float delta)
    {
        // The cap of 1 lets a long step stop a particle, but not reverse it.
        particle.Velocity = (particle.Velocity + effect.Gravity * delta) * (1 - MathF.Min(effect.Drag * delta, 1));
        particle.Position += particle.Velocity * delta;
        particle.Rotation += particle.Spin * delta;
        Show(ref particle);
    }

    void Show(ref Particle particle)
    {
        // With fades of .1 and .4, presence is .5 at age .05, full from .1 to .6, and .5 again at
        // .8.
        var presence = Math.Clamp(MathF.Min(particle.Age / effect.FadeIn, (1 - particle.Age) / effect.FadeOut), 0, 1);
        particle.Size = particle.FirstSize * Blend.Number(1, effect.Growth, particle.Age);
        particle.Color = particle.FullColor.WithAlpha((byte)(particle.FullColor.Alpha * presence));
    }

    Particle Create(Vector3 origin)
    {
        var direction = Vector3.Lerp(Vector3.Normalize(effect.Direction), AnyDirection(), effect.Spread);
        var particle = new Particle
        {
            Position = origin + effect.Area * new Vector3(Side(), Side(), Side()) / 2,
            Velocity = direction * effect.Speed.Pick(random),
            Life = effect.Life.Pick(random),
            Spin = effect.Spin.Pick(random),
            FirstSize = effect.Size.Pick(random),
            FullColor = effect.Colors[random.Next(effect.Colors.Count)],
        };
        Show(ref particle);
        return particle;
    }

    /// <summary>
    /// Evenly spread over the unit sphere, because equal slices of height have equal surface.
    /// </summary>
    Vector3 AnyDirection()
    {
        var height = Side();
        var turn = random.NextSingle() * MathF.Tau;
        var radius = MathF.Sqrt(1 - height * height);
        return new(radius * MathF.Cos(turn), height, radius * MathF.Sin(turn));
    }

    /// <summary>
    /// From -1 up to, but not including, 1.
    /// </summary>
    float Side() => 2 * random.NextSingle() - 1;
}
