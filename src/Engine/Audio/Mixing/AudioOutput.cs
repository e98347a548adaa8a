using System.Numerics;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Audio.Mixing;

/// <summary>
/// Connects the mixer to a sound device. While there is none, it looks for one again and again, and the mix is
/// discarded in real time.
/// </summary>
/// <param name="mixer">What to play.</param>
/// <param name="open">Opens a device that reads from the mixer; returns null if there is none.</param>
public sealed class AudioOutput(Mixer mixer, Func<Mixer, ISoundDevice?> open) : IDisposable
{
    const int ChecksPerSecond = 10, LongestPause = ChecksPerSecond, RetryTime = 5 * ChecksPerSecond;

    static readonly TimeSpan LongestClosing = TimeSpan.FromSeconds(2);

    readonly ManualResetEventSlim ending = new();
    readonly Vector2[] unheard = new Vector2[Mixer.Rate / ChecksPerSecond];
    Thread? thread;
    ISoundDevice? device;
    long taken;
    int pause, checksWithoutDevice;

    /// <summary>Supervises the device on its own thread, because opening and closing may block.</summary>
    public AudioOutput Start()
    {
        thread = new(() =>
        {
            while (!ending.Wait(1000 / ChecksPerSecond)) Check();
        }) { Name = "speaker", IsBackground = true };
        thread.Start();
        return this;
    }

    /// <summary>Call ten times a second.</summary>
    public void Check()
    {
        if (device is { IsLost: true }) Close();
        if (device is null && checksWithoutDevice++ % RetryTime == 0) Open();
        pause = mixer.FramesTaken == taken ? pause + 1 : 0;
        if (pause > LongestPause) mixer.Mix(unheard);
        taken = mixer.FramesTaken;
    }

    /// <summary>A sound service that doesn't answer can't keep the program from ending.</summary>
    public void Dispose()
    {
        ending.Set();
        Task.Run(() =>
        {
            thread?.Join();
            device?.Dispose();
        }).Wait(LongestClosing);
    }

    void Open()
    {
        device = open(mixer);
        if (device is null && checksWithoutDevice == 1) Log.Debug<AudioOutput>("There is no sound device yet.");
    }

    void Close()
    {
        device!.Dispose();
        device = null;
        // The system's service needs a moment to start again.
        checksWithoutDevice = 1;
    }
}
