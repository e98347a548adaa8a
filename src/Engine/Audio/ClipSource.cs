using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Audio.Recordings;

namespace Kestrel.Tidewood.Engine.Audio;

/// <summary>Where a clip comes from: the name of a file in assets/sounds, or code that makes it.</summary>
public sealed record ClipSource(Func<IAssets, IClip> Load)
{
    public static implicit operator ClipSource(string name) =>
        new(assets => RecordingFile.Read(assets, $"sounds/{name}"));
}

/// <summary>Something that can be played any number of times, also at once.</summary>
public interface IClip
{
    /// <summary>Seconds at normal speed; infinite if it never ends by itself.</summary>
    double Length { get; }

    ISoundStream Play(double start = 0, double speed = 1, bool loops = false);
}
