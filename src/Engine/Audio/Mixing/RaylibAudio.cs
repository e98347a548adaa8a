using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Kestrel.Tidewood.Engine.Audio.Mixing;

/// <summary>The sound device of the computer. It takes what it needs from the mixer, on its own thread.</summary>
public sealed unsafe class RaylibAudio : IDisposable
{
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    delegate void Fill(Vector2* frames, uint count);

    readonly AudioStream stream;

    /// <summary>Kept, or it would be collected while the device still calls it.</summary>
    readonly Fill fill;

    RaylibAudio(Mixer mixer)
    {
        fill = (frames, count) => mixer.Mix(new(frames, (int)count));
        stream = Raylib.LoadAudioStream(Mixer.Rate, sampleSize: 32, channels: 2);
        var call = (delegate* unmanaged[Cdecl]<void*, uint, void>)Marshal.GetFunctionPointerForDelegate(fill);
        Raylib.SetAudioStreamCallback(stream, call);
        Raylib.PlayAudioStream(stream);
    }

    /// <summary>Null if the computer has no sound device.</summary>
    public static IDisposable? Open(Mixer mixer)
    {
        SilenceSystemLibrary();
        Raylib.InitAudioDevice();
        return Raylib.IsAudioDeviceReady() ? new RaylibAudio(mixer) : null;
    }

    public void Dispose()
    {
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
        GC.KeepAlive(fill);
    }

    /// <summary>The system's sound library writes pages to the console when it finds no device.</summary>
    static void SilenceSystemLibrary()
    {
        if (!NativeLibrary.TryLoad("libasound.so.2", out var library)) return;
        if (!NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler)) return;
        ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore() { }
}
