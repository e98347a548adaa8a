using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Text;
using Kestrel.Tidewood.Engine.Audio.Mixing;

namespace Kestrel.Tidewood.Engine.Audio;

/// <summary>Plays the sounds of the game. They are named by their key in <see cref="SoundLibrary"/>.</summary>
public interface IAudioService
{
    /// <summary>
    /// Returns a number by which to stop the sound, or -1 when the game is quitting. At a position it fades with the
    /// distance from what the camera looks at, if the sound is made for it.
    /// </summary>
    /// <param name="whenStarted">Gets that number and the voice, unless the sound never starts.</param>
    int Play(string key, Vector3? position = null, Action<int, Voice>? whenStarted = null);

    /// <summary>The same, but a looping sound plays only once: for callers that never stop it.</summary>
    void PlayOnce(string key, Vector3? position = null);

    /// <summary>A sound that is still loading won't start.</summary>
    void Stop(int playId);

    bool TryGetPlayingInstance(int playId, [NotNullWhen(true)] out Voice? voice);

    /// <summary>The same, but only if it is this sound that plays under the number.</summary>
    bool TryGetPlayingInstance(string key, int playId, [NotNullWhen(true)] out Voice? voice);

    /// <summary>Loads a sound and keeps it, so that it starts without delay. Returns a number to release it.</summary>
    long PreloadAndPreserveAsset(string key);

    void ReleasePreservedAsset(string key, long preservationId);

    /// <summary>From 0 to 1, as the player sets it.</summary>
    float GetVolume(AudioBus bus);

    void SetVolume(AudioBus bus, float volume);

    /// <summary>For developers: voices, what plays, what waits, and the cache, a line each.</summary>
    void FillWithDetailedInfo(StringBuilder text);
}

public static class AudioServiceExtensions
{
    public static bool IsPlaying(this IAudioService audio, int playId) => audio.TryGetPlayingInstance(playId, out _);
}
