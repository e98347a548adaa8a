using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Audio.Mixing;

/// <summary>The sound device of the computer.</summary>
public sealed unsafe class RaylibAudio : IAudioDevice
{
    /// <summary>A device that takes nothing for so long is gone.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(1);

    readonly AudioStream stream;

    RaylibAudio(int blockSize)
    {
        Raylib.SetAudioStreamBufferSizeDefault(blockSize);
        stream = Raylib.LoadAudioStream(Mixer.Rate, sampleSize: 32, channels: 2);
        Raylib.PlayAudioStream(stream);
    }

    public static IAudioDevice? Open(int blockSize)
    {
        SilenceSystemLibrary();
        Raylib.InitAudioDevice();
        return Raylib.IsAudioDeviceReady() ? new RaylibAudio(blockSize) : null;
    }

    public bool Write(ReadOnlySpan<Vector2> block, ManualResetEventSlim ending)
    {
        var begin = Stopwatch.GetTimestamp();
        while (!Raylib.IsAudioStreamProcessed(stream))
            if (ending.Wait(millisecondsTimeout: 2) || Stopwatch.GetElapsedTime(begin) > Patience) return false;
        fixed (Vector2* frames = block) Raylib.UpdateAudioStream(stream, frames, block.Length);
        return !ending.IsSet;
    }

    public void Dispose()
    {
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }

    /// <summary>The system's sound library writes pages to the console when it finds no device.</summary>
    static void SilenceSystemLibrary()
    {
        if (!NativeLibrary.TryLoad("libasound.so.2", out var library)) return;
        if (!NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler)) return;
        ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(System.Runtime.CompilerServices.CallConvCdecl)])]
    static void Ignore() { }
}
