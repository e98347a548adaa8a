/*
 * Adapts a framework logger to ICoreLogger. The message methods all end in Write, which asks
 * IsEnabled and then translates the level through an array. A message must pass both this logger's
 * own Level and the framework logger's filter. EmptyLogger closes the first of these for good.
 */
using Microsoft.Extensions.Logging;
using Microsoft.Extensions.Logging.Abstractions;

namespace Kestrel.Tidewood.Engine.Commons.Logging;

/// <summary>Forwards what reaches its level to a logger of the framework.</summary>
public class CoreLogger(ILogger realLogger) : ICoreLogger
{
    /// <summary>The framework's levels, indexed by <see cref="CoreLogLevel"/>.</summary>
    static readonly LogLevel[] LogLevelsMap =
    [
        LogLevel.None, LogLevel.Critical, LogLevel.Error, LogLevel.Warning, LogLevel.Information, LogLevel.Debug,
        LogLevel.Trace,
    ];

    public virtual CoreLogLevel Level { get; set; } = CoreLogLevel.All;

    public bool IsDebugEnabled => IsEnabled(CoreLogLevel.Debug);

    public bool IsInfoEnabled => IsEnabled(CoreLogLevel.Info);

    public bool IsWarnEnabled => IsEnabled(CoreLogLevel.Warn);

    public bool IsErrorEnabled => IsEnabled(CoreLogLevel.Error);

    public bool IsFatalEnabled => IsEnabled(CoreLogLevel.Fatal);

    public void Debug(object message, Exception? exception = null) => Write(CoreLogLevel.Debug, message, exception);

    public void Info(object message, Exception? exception = null) => Write(CoreLogLevel.Info, message, exception);

    public void Warn(object message, Exception? exception = null) => Write(CoreLogLevel.Warn, message, exception);

    public void Error(object message, Exception? exception = null) => Write(CoreLogLevel.Error, message, exception);

    public void Fatal(object message, Exception? exception = null) => Write(CoreLogLevel.Fatal, message, exception);

    /// <summary>
    /// A higher number means more detail: with Level at Warn, errors pass and debug messages don't.
    /// </summary>
    bool IsEnabled(CoreLogLevel level) => level <= Level && realLogger.IsEnabled(LogLevelsMap[(int)level]);

    void Write(CoreLogLevel level, object message, Exception? exception)
    {
        // The message is turned into text only if it will be logged. It is passed as an argument,
        // not as the template, so braces in it aren't taken for placeholders.
        if (IsEnabled(level)) realLogger.Log(LogLevelsMap[(int)level], exception, "{Message}", $"{message}");
    }
}

/// <summary>Stays silent whatever level it is given.</summary>
public sealed class EmptyLogger() : CoreLogger(NullLogger.Instance)
{
    /// <summary>
    /// None is below the level of each message method, so the Enabled properties are false too, and
    /// setting a level changes nothing.
    /// </summary>
    public override CoreLogLevel Level
    {
        get => CoreLogLevel.None;
        set { }
    }
}
