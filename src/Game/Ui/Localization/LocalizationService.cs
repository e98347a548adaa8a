using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Ui.Localization;

/// <summary>Texts come from the content folder, a folder for each language.</summary>
sealed class LocalizationService : GameService, ILocalizationService
{
    /// <summary>A culture for each language the game speaks, the first one for everybody else.</summary>
    static readonly string[] Cultures = ["en-US", "de-DE"];

    readonly string content;
    readonly Device device;
    readonly Language fallback;
    readonly Value<Language> language;
    readonly Dictionary<string, string> replacements = [];
    readonly HashSet<string> missing = [];

    public LocalizationService(string content, Device device)
    {
        (this.content, this.device) = (content, device);
        language = new(fallback = Load(Cultures[0]));
    }

    public IValue<Language> Language => language;

    public IReadOnlyList<string> AvailableLanguages => Cultures;

    public bool TrySetLanguage(string cultureCode)
    {
        var culture = Cultures.FirstOrDefault(known => known == cultureCode)
            ?? Cultures.FirstOrDefault(known => known[..2] == cultureCode.Split('-', '_')[0]);
        if (culture is null) return false;
        if (culture == language.Current.CultureCode) return true;
        language.Current = culture == Cultures[0] ? fallback : Load(culture);
        return true;
    }

    public void SetGlobalReplacement(string name, string value)
    {
        if (replacements.GetValueOrDefault(name) == value) return;
        replacements[name] = value;
        language.Announce();
    }

    public RichText Localize(LocalizerParams text) => text switch
    {
        LocalizerParams.Keyed keyed => Text(keyed.Key, [.. keyed.Placeholders.Select(Localize)]),
        LocalizerParams.Plain plain => plain.Text,
        LocalizerParams.Duration time => Formatter.Duration(TimeSpan.FromSeconds(time.Seconds), time.Format),
        LocalizerParams.Date date => Formatter.Date(DateTime.UnixEpoch.AddSeconds(date.Timestamp), date.Type),
        LocalizerParams.Formatted number => Number(number),
        _ => throw new ArgumentOutOfRangeException(nameof(text), $"Unhandled localizer mode {text.GetType().Name}"),
    };

    /// <summary>The player's choice, else what the machine speaks.</summary>
    protected override void Initialize()
    {
        var chosen = Get<ISaveService>().Get(SaveKeys.PreferredLanguageKey);
        if (!TrySetLanguage(chosen)) TrySetLanguage(device.LanguageCode);
    }

    LocalizeFormatter Formatter => new(language.Current, Get<ITimeService>(), Text);

    string Number(LocalizerParams.Formatted number) => number.Number.ToString(number.Style switch
    {
        LocalizerParams.NumberStyle.Percentage => $"P{number.Precision}",
        LocalizerParams.NumberStyle.Currency => $"C{number.Precision}",
        _ => $"N{number.Precision}",
    }, language.Current.Culture);

    /// <summary>A text that a language lacks is shown in English, and one that doesn't exist as its key.</summary>
    RichText Text(string key, RichText[] placeholders)
    {
        var text = language.Current.Find(key) ?? fallback.Find(key);
        if (text is null && missing.Add(key)) Log.Warning<LocalizationService>($"There is no text \"{key}\".");
        return Markup.Parse(text ?? key, name =>
            int.TryParse(name, out var index) ? placeholders.ElementAtOrDefault(index)
            : replacements.TryGetValue(name, out var value) ? (RichText)value
            : null);
    }

    Language Load(string culture) => new(culture, ContentTexts.Load(content, culture[..2]));
}
