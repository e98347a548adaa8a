using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>Makes a template a one-shot effect that can be awaited.</summary>
public sealed class ParticleVFXHelper(ParticleEmitter particleSystem) : Component
{
    /// <summary>Ends after the effect's duration, whether or not particles are still alive.</summary>
    public Task PlayAsync()
    {
        particleSystem.Play();
        return Stage.Loop.Delay(particleSystem.Effect.Duration, UntilDisabled);
    }
}

/// <summary>Plays pooled templates that have a <see cref="ParticleVFXHelper"/> on their root.</summary>
public static class VFXUtils
{
    /// <summary>Does nothing for an empty key. A failure is logged.</summary>
    public static void SpawnVfx(Vector3 position, string effect, IPoolingService pools)
    {
        if (effect != "") Guard.InBackground(() => SpawnVfxAsync(position, effect, pools));
    }

    public static async Task SpawnVfxAsync(Vector3 position, string effect, IPoolingService pools)
    {
        var vfx = pools.GetOrCreateObject<ParticleVFXHelper>(effect);
        try
        {
            vfx.Object.Position = position;
            await vfx.PlayAsync();
        }
        finally
        {
            pools.ReturnToPool(effect, vfx);
        }
    }
}
