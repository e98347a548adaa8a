using System.Globalization;
using System.Reflection;

namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>Information about this machine and this build, as sent to servers.</summary>
/// <param name="LanguageCode">Two small letters.</param>
/// <param name="CountryCode">Two capital letters; empty if the system's settings name no country.</param>
public sealed record Device(string LanguageCode, string CountryCode, Version Version)
{
    /// <summary>The last of the three numbers: it grows with every build.</summary>
    public int NumericVersion => Version.Build;

    /// <param name="formats">
    /// Whose dates a Linux desktop writes, such as "de_AT.UTF-8". There, .NET only tells the language's country.
    /// </param>
    public static Device Of(CultureInfo culture, Assembly application, string? formats = null) => new(
        culture.Equals(CultureInfo.InvariantCulture) ? "en" : culture.TwoLetterISOLanguageName,
        CountryOf(formats ?? "") ?? CountryOf(culture.Name) ?? "",
        Version.Parse(application.GetName().Version!.ToString(3)));

    static string? CountryOf(string locale) =>
        locale.Split('.', '@')[0].Split('-', '_').Skip(1).FirstOrDefault(part => part.Length == 2);
}
