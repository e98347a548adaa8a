using System.Diagnostics;

namespace Kestrel.Tidewood.Desktop.Tests;

/// <summary>
/// Programs that are started meanwhile play on it. Its only device is heard by nobody. It runs whichever of PulseAudio
/// and PipeWire is installed: a desktop has one of them, and would lose it to the other.
/// </summary>
sealed class SoundServer : IDisposable
{
    /// <summary>PipeWire needs no session manager here, which would also take hold of the real devices.</summary>
    const string Script = """
        command -v pulseaudio && exec pulseaudio -n --daemonize=no --use-pid-file=no --exit-idle-time=-1 \
          -L module-null-sink -L "module-native-protocol-unix auth-anonymous=1"
        pipewire &
        until pipewire-pulse; do sleep .1; done &
        until pactl load-module module-null-sink; do sleep .1; done
        wait
        """;

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("tidewood-sound");
    readonly Dictionary<string, string?> usual = [];
    Process server;

    public SoundServer()
    {
        Set("PULSE_RUNTIME_PATH", folder.FullName);
        Set("PULSE_SERVER", $"unix:{folder.FullName}/native");
        Set("PIPEWIRE_RUNTIME_DIR", folder.FullName);
        Set("SDL_AUDIO_DRIVER", null);
        server = Start();
    }

    /// <summary>What plays now.</summary>
    public string Playing => VirtualDesktop.Run("pactl", "list", "sink-inputs");

    public void Restart()
    {
        Stop();
        server = Start();
    }

    public void Dispose()
    {
        Stop();
        foreach (var (name, value) in usual) Environment.SetEnvironmentVariable(name, value);
        folder.Delete(recursive: true);
    }

    static Process Start() => VirtualDesktop.Start("sh", "-c", Script);

    void Set(string name, string? value)
    {
        usual[name] = Environment.GetEnvironmentVariable(name);
        Environment.SetEnvironmentVariable(name, value);
    }

    void Stop()
    {
        server.Kill(entireProcessTree: true);
        server.WaitForExit();
        server.Dispose();
    }
}
