using System.Numerics;

namespace Kestrel.Tidewood.Engine.Audio;

/// <summary>
/// Stereo samples at <see cref="Mixing.Mixer.Rate"/>: X is the left channel, Y the right one; full scale is 1.
/// </summary>
public interface ISoundStream
{
    /// <summary>Writes the next frames and tells how many there were; fewer than asked for at the end.</summary>
    int Read(Span<Vector2> frames);
}
