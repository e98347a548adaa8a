/*
 * Defines the logging contract of the module code: a settable level, and for each severity a
 * method and a flag that lets a caller skip building a costly message.
 */
namespace Kestrel.Tidewood.Engine.Commons.Logging;

/// <summary>
/// The values rise from None at 0 to All at 6, so None is also what an unset level holds.
/// </summary>
public enum CoreLogLevel { None, Fatal, Error, Warn, Info, Debug, All }

/// <summary>The logger of the commons library. The game itself logs through <see cref="Core.Log"/>.</summary>
public interface ICoreLogger
{
    bool IsDebugEnabled { get; }

    bool IsInfoEnabled { get; }

    bool IsWarnEnabled { get; }

    bool IsErrorEnabled { get; }

    bool IsFatalEnabled { get; }

    CoreLogLevel Level { get; set; }

    void Debug(object message, Exception? exception = null);

    void Info(object message, Exception? exception = null);

    void Warn(object message, Exception? exception = null);

    void Error(object message, Exception? exception = null);

    void Fatal(object message, Exception? exception = null);
}
