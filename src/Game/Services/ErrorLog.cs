using System.Text.RegularExpressions;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Services;

/// <summary>What the people who look after the game learn about an error on somebody's machine.</summary>
sealed record ErrorLog
{
    public required long PlayerId { get; init; }
    public required int PlayerLevel { get; init; }
    public required int VersionNumber { get; init; }
    public required string FullVersion { get; init; }
    public required string OperatingSystem { get; init; }
    public required string LogType { get; init; }

    /// <summary>The class that logged it.</summary>
    public required string Origin { get; init; }

    public required string Message { get; init; }
    public required string StackTrace { get; init; }
    public string LogSource => "client";
}

/// <summary>Lets each complaint pass once a minute. Numbers don't make it another one.</summary>
sealed partial class ErrorLogFilter(Func<double> now)
{
    const double MessageSpamTimeFrame = 60;
    const int MostRemembered = 500;

    readonly Dictionary<string, double> sent = [];

    public bool ShouldSendErrorLog(LogLine line)
    {
        var message = Numbers.Replace(line.ToString(), "#");
        if (sent.TryGetValue(message, out var last) && now() - last <= MessageSpamTimeFrame) return false;
        if (sent.Count == MostRemembered) sent.Clear();
        sent[message] = now();
        return true;
    }

    [GeneratedRegex(@"\d+")]
    static partial Regex Numbers { get; }
}
