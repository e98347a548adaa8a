using Microsoft.AspNetCore.Connections;
using Microsoft.Extensions.Logging;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Passes on the errors of the web server. Its lower levels tell what clients do, and could contain tokens.</summary>
sealed class ErrorLog(Action<string> log) : ILoggerProvider, ILogger
{
    public ILogger CreateLogger(string categoryName) => this;
    public IDisposable? BeginScope<TState>(TState state) where TState : notnull => null;
    public bool IsEnabled(LogLevel level) => level >= LogLevel.Error;
    public void Dispose() { }

    public void Log<TState>(
        LogLevel level, EventId id, TState state, Exception? exception, Func<TState, Exception?, string> format)
    {
        var hasEnded = IsEndOfConnection(exception) || id.Name == "RequestBodyDrainBodyReaderInvalidState";
        if (IsEnabled(level) && !hasEnded)
            log(exception is null ? format(state, null) : $"{id.Name}: {exception}"); // The same for each connection.
    }

    /// <summary>
    /// Clients may leave, or lose their place, in the middle of a request. Encryption wraps what tells that.
    /// </summary>
    static bool IsEndOfConnection(Exception? exception) =>
        exception is ConnectionResetException or OperationCanceledException
        || exception is IOException && IsEndOfConnection(exception.InnerException);
}
