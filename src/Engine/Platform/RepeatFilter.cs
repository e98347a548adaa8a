using System.Text.RegularExpressions;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>Lets each line pass once a minute. Lines that differ only in numbers count as the same.</summary>
/// <param name="clock">Only its timestamps count: what it shows may be put back.</param>
public sealed partial class RepeatFilter(TimeProvider clock)
{
    const int MaxRemembered = 500;

    static readonly TimeSpan TimeFrame = TimeSpan.FromMinutes(1);

    readonly Dictionary<string, long> passed = [];

    public bool ShouldPass(LogLine line)
    {
        var message = Numbers.Replace(line.ToString(), "#");
        if (passed.TryGetValue(message, out var last) && clock.GetElapsedTime(last) <= TimeFrame) return false;
        if (passed.Count == MaxRemembered) passed.Clear();
        passed[message] = clock.GetTimestamp();
        return true;
    }

    [GeneratedRegex(@"\d+")]
    static partial Regex Numbers { get; }
}
