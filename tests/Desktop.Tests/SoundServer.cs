using System.Diagnostics;

namespace Kestrel.Tidewood.Desktop.Tests;

/// <summary>Programs that are started meanwhile play on it. Its only device is heard by nobody.</summary>
sealed class SoundServer : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("tidewood-sound");
    Process server;

    public SoundServer()
    {
        Environment.SetEnvironmentVariable("PULSE_RUNTIME_PATH", folder.FullName);
        Environment.SetEnvironmentVariable("PULSE_SERVER", $"unix:{Socket}");
        server = Start();
    }

    /// <summary>What plays now.</summary>
    public string Playing => VirtualDesktop.Run("pactl", "list", "sink-inputs");

    string Socket => Path.Combine(folder.FullName, "socket");

    public void Restart()
    {
        Stop();
        server = Start();
    }

    public void Dispose()
    {
        Stop();
        Environment.SetEnvironmentVariable("PULSE_SERVER", null);
        Environment.SetEnvironmentVariable("PULSE_RUNTIME_PATH", null);
        folder.Delete(recursive: true);
    }

    Process Start() => VirtualDesktop.Start(
        "pulseaudio", "-n", "--daemonize=no", "--use-pid-file=no", "--exit-idle-time=-1",
        "-L", "module-null-sink", "-L", $"module-native-protocol-unix socket={Socket} auth-anonymous=1");

    void Stop()
    {
        server.Kill();
        server.WaitForExit();
        server.Dispose();
    }
}
