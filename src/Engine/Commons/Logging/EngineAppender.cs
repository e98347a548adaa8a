/*
 * Adapts the framework's ILogger to the engine's static log, folding its severities into three
 * calls: Error, Warning and Debug.
 */
using Microsoft.Extensions.Logging;
using EngineLog = Kestrel.Tidewood.Engine.Core.Log;

namespace Kestrel.Tidewood.Engine.Commons.Logging;

/// <summary>Passes the framework's events on to the engine's log.</summary>
public sealed class EngineAppender : ILogger
{
    public IDisposable? BeginScope<TState>(TState state) where TState : notnull => null;

    public bool IsEnabled(LogLevel logLevel) => logLevel != LogLevel.None;

    public void Log<TState>(
        LogLevel logLevel, EventId eventId, TState state, Exception? exception,
        Func<TState, Exception?, string> formatter)
    {
        // A caller may skip IsEnabled, so None is dropped here; as the highest LogLevel value it
        // would otherwise pass the Error test below.
        if (!IsEnabled(logLevel)) return;
        var text = exception is null ? formatter(state, null) : $"{formatter(state, exception)}\n{exception}";
        if (logLevel >= LogLevel.Error) EngineLog.Error<EngineAppender>(text);
        else if (logLevel == LogLevel.Warning) EngineLog.Warning<EngineAppender>(text);
        else EngineLog.Debug<EngineAppender>(text);
    }
}
