using System.Globalization;

namespace Kestrel.Tidewood.Game.Ui.Localization.Library;

/// <summary>Which edition of a text table this is.</summary>
public sealed record LanguageVersion(string Version, DateTime DeployTime)
{
    public static readonly LanguageVersion Invalid = new("INVALID", DateTime.UnixEpoch);

    public LanguageVersion(string version, string deployTime) : this(version, Convert(deployTime)) { }

    /// <summary>Reads seconds since the Unix epoch; what isn't a 32-bit number gives the epoch itself.</summary>
    public static DateTime Convert(string deployTime) => DateTimeHelper.FromUnixTimeStamp(
        int.TryParse(deployTime, CultureInfo.InvariantCulture, out var seconds) ? seconds : 0);

    public override string ToString() => $"Language Version {Version}, deploy time: {DeployTime}";
}
