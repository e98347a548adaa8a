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
