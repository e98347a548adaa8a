using System.Text.RegularExpressions;

namespace Kestrel.Tidewood.Engine.Core;

/// <summary>Lets each complaint pass once a minute. Numbers don't make it another one.</summary>
/// <param name="now">In seconds.</param>
public sealed partial class ErrorLogFilter(Func<double> now)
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
