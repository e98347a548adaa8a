/*
 * Finds a sound by trying the endings in a fixed order and decodes the first file that opens into
 * a trimmed Recording. Each format supplies a delegate that fills a buffer with interleaved
 * samples, and the shared Read loop turns these into stereo frames.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.InteropServices;
using Kestrel.Tidewood.Engine.Assets;
using NLayer;
using NVorbis;

namespace Kestrel.Tidewood.Engine.Audio.Recordings;

/// <summary>Reads the kinds of sound files that the game comes with.</summary>
public static class RecordingFile
{
    /// <summary>
    /// Returns the number of samples, not frames; 0 ends the reading.
    /// </summary>
    delegate int ReadSamples(Span<float> samples);

    /// <summary>The path has no file extension.</summary>
    public static Recording Read(IAssets assets, string path, double longest = 60)
    {
        foreach (var (ending, read) in new (string, Func<Stream, double, Recording>)[]
                 { (".mp3", ReadMp3), (".ogg", ReadVorbis), (".wav", ReadWave) })
        {
            using var file = assets.Open(path + ending);
            if (file is not null) return read(file, longest).Trim();
        }
        throw new FileNotFoundException($"The sound {path} is missing from the assets.");
    }

    static Recording ReadMp3(Stream file, double longest)
    {
        using var mp3 = new MpegFile(file);
        return Read(mp3.ReadSamples, mp3.Channels, mp3.SampleRate, longest);
    }

    static Recording ReadVorbis(Stream file, double longest)
    {
        // The stream belongs to the public Read, which disposes it.
        using var vorbis = new VorbisReader(file, closeOnDispose: false);
        return Read(vorbis.ReadSamples, vorbis.Channels, vorbis.SampleRate, longest);
    }

    /// <summary>Only as the build writes them: a header of 44 bytes, then 16-bit samples of one channel.</summary>
    static Recording ReadWave(Stream file, double longest)
    {
        Span<byte> header = stackalloc byte[44];
        file.ReadExactly(header);
        // Byte 24 of the header starts the sample rate.
        return Read(ReadShorts, channels: 1, BinaryPrimitives.ReadInt32LittleEndian(header[24..]), longest);

        int ReadShorts(Span<float> samples)
        {
            var shorts = new short[samples.Length];
            // A stream may return less than asked for, even half a sample. Waiting for a full
            // buffer leaves a short count only at the end of the file.
            var count = file.ReadAtLeast(MemoryMarshal.AsBytes(shorts.AsSpan()), shorts.Length * 2,
                throwOnEndOfStream: false) / 2;
            for (var i = 0; i < count; i++) samples[i] = shorts[i] / 32768f;
            return count;
        }
    }

    static Recording Read(ReadSamples read, int channels, int rate, double longest)
    {
        var frames = new List<Vector2>();
        var samples = new float[4096 * channels];
        // The limit is checked once per block of up to 4096 frames, so the result can be slightly
        // longer. One channel goes to both sides; of more than two, only the first and last are
        // used.
        for (int count; frames.Count < longest * rate && (count = read(samples)) > 0;)
            for (var i = 0; i + channels <= count; i += channels)
                frames.Add(new(samples[i], samples[i + channels - 1]));
        return new([.. frames], rate);
    }
}
