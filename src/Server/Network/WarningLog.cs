using Microsoft.Extensions.Logging;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Passes on what the web server warns of. Its lower levels could contain tokens.</summary>
sealed class WarningLog(Action<string> log) : ILoggerProvider, ILogger
{
    public ILogger CreateLogger(string categoryName) => this;
    public IDisposable? BeginScope<TState>(TState state) where TState : notnull => null;
    public bool IsEnabled(LogLevel level) => level >= LogLevel.Warning;
    public void Dispose() { }

    public void Log<TState>(
        LogLevel level, EventId id, TState state, Exception? exception, Func<TState, Exception?, string> format)
    {
        // A slow heartbeat only says that the machine was busy or asleep.
        if (IsEnabled(level) && id.Name != "HeartbeatSlow")
            log(exception is null ? format(state, null) : $"{format(state, exception)} {exception}");
    }
}
