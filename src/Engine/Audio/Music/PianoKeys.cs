using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Audio.Recordings;

namespace Kestrel.Tidewood.Engine.Audio.Music;

/// <summary>
/// Recorded notes of a real piano. Every third key was recorded; its neighbours play it a little faster or slower.
/// </summary>
sealed class PianoKeys(IAssets assets)
{
    const int Lowest = 36, Highest = 84, Distance = 3;

    /// <summary>The longest that a note is held.</summary>
    const double LongestNote = 6;

    readonly Recording[] recordings =
    [
        .. Enumerable.Range(0, (Highest - Lowest) / Distance + 1).AsParallel().AsOrdered().WithDegreeOfParallelism(2)
            .Select(index => RecordingFile.Read(assets, $"music/piano/{Lowest + index * Distance}", LongestNote)),
    ];

    public ISoundStream Play(int key)
    {
        var index = Math.Clamp((int)Math.Round((key - Lowest) / (double)Distance), 0, recordings.Length - 1);
        return recordings[index].Play(speed: Math.Pow(2, (key - Lowest - index * Distance) / 12d));
    }
}
