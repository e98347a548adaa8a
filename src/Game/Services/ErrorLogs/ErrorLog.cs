namespace Kestrel.Tidewood.Game.Services.ErrorLogs;

enum LogType { Error, Assert, Warning, Log, Exception }

/// <summary>One record for the log collector, which expects exactly these fields in this order.</summary>
sealed record ErrorLog
{
    public required long PlayerId { get; init; }
    public required int PlayerLevel { get; init; }
    public required int GameId { get; init; }
    public required int VersionNumber { get; init; }
    public required int GpuMemory { get; init; }
    public required int SystemMemory { get; init; }

    // The game downloads no content, so its cache has no size or limits.
    public long CacheFreeSpace => 0;
    public int CacheExpirationDelay => 0;
    public long CacheMaximumAvailableStorageSpace => 0;

    public string Country => "";
    public required string Message { get; init; }
    public string LogMessage => Message;
    public required string StackTrace { get; init; }
    public required string Platform { get; init; }
    public required string DeviceType { get; init; }
    public required string DeviceModel { get; init; }

    /// <summary>Many machines are called after their owner, and the host of a world needn't know who that is.</summary>
    public string DeviceName => "";

    public required string ProcessorType { get; init; }
    public required string GpuName { get; init; }
    public required string OperatingSystem { get; init; }
    public required string FullVersion { get; init; }
    public required string LogType { get; init; }
    public string LogSource => "client";

    /// <summary>The class that logged it.</summary>
    public required string Origin { get; init; }

    public required string Environment { get; init; }
    public required string PlayerName { get; init; }
}
