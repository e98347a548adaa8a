using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Kestrel.Tidewood.Engine.Audio.Mixing;

/// <summary>What makes the mix heard.</summary>
public interface ISoundDevice : IDisposable
{
    /// <summary>The system's sound service has ended, or the last device is unplugged.</summary>
    bool IsLost { get; }
}

/// <summary>
/// The computer's usual sound device, also after the player has chosen another. It takes what it needs from the mixer,
/// on its own thread.
/// </summary>
public sealed unsafe class SoundDevice : ISoundDevice
{
    /// <summary>In frames; 85 ms. With half of it, a busy computer tears four times as many gaps.</summary>
    const int BufferSize = 4096;

    const int BlockSize = 512;

    readonly GCHandle<Mixer> mixer;
    readonly SDL_AudioStream* stream;

    SoundDevice(Mixer mixer)
    {
        this.mixer = new(mixer);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        var source = GCHandle<Mixer>.ToIntPtr(this.mixer);
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, source);
        SDL_ResumeAudioStreamDevice(stream);
    }

    public bool IsLost
    {
        get
        {
            int count;
            SDL_free(SDL_GetAudioPlaybackDevices(&count));
            return count == 0;
        }
    }

    /// <summary>Null if the computer has no sound device.</summary>
    public static ISoundDevice? Open(Mixer mixer)
    {
        SilenceSystemLibrary();
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, $"{BufferSize}");
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        var device = new SoundDevice(mixer);
        if (device.stream is not null) return device;
        device.Dispose();
        return null;
    }

    public void Dispose()
    {
        SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        mixer.Dispose();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(nint source, SDL_AudioStream* stream, int missingBytes, int totalBytes)
    {
        var mixer = GCHandle<Mixer>.FromIntPtr(source).Target;
        var block = stackalloc Vector2[BlockSize];
        for (var left = missingBytes / sizeof(Vector2); left > 0; left -= BlockSize)
        {
            var count = Math.Min(left, BlockSize);
            mixer.Mix(new(block, count));
            SDL_PutAudioStreamData(stream, (nint)block, count * sizeof(Vector2));
        }
    }

    /// <summary>The one of Linux writes pages to the console when it finds no device.</summary>
    static void SilenceSystemLibrary()
    {
        if (!NativeLibrary.TryLoad("libasound.so.2", out var library)) return;
        if (!NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler)) return;
        ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore() { }
}
