/*
 * Keeps a fixed table of voices and fills it with sounds asked for by key. A request gets its id
 * at once, loads through the cache in the background, then takes a voice if the asset's policy and
 * priority allow. Stop works in both stages, through loading before the start and through voices
 * after it. The end of a sound is worked out at its start from loop.Now, so an ended entry stays
 * in its slot until it is replaced or stopped. OnUpdate renews volume and balance, and a
 * background task regularly has the cache forget unused sounds.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Text;
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Audio.Mixing;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Time;

namespace Kestrel.Tidewood.Engine.Audio;

/// <summary>
/// Decides which sounds play, by the game's clock alone: with or without a speaker, a sound is over when its time is.
/// </summary>
public sealed class AudioService : IAudioService, IUpdateCallback
{
    const int VoiceCount = 32, SecondsToForget = 30;

    /// <summary>The far ear hears a little, too.</summary>
    const float LargestBalance = .8f;

    /// <summary>By bus. The recordings of short sounds are much louder than the piano.</summary>
    static readonly float[] Levels = [.5f, 1.25f, 1];

    /// <summary>
    /// Volume is the one picked for this play, before distance and bus are applied. End is in loop
    /// time and infinite for a loop; a null Position means it is heard alike everywhere.
    /// </summary>
    sealed record PlayingSound(
        string Key, LoadedSound Sound, int Id, Voice Voice, float Volume, double End, Vector3? Position)
    {
        public AudioAsset Asset => Sound.Asset;
    }

    readonly GameLoop loop;
    readonly WorldCamera camera;
    readonly Random random;
    readonly SoundCache cache;
    readonly PlayingSound?[] voices = new PlayingSound?[VoiceCount];
    readonly HashSet<int> loading = [];
    readonly float[] volumes = [1, 1, 1];
    int lastId;
    double nextClearing;

    public AudioService(SoundLibrary library, IAssets assets, GameLoop loop, WorldCamera camera, Random random)
    {
        this.loop = loop;
        this.camera = camera;
        this.random = random;
        cache = new(library, assets, loop);
        Guard.InBackground(ForgetUnusedAsync);
    }

    /// <summary>Where sounds are heard. Nothing in a game without a speaker.</summary>
    public Mixer? Mixer { get; set; }

    public int Play(string key, Vector3? position = null, Action<int, Voice>? whenStarted = null) =>
        Start(key, position, mayLoop: true, whenStarted);

    public void PlayOnce(string key, Vector3? position = null) => Start(key, position, mayLoop: false);

    public void Stop(int playId)
    {
        loading.Remove(playId);
        if (Array.FindIndex(voices, playing => playing?.Id == playId) is var index and >= 0) Free(index);
    }

    public bool TryGetPlayingInstance(int playId, [NotNullWhen(true)] out Voice? voice) =>
        (voice = FindPlaying(playId)?.Voice) is not null;

    public bool TryGetPlayingInstance(string key, int playId, [NotNullWhen(true)] out Voice? voice) =>
        (voice = FindPlaying(playId) is { } playing && playing.Key == key ? playing.Voice : null) is not null;

    public long PreloadAndPreserveAsset(string key) => cache.Preserve(key);

    public void ReleasePreservedAsset(string key, long preservationId) => cache.Release(key, preservationId);

    public float GetVolume(AudioBus bus) => volumes[(int)bus];

    public void SetVolume(AudioBus bus, float volume) => volumes[(int)bus] = Math.Clamp(volume, 0, 1);

    public void FillWithDetailedInfo(StringBuilder text)
    {
        text.AppendLine($"Available Audio Sources: {VoiceCount}");
        foreach (var playing in voices.Where(IsBusy)) text.AppendLine($"Playing: {playing!.Key}");
        text.AppendLine($"Playing Audio Sources: {voices.Count(IsBusy)}");
        text.AppendLine($"Queued Play Requests: {loading.Count}");
        text.AppendLine($"Audio Assets in Cache: {cache.Count}");
        text.AppendLine($"Next cache clearing: {(int)Math.Ceiling(nextClearing - loop.Now)}");
    }

    /// <summary>Follows the camera and the player's settings.</summary>
    public void OnUpdate(float deltaTime)
    {
        foreach (var playing in voices)
            if (playing is not null) Place(playing);
    }

    int Start(string key, Vector3? position, bool mayLoop, Action<int, Voice>? whenStarted = null)
    {
        if (loop.IsQuitting || key == "") return -1;
        var id = ++lastId;
        Guard.InBackground(() => PlayAsync(key, id, position, mayLoop, whenStarted));
        return id;
    }

    async Task PlayAsync(string key, int id, Vector3? position, bool mayLoop, Action<int, Voice>? whenStarted)
    {
        loading.Add(id);
        var sound = await cache.LoadAsync(key);
        // Remove fails if Stop came during the load. The voice is chosen only now, since others
        // may have started or ended while this sound was loading.
        if (!loading.Remove(id) || sound is null || ChooseVoice(sound) is not { } index) return;
        if (sound.PickClip(random) is not { } clip) return;

        var asset = sound.Asset;
        var start = sound.PickStart(random, clip.Length);
        var pitch = sound.PickPitch(random);
        var delay = sound.PickDelay(random);
        var loops = mayLoop && asset.ShouldLoop;
        // In seconds of the loop: a clip of 3 s begun at 1 with pitch 2 and delay .5 lasts .5 + (3
        // - 1) / 2 = 1.5 s.
        var length = loops ? double.PositiveInfinity : delay + (clip.Length - start) / pitch;
        var voice = new Voice(clip.Play(start, pitch, loops), delay, asset.FadeTime);
        // The slot may hold a sound that is being restarted or outranked. It must be stopped
        // before its entry is overwritten, or nothing here could stop it any more.
        Free(index);
        var playing = voices[index] = new(key, sound, id, voice, sound.PickVolume(random), loop.Now + length, position);
        sound.LastStart = loop.Now;
        // Done before the mixer gets the voice, so that it starts with its proper volume and
        // balance.
        Place(playing);
        Mixer?.Play(voice);
        whenStarted?.Invoke(id, voice);
    }

    int? ChooseVoice(LoadedSound sound)
    {
        var playing = Array.FindIndex(voices, voice => voice?.Sound == sound && IsBusy(voice));
        // DontPlay goes on to FreeVoice if the sound isn't playing. With AlwaysPlay, a LastStart
        // of 10 and a PreventRepetitionTime of .1, requests are dropped until about 10.1.
        return sound.Asset.WhenMultipleInstances switch
        {
            MultipleInstancesPolicy.OverrideExisting when playing >= 0 => playing,
            MultipleInstancesPolicy.DontPlay when playing >= 0 => null,
            MultipleInstancesPolicy.AlwaysPlay
                when loop.Now <= sound.LastStart + sound.Asset.PreventRepetitionTime => null,
            _ => FreeVoice(sound.Asset),
        };
    }

    /// <summary>A voice that has nothing to do, else the least important one of the same bus.</summary>
    int? FreeVoice(AudioAsset asset)
    {
        var free = Array.FindIndex(voices, voice => !IsBusy(voice));
        if (free >= 0) return free;
        // All voices are busy here, so none is null. The weakest gives way only to a strictly
        // higher priority: 1 against 1 is refused. So is a request whose bus has no voice at all,
        // since comparing with null is false.
        var weakest = voices.Where(voice => voice!.Asset.Bus == asset.Bus).MinBy(voice => voice!.Asset.Priority);
        return weakest?.Asset.Priority < asset.Priority ? Array.IndexOf(voices, weakest) : null;
    }

    PlayingSound? FindPlaying(int playId) =>
        loop.IsQuitting ? null : Array.Find(voices, playing => playing?.Id == playId && IsBusy(playing));

    /// <summary>
    /// False for an empty slot, because null compares as false, and at the very moment of End.
    /// </summary>
    bool IsBusy(PlayingSound? playing) => playing?.End > loop.Now;

    /// <summary>What has ended by the clock may still be heard for a moment: that needs no stopping.</summary>
    void Free(int index)
    {
        if (IsBusy(voices[index])) voices[index]!.Voice.Stop();
        voices[index] = null;
    }

    void Place(PlayingSound playing)
    {
        var (asset, voice) = (playing.Asset, playing.Voice);
        // The minus binds before ??, so without a position the way is zero: full volume and no
        // side.
        var way = playing.Position - camera.Target ?? Vector3.Zero;
        voice.Volume = playing.Volume * asset.VolumeAt(way.Length()) * VolumeOf(asset.Bus);
        // Dividing by at least MinDistance lets a sound glide through the middle instead of
        // jumping from ear to ear. At 1 unit along a Right of length 1, with a MinDistance of 2,
        // side is .5, which makes a balance of .4 at a SpatialBlend of 1.
        var side = Vector3.Dot(way, camera.Right) / MathF.Max(way.Length(), asset.MinDistance);
        voice.Balance = LargestBalance * asset.SpatialBlend * side;
    }

    /// <summary>Ears hear ratios: at half the setting, a fifth of the volume sounds right.</summary>
    float VolumeOf(AudioBus bus) => Levels[(int)bus] * MathF.Pow(volumes[(int)bus], MathF.Log(10));

    async Task ForgetUnusedAsync()
    {
        while (true)
        {
            nextClearing = loop.Now + SecondsToForget;
            await loop.Delay(SecondsToForget);
            // Tells the cache which sounds still play, since a loop can have begun long before.
            cache.Forget(SecondsToForget, sound => voices.Any(playing => playing?.Sound == sound && IsBusy(playing)));
        }
    }
}
