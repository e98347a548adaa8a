using System.Numerics;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Audio.Mixing;

/// <summary>
/// Connects the mixer to a sound device. Without a device the mix is discarded in real time; a device that stops
/// reading is reopened.
/// </summary>
/// <param name="mixer">What to play.</param>
/// <param name="open">Opens a device that reads from the mixer; returns null if there is none.</param>
public sealed class AudioOutput(Mixer mixer, Func<Mixer, IDisposable?> open) : IDisposable
{
    const int ChecksPerSecond = 10, LongestPause = ChecksPerSecond, RetryTime = 5 * ChecksPerSecond;

    readonly ManualResetEventSlim ending = new();
    readonly Vector2[] unheard = new Vector2[Mixer.Rate / ChecksPerSecond];
    Thread? thread;
    IDisposable? device;
    Task closing = Task.CompletedTask;
    bool? hasDevice;
    long taken;
    int pause;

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
        if (hasDevice is null) Open();
        pause = mixer.FramesTaken == taken ? pause + 1 : 0;
        if (pause > LongestPause) mixer.Mix(unheard);
        taken = mixer.FramesTaken;
        if (hasDevice != true || pause == 0 || pause % RetryTime != 0) return;
        if (device is not null) Close();
        else if (closing.IsCompleted) device = open(mixer);
    }

    public void Dispose()
    {
        ending.Set();
        thread?.Join();
        if (device is not null) Close();
        closing.Wait(TimeSpan.FromSeconds(2));
        ending.Dispose();
    }

    void Open()
    {
        device = open(mixer);
        hasDevice = device is not null;
        if (device is null) Log.Debug<AudioOutput>("There is no sound device: the game is silent.");
    }

    /// <summary>Blocks while the system's sound service doesn't answer; forever, if it has crashed.</summary>
    void Close()
    {
        closing = Task.Run(device!.Dispose);
        device = null;
    }
}
