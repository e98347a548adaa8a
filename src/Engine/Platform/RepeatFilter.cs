using System.Text.RegularExpressions;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>Lets each line pass once a minute. Lines that differ only in numbers count as the same.</summary>
/// <param name="now">In seconds.</param>
public sealed partial class RepeatFilter(Func<double> now)
{
    const double TimeFrame = 60;
    const int MaxRemembered = 500;

    readonly Dictionary<string, double> passed = [];

    public bool ShouldPass(LogLine line)
    {
        var message = Numbers.Replace(line.ToString(), "#");
        if (passed.TryGetValue(message, out var last) && now() - last <= TimeFrame) return false;
        if (passed.Count == MaxRemembered) passed.Clear();
        passed[message] = now();
        return true;
    }

    [GeneratedRegex(@"\d+")]
    static partial Regex Numbers { get; }
}
