using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Audio;

/// <summary>Plays one sound for its object. On a stage without audio, or with an empty key, it is silent.</summary>
public abstract class APlayAudioBehavior(string key) : Component
{
    IAudioService? audio;
    long? preservationId;

    public string AudioAsset
    {
        get;
        set
        {
            Release();
            field = value;
            Preserve();
        }
    } = key;

    /// <summary>Where it is heard; its own object if null.</summary>
    public SceneObject? AudioLocation { get; init; }

    /// <summary>Keeps the sound loaded as long as the object exists, so that it starts without delay.</summary>
    public bool PreloadAndPreserveUntilDestroy { get; init; } = true;

    public int AudioPlayId { get; private set; }

    public void PlayAudio() => AudioPlayId = audio?.Play(AudioAsset, (AudioLocation ?? Object).WorldPosition) ?? 0;

    public void StopAudio() => audio?.Stop(AudioPlayId);

    protected override void OnCreated()
    {
        audio = Stage.Tools.Find<IAudioService>();
        Preserve();
    }

    protected override void OnDestroyed() => Release();

    void Preserve()
    {
        if (PreloadAndPreserveUntilDestroy && AudioAsset != "")
            preservationId = audio?.PreloadAndPreserveAsset(AudioAsset);
    }

    void Release()
    {
        if (preservationId is { } id) audio?.ReleasePreservedAsset(AudioAsset, id);
        preservationId = null;
    }
}

public sealed class PlayAudioOnEnable(string key) : APlayAudioBehavior(key)
{
    public bool ShouldStopOnDisable { get; init; }

    protected override void OnEnabled() => PlayAudio();

    protected override void OnDisabled()
    {
        if (ShouldStopOnDisable) StopAudio();
    }
}
