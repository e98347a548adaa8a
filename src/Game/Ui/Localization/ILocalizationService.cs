using System.Globalization;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Game.Ui.Localization.Library;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Ui.Localization;

/// <summary>A language that the game ships.</summary>
/// <param name="EngineLanguage">The device language it answers to, and the name of its folder of texts.</param>
/// <param name="LanguageLocalizationKey">The text with its name.</param>
public sealed record LanguageDataReference(string CultureCode, string EngineLanguage, string LanguageLocalizationKey)
{
    /// <summary>Off for a translation that isn't finished.</summary>
    public bool IsAvailableForPlayer { get; init; } = true;
}

/// <summary>
/// Turns what is to be shown into words of the player's language. While none is loaded, texts are their keys and
/// numbers have a neutral form.
/// </summary>
public interface ILocalizationService
{
    /// <summary>
    /// Code that shows texts watches this. It is also announced when texts change for another reason.
    /// </summary>
    IValue<Language> Language { get; }

    /// <summary>In the order in which they are offered.</summary>
    IReadOnlyList<LanguageDataReference> AvailableLanguages { get; }

    /// <summary>The culture code of the language that was loaded last, even if it has been removed since.</summary>
    string LocaleCode { get; }

    /// <summary>Such as "pt-BR". This and its two parts are empty while no language is loaded.</summary>
    string CultureCodeFromLoadedLanguage => Language.Current.CultureCode;

    string LanguageCodeFromLoadedLanguage => Language.Current.LanguageCode;

    string CountryCodeFromLoadedLanguage => Language.Current.CountryCode;

    /// <summary>With its accents. The operations below give the letters alone.</summary>
    RichText Localize(LocalizerParams text);

    string Text(string key, params LocalizerParams[] args) => Localize(CreateText(key, args)).Text;

    string Text(string key, IEnumerable<string> args) => Text(key, args.Select(CreateUnlocalizedPlainText).ToArray());

    string Text(double number, int decimalPrecision) => Localize(CreateNumber(number, decimalPrecision)).Text;

    string Percentage(double number, int decimalPrecision) => Localize(CreatePercentage(number, decimalPrecision)).Text;

    string Currency(double number, int decimalPrecision) => Localize(CreateCurrency(number, decimalPrecision)).Text;

    string Duration(double seconds) => CultureCodeFromLoadedLanguage == ""
        ? seconds.ToString(CultureInfo.InvariantCulture)
        : Duration(seconds, new(DurationType.Default));

    string Duration(double seconds, DurationFormat format) => Localize(new Duration(seconds, format)).Text;

    string Date(DateTime utc, DateTimeLocalizationType type = DateTimeLocalizationType.Default) =>
        Localize(CreateDate((int)DateTimeHelper.ToUnixTime(utc), type)).Text;

    string Url(string key) => Localize(CreateUrl(key)).Text;

    /// <summary>Loads a language and remembers it on this machine. If that can't be done, nothing changes.</summary>
    /// <param name="code">Exactly its culture code, or the device language that it answers to.</param>
    /// <param name="ignoreActiveCheck">Also finds languages that aren't offered to players.</param>
    bool TrySetLanguage(string code, bool ignoreActiveCheck = false);

    bool TrySetFallbackLanguage();

    void RemoveTranslations();

    /// <summary>Fills {name} from now on, in all texts that take no arguments.</summary>
    /// <param name="value">Null leaves the placeholder standing again.</param>
    void SetGlobalReplacement(string name, string? value);

    /// <summary>Ends every translated text with a sign. Loading a language resets this and the next three.</summary>
    void EnableDebugMode(bool isEnabled);

    /// <summary>Whether a text that is made of others keeps their signs.</summary>
    void EnableDoubleDebugSign(bool isEnabled);

    void SetDebugSign(string sign);

    void EnableAlwaysShowTextIds(bool isEnabled);
}
