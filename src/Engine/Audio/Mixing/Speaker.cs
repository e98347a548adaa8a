using System.Numerics;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Audio.Mixing;

/// <summary>
/// Lets the player hear the mixer. While no device takes its sound, time passes unheard; a device that has gone silent
/// is opened again.
/// </summary>
/// <param name="mixer">What to play.</param>
/// <param name="open">Opens a device that takes sound from the mixer. Nothing if there is none.</param>
public sealed class Speaker(Mixer mixer, Func<Mixer, IDisposable?> open) : IDisposable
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

    /// <summary>Looks after the device on a thread of its own: opening and closing may take long.</summary>
    public Speaker Start()
    {
        thread = new(() =>
        {
            while (!ending.Wait(1000 / ChecksPerSecond)) Check();
        }) { Name = "speaker", IsBackground = true };
        thread.Start();
        return this;
    }

    /// <summary>Wants to be called ten times a second.</summary>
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
        if (device is null) Log.Debug<Speaker>("There is no sound device: the game is silent.");
    }

    /// <summary>Takes as long as the system's sound service doesn't answer; for ever, if it has died.</summary>
    void Close()
    {
        closing = Task.Run(device!.Dispose);
        device = null;
    }
}
