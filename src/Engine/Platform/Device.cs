using System.Globalization;
using System.Reflection;

namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>Information about this machine and this build, as sent to servers.</summary>
/// <param name="LanguageCode">Two small letters.</param>
/// <param name="CountryCode">Two capital letters; empty if the system's language names no country.</param>
public sealed record Device(string LanguageCode, string CountryCode, Version Version)
{
    /// <summary>The last of the three numbers: it grows with every build.</summary>
    public int NumericVersion => Version.Build;

    public static Device Of(CultureInfo culture, Assembly application) => new(
        culture.Equals(CultureInfo.InvariantCulture) ? "en" : culture.TwoLetterISOLanguageName,
        culture.Name.Split('-') is [_, .., { Length: 2 } country] ? country : "",
        Version.Parse(application.GetName().Version!.ToString(3)));
}
