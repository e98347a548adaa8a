using System.Numerics;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Audio.Mixing;

/// <summary>Where sound leaves the game.</summary>
public interface IAudioDevice : IDisposable
{
    /// <summary>Waits until there is room for the block. False if the device is gone, or <paramref name="ending"/> is set.</summary>
    bool Write(ReadOnlySpan<Vector2> block, ManualResetEventSlim ending);
}

/// <summary>
/// Lets the player hear the mixer, on a thread of its own. Without a device sounds pass unheard; a lost one is opened
/// again.
/// </summary>
public sealed class Speaker : IDisposable
{
    const int BlockSize = 1024;
    const double BlockSeconds = (double)BlockSize / Mixer.Rate, RetrySeconds = 5;

    readonly ManualResetEventSlim ending = new();
    readonly Vector2[] block = new Vector2[BlockSize];
    readonly Thread thread;
    readonly Mixer mixer;
    readonly Func<int, IAudioDevice?> open;

    /// <param name="mixer">What to play.</param>
    /// <param name="open">Opens the device for blocks of so many frames. Nothing if there is none.</param>
    public Speaker(Mixer mixer, Func<int, IAudioDevice?> open)
    {
        (this.mixer, this.open) = (mixer, open);
        thread = new(Run) { Name = "speaker", IsBackground = true, Priority = ThreadPriority.Highest };
        thread.Start();
    }

    public void Dispose()
    {
        ending.Set();
        thread.Join();
        ending.Dispose();
    }

    void Run()
    {
        var patience = double.PositiveInfinity;
        while (!ending.IsSet)
        {
            using (var device = open(BlockSize))
            {
                if (device is not null) patience = RetrySeconds;
                while (device is not null && device.Write(Next(), ending)) { }
            }
            if (!ending.IsSet) Log.Debug<Speaker>("There is no sound device: the game is silent.");
            for (var left = patience; left > 0 && !ending.Wait(TimeSpan.FromSeconds(BlockSeconds)); left -= BlockSeconds) Next();
        }
    }

    Vector2[] Next()
    {
        mixer.Mix(block);
        return block;
    }
}
