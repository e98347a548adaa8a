/*
 * Builds the record for one logged message. CreateErrorLogContent reads player, device, build and
 * environment at the moment of the call, and passes message and stack trace through Redact before
 * they enter the record.
 */
using System.Text.RegularExpressions;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Progression;

namespace Kestrel.Tidewood.Game.Services.ErrorLogs;

/// <summary>
/// Attaches player, machine and version to a message, and removes tokens, e-mail addresses and the user's folder.
/// </summary>
sealed partial class ErrorLogCreator(Device build) : GameService
{
    const string EngineTag = "Engine";

    static readonly string Home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    /// <summary>
    /// Origin comes from a leading tag in brackets: "[Memory] Low" gives "Memory". Text without a
    /// leading bracket, or with one that isn't closed, gives EngineTag.
    /// </summary>
    public ErrorLog CreateErrorLogContent(string message, string stackTrace, LogType type)
    {
        var player = Get<IPlayerService>();
        var device = Get<IDeviceInfoService>();
        // The result can be ignored, because a null environment is recorded as "Unknown" below.
        Get<IServerEnvironmentService>().TryGetCurrentSelectedEnvironment(out var environment);
        return new()
        {
            PlayerId = player.PlayerId.Current,
            PlayerLevel = player.PlayerLevel.Current,
            GameId = Get<IGamePropertyService>().GameId,
            VersionNumber = build.NumericVersion,
            GpuMemory = device.GPUMemorySize,
            SystemMemory = device.CPUMemorySize,
            Message = Redact(message),
            StackTrace = Redact(stackTrace),
            Platform = $"{PlatformUtils.GetCurrentPlatform()}",
            DeviceType = $"{device.DeviceType}",
            DeviceModel = device.ProductModel,
            ProcessorType = device.CPUArchitecture,
            GpuName = device.GPUName,
            OperatingSystem = device.OS,
            FullVersion = $"{build.Version}",
            LogType = $"{type}",
            Origin = message.StartsWith('[') && message.IndexOf(']') is > 0 and var end ? message[1..end] : EngineTag,
            Environment = environment?.Id ?? "Unknown",
            PlayerName = player.PlayerName.Current,
        };
    }

    /// <summary>
    /// Shortens the home folder first, so with a Home of /home/user the path /home/user/a.log
    /// becomes ~/a.log. What the pattern matches is then replaced as a whole.
    /// </summary>
    static string Redact(string text) => TokenOrAddress.Replace(text.Replace($"{Home}/", "~/"), "<redacted>");

    [GeneratedRegex(@"eyJ[\w-]*\.[\w-]*\.[\w-]*|[\w.+-]+@[\w-]+(\.[\w-]+)+", RegexOptions.NonBacktracking)]
    static partial Regex TokenOrAddress { get; }
}
