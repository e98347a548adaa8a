using System.Text.RegularExpressions;

namespace Kestrel.Tidewood.Game.Services.ErrorLogs;

sealed record ErrorLogFilterConfig
{
    /// <summary>Regular expressions for known noise.</summary>
    public IReadOnlyList<string> PatternsToFilter { get; init; } =
        ["Internal: Temporary memory has allocations that are more than 4 frames old"];

    /// <summary>Removes what makes one message look like many: locations, times, indices and colours.</summary>
    public string CleanupFilter { get; init; } =
        @"(\(at.*\)|\d\d.\d\d.\d\d|\[\d+\]|<color.*?>|<\/color>|(\+|-)\d\d:\d\d"
        + "|of stack trace from previous location where exception was thrown)";

    public IReadOnlyList<LogType> LogTypesToSend { get; init; } = [LogType.Error, LogType.Exception, LogType.Warning];

    /// <summary>How often one message is sent within the time frame.</summary>
    public int MessageSpamLimit { get; init; } = 1;

    /// <summary>In seconds.</summary>
    public int MessageSpamTimeFrame { get; init; } = 60;

    /// <summary>Messages that contain this are sent only <see cref="MaxAllocationWarnings"/> times a run.</summary>
    public string AllocationWarningToLimit { get; init; } =
        "deleting an allocation that is older than its permitted lifetime";

    public int MaxAllocationWarnings { get; init; } = 3;
}

/// <summary>Drops unwanted levels, known noise and repeats.</summary>
/// <param name="now">In whole seconds.</param>
sealed class ErrorLogFilter(ErrorLogFilterConfig config, Func<int> now)
{
    const int MaxRemembered = 500;

    readonly Dictionary<string, (int First, int Count)> frequencies = [];
    int sentAllocationWarnings;

    public bool ShouldSendErrorLog(string message, LogType type, out string filteredMessage)
    {
        filteredMessage = message;
        if (!config.LogTypesToSend.Contains(type)) return false;
        var cleaned = filteredMessage = Regex.Replace(message, config.CleanupFilter, "");
        if (config.PatternsToFilter.Any(pattern => pattern != "" && Regex.IsMatch(cleaned, pattern))) return false;
        if (CountInTimeFrame(cleaned) > config.MessageSpamLimit) return false;
        return !message.Contains(config.AllocationWarningToLimit)
            || ++sentAllocationWarnings <= config.MaxAllocationWarnings;
    }

    int CountInTimeFrame(string message)
    {
        if (frequencies.Count > MaxRemembered) frequencies.Clear();
        var isOpen = frequencies.TryGetValue(message, out var seen)
            && now() - seen.First <= config.MessageSpamTimeFrame;
        seen = isOpen ? (seen.First, seen.Count + 1) : (now(), 1);
        frequencies[message] = seen;
        return seen.Count;
    }
}
