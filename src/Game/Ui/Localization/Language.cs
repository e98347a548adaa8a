using System.Globalization;
using Kestrel.Tidewood.Game.Ui.Localization.Library;

namespace Kestrel.Tidewood.Game.Ui.Localization;

/// <summary>The texts and habits of one language.</summary>
/// <param name="region">
/// Two capital letters: dates are written as people there write them in this language. Empty for the culture's own.
/// </param>
public sealed class Language(string cultureCode, IReadOnlyDictionary<string, string> texts, string region = "")
{
    const string WorldEnglish = "en-001";

    /// <summary>Stands in while no language is loaded.</summary>
    public static readonly Language None = new("", new Dictionary<string, string>());

    public string CultureCode => cultureCode;

    public LanguageVersion Version { get; init; } = LanguageVersion.Invalid;

    public CultureInfo Culture { get; } = CultureOf(cultureCode, region);

    /// <summary>For lists of names: Ö comes after O, not after Z.</summary>
    public StringComparer NameOrder => StringComparer.Create(Culture, CompareOptions.None);

    /// <summary>Both are empty for a code without a separator.</summary>
    public string LanguageCode => CodeParts.Language;

    public string CountryCode => CodeParts.Country;

    (string Language, string Country) CodeParts =>
        cultureCode.Split(cultureCode.Contains('-') ? '-' : '_') is [var language, var country, ..]
            ? (language, country)
            : ("", "");

    public string? Find(string key) => texts.GetValueOrDefault(key);

    /// <summary>The culture's habits and the player's own, but for a few that players are used to otherwise.</summary>
    static CultureInfo CultureOf(string code, string region)
    {
        var culture = new CultureInfo(CultureInfo.GetCultureInfo(code.Replace('_', '-'), predefinedOnly: true).Name);
        if (region != "") culture.DateTimeFormat = DatesOf(culture.TwoLetterISOLanguageName, region);
        var dates = culture.DateTimeFormat;
        var numbers = culture.NumberFormat;
        numbers.PercentSymbol = "%";
        switch (code)
        {
            case "zh-CN":
                dates.ShortDatePattern = "yyyy年MM月dd日";
                break;
            case "ja-JP":
                (dates.ShortDatePattern, dates.LongTimePattern) = ("yyyy年MM月dd日", "HH時間mm分ss秒");
                break;
            case "ko-KR":
                (dates.ShortDatePattern, dates.LongTimePattern) = ("yyyy년MM월dd일", "HH시간mm분ss초");
                break;
            case "hu-HU":
                (dates.ShortDatePattern, dates.LongTimePattern) = ("yyyy.MM.dd", @"HHómmpss\m");
                break;
            case "pl-PL":
                dates.ShortDatePattern = "dd.MM.yyyy";
                break;
            case "bg-BG":
                dates.LongTimePattern = "HHчmmмssс";
                break;
            case "en-GB" or "en-US" or "en-CA" or "en-NZ":
                (numbers.PercentPositivePattern, numbers.PercentNegativePattern) = (1, 1);
                break;
        }
        return culture;
    }

    /// <summary>
    /// Of a region that isn't known to have the language, .NET knows the hours and the week alone. It would write the
    /// rest as Americans do, and count the years by the region's calendar. Only English takes the hours from there:
    /// nobody writes "7:05 PM" in German, also on a computer that speaks English.
    /// </summary>
    static DateTimeFormatInfo DatesOf(string language, string region)
    {
        var name = $"{language}-{region}";
        var there = new CultureInfo(name).DateTimeFormat;
        if (IsKnown(name)) return there;
        if (language != "en") return new CultureInfo(language).DateTimeFormat;
        var dates = new CultureInfo(WorldEnglish).DateTimeFormat;
        (dates.ShortTimePattern, dates.FirstDayOfWeek) = (there.ShortTimePattern, there.FirstDayOfWeek);
        return dates;
    }

    static bool IsKnown(string culture)
    {
        try
        {
            return CultureInfo.GetCultureInfo(culture, predefinedOnly: true) is not null;
        }
        catch (CultureNotFoundException)
        {
            return false;
        }
    }
}
