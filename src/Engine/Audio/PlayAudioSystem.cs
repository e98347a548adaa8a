using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Engine.Audio;

/// <summary>Makes its entity one sound, played once. Nobody can stop it, so it never loops.</summary>
public readonly record struct AudioClipData(string Key, Vector3? Position = null);

/// <summary>Plays each <see cref="AudioClipData"/> and destroys its entity.</summary>
public sealed class PlayAudioSystem : GameSystem
{
    protected override void OnCreated() => Require<AudioClipData>();

    protected override void Update(float delta)
    {
        foreach (var entity in World.With<AudioClipData>())
        {
            var sound = entity.Get<AudioClipData>();
            Get<IAudioService>().PlayOnce(sound.Key, sound.Position);
            entity.Destroy();
        }
    }
}
