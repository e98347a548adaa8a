namespace Kestrel.Tidewood.Engine.Core;

public enum LogLevel { Debug, Warning, Error }

public readonly record struct LogLine(LogLevel Level, string Source, string Text)
{
    /// <summary>The text is an exception with its stack trace.</summary>
    public bool IsException { get; init; }

    public override string ToString() => $"[{Source}] {Text}";
}

/// <summary>
/// Every part of the game logs here and names itself. Lines go to the listener of the game that runs the code,
/// so that two games in one process don't mix. May be called from any thread.
/// </summary>
public static class Log
{
    static readonly AsyncLocal<Action<LogLine>?> Listener = new();

    /// <summary>Sends the lines of this call context, and of everything started from it, to a listener.</summary>
    public static IDisposable To(Action<LogLine> listener)
    {
        var outer = Listener.Value;
        Listener.Value = listener;
        return new DisposeAction(() => Listener.Value = outer);
    }

    /// <summary>The same, but the current listener keeps receiving the lines too.</summary>
    public static IDisposable AlsoTo(Action<LogLine> listener) => To(Listener.Value + listener);

    public static void Debug<TSource>(string text) => Write(LogLevel.Debug, typeof(TSource).Name, text);

    public static void Warning<TSource>(string text) => Write(LogLevel.Warning, typeof(TSource).Name, text);

    public static void Warning(string category, string text) => Write(LogLevel.Warning, category, text);

    public static void Error<TSource>(string text) => Write(LogLevel.Error, typeof(TSource).Name, text);

    public static void Error(string category, string text) => Write(LogLevel.Error, category, text);

    public static void Exception<TSource>(Exception exception) => Exception(typeof(TSource), exception);

    public static void Exception(Type source, Exception exception) => Exception(source.Name, exception);

    public static void Exception(string category, Exception exception) =>
        Write(LogLevel.Error, category, exception.ToString(), isException: true);

    /// <summary>For what no file takes. If the console writes to a full disk as well, the text is lost.</summary>
    public static void ToConsole(string text)
    {
        try
        {
            Console.Error.WriteLine(text);
        }
        catch (IOException)
        {
        }
    }

    static void Write(LogLevel level, string category, string text, bool isException = false)
    {
        var line = new LogLine(level, category, text) { IsException = isException };
        if (Listener.Value is { } listener) listener(line);
        else if (level > LogLevel.Debug) ToConsole($"{line}");
    }
}
