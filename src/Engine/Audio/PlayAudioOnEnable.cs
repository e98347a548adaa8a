using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Audio;

/// <summary>Plays a sound each time its object appears. The sound stays loaded as long as the object exists.</summary>
public sealed class PlayAudioOnEnable(string key) : Component
{
    IDisposable? loaded;
    int playId;

    public bool ShouldStopOnDisable { get; init; }

    protected override void OnCreated() => loaded = Get<IAudioService>().PreloadAndPreserveAsset(key);

    protected override void OnEnabled() => playId = Get<IAudioService>().Play(key, Object.WorldPosition);

    protected override void OnDisabled()
    {
        if (ShouldStopOnDisable) Get<IAudioService>().Stop(playId);
    }

    protected override void OnDestroyed() => loaded?.Dispose();
}
