using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>Lets an object emit particles. Calls also apply to the emitters below its object.</summary>
public sealed class ParticleEmitter(ParticleEffect effect) : Component, IUpdated
{
    Particles? particles;
    float time;

    public ParticleEffect Effect => effect;

    public bool PlaysWhenEnabled { get; init; }

    public bool IsEmitting { get; private set; }

    /// <summary>It emits, or some of its particles still live.</summary>
    public bool IsPlaying => IsEmitting || !Living.IsEmpty;

    /// <summary>To draw: in the world, or relative to the object if the effect moves along.</summary>
    public ReadOnlySpan<Particle> Living => particles is null ? default : particles.Living;

    Vector3 Origin => effect.MovesAlong ? Vector3.Zero : Object.WorldPosition;

    public void Play()
    {
        foreach (var emitter in Object.All<ParticleEmitter>()) emitter.Begin();
    }

    /// <summary>Until the last particle is gone.</summary>
    public Task PlayAsync()
    {
        Play();
        var emitters = Object.All<ParticleEmitter>().ToArray();
        return Stage.Loop.Until(() => !emitters.Any(emitter => emitter.IsPlaying), UntilDisabled);
    }

    /// <summary>Existing particles live on.</summary>
    public void StopEmitting()
    {
        foreach (var emitter in Object.All<ParticleEmitter>(inactiveToo: true)) emitter.IsEmitting = false;
    }

    /// <summary>Starts or stops it, unless it does that already.</summary>
    public void SetEmitting(bool emits)
    {
        if (emits == IsEmitting) return;
        if (emits) Play();
        else StopEmitting();
    }

    /// <summary>Everything is gone at once.</summary>
    public void Hide()
    {
        StopEmitting();
        foreach (var emitter in Object.All<ParticleEmitter>(inactiveToo: true)) emitter.particles?.Clear();
    }

    public void Update(float delta)
    {
        if (particles is null) return;
        particles.Advance(delta);
        if (IsEmitting) Emit(particles, delta);
    }

    protected override void OnEnabled()
    {
        if (PlaysWhenEnabled) Begin();
    }

    protected override void OnDisabled()
    {
        IsEmitting = false;
        particles?.Clear();
    }

    void Begin()
    {
        particles ??= new(effect, Stage.Tools.Find<Random>() ?? new(0));
        IsEmitting = true;
        time = 0;
        particles.Emit(effect.Burst, Origin);
    }

    void Emit(Particles target, float delta)
    {
        target.EmitFor(MathF.Min(delta, effect.Duration - time), Origin);
        time += delta;
        if (time < effect.Duration) return;
        if (effect.Loops) Begin();
        else IsEmitting = false;
    }
}
