using System.Globalization;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>
/// Writes the log to a file and rotates it when full, keeping one old file. An error that repeats each frame is written
/// once.
/// </summary>
public sealed class LogFile(string path, TimeProvider clock, long limit = 1_000_000) : IDisposable
{
    readonly Lock access = new();
    readonly RepeatFilter filter = new(clock);
    StreamWriter? writer;

    /// <summary>May be called from any thread. A full disk mustn't stop the game.</summary>
    public void Write(LogLine line)
    {
        lock (access)
        {
            if (line.Level > LogLevel.Debug && !filter.ShouldPass(line)) return;
            try
            {
                writer ??= Open();
                writer.WriteLine(string.Create(CultureInfo.InvariantCulture,
                    $"{clock.GetUtcNow():yyyy-MM-dd HH:mm:ss.fff} {line.Level} {line}"));
                if (writer.BaseStream.Length > limit) StartAnew();
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                Log.ToConsole($"{line} (not in {path}: {exception.Message})");
            }
        }
    }

    public void Dispose()
    {
        lock (access) Close();
    }

    StreamWriter Open() =>
        new(new FileStream(path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite)) { AutoFlush = true };

    void StartAnew()
    {
        Close();
        File.Move(path, path + ".old", overwrite: true);
    }

    /// <summary>What a full disk has kept from being written is lost, but mustn't keep the game from ending.</summary>
    void Close()
    {
        try
        {
            writer?.Dispose();
        }
        catch (IOException exception)
        {
            Log.ToConsole(exception.Message);
        }
        writer = null;
    }
}
