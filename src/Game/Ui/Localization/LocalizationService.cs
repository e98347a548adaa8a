/*
 * Keeps the one loaded language, answers lookups in it and tells labels when to write their texts
 * again. Each choice of a language goes through TrySet, which loads the table, hands it to the
 * library with a formatter, puts the global replacements back and announces the language. Changes
 * to replacements and debug options end in an announcement too. While no language is loaded,
 * lookups give neutral text.
 */
using System.Globalization;
using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization.Library;

namespace Kestrel.Tidewood.Game.Ui.Localization;

/// <summary>Texts come from the content folder, a folder for each language.</summary>
sealed class LocalizationService(string content, Device device, ISaveService saved, ITimeService time)
    : GameService, ILocalizationService
{
    readonly Localize library = new();
    readonly Value<Language> language = new(Localization.Language.None);

    /// <summary>By placeholder. The library forgets them with each language.</summary>
    readonly Dictionary<string, string> replacements = [];

    /// <summary>The first one is the fallback.</summary>
    public IReadOnlyList<LanguageDataReference> AvailableLanguages { get; init; } =
        [new("en-US", "en", "language.english"), new("de-DE", "de", "language.german")];

    public IValue<Language> Language => language;

    public string LocaleCode { get; private set; } = "";

    /// <summary>
    /// Codes must match exactly: "de-DE" and "de" both find German, while "de-AT" finds nothing and
    /// gives false, so that the caller can try its next choice.
    /// </summary>
    public bool TrySetLanguage(string code, bool ignoreActiveCheck = false) =>
        AvailableLanguages.FirstOrDefault(known => (known.CultureCode == code || known.EngineLanguage == code)
            && (known.IsAvailableForPlayer || ignoreActiveCheck)) is { } found && TrySet(found);

    /// <summary>
    /// Needs at least one entry in AvailableLanguages.
    /// </summary>
    public bool TrySetFallbackLanguage() => TrySet(AvailableLanguages[0]);

    public void RemoveTranslations()
    {
        // The library is emptied first, so that labels which rewrite on the announcement get
        // neutral text. The replacements stay in this class for the next language.
        library.Dispose();
        Announce(Localization.Language.None);
    }

    public void SetGlobalReplacement(string name, string? value)
    {
        var placeholder = $"{{{name}}}";
        // Also ends here when null is given for a name that has no value, as both sides are null.
        if (replacements.GetValueOrDefault(placeholder) == value) return;
        if (value is null) replacements.Remove(placeholder);
        else replacements[placeholder] = value;
        FillGlobalReplacements();
        language.Announce();
    }

    public void EnableDebugMode(bool isEnabled) => SetOptions(library.Options with { DebugModeActive = isEnabled });

    /// <summary>
    /// A duration in words gets its sign twice, once as a looked-up text and once as a duration: "5
    /// min||". With double signs off, the library strips them and adds one: "5 min|".
    /// </summary>
    public void EnableDoubleDebugSign(bool isEnabled) =>
        SetOptions(library.Options with { RemoveDoubleDebugSign = !isEnabled });

    public void SetDebugSign(string sign) => SetOptions(library.Options with { DebugSign = sign });

    public void EnableAlwaysShowTextIds(bool isEnabled) =>
        SetOptions(library.Options with { AlwaysShowTextIds = isEnabled });

    public RichText Localize(LocalizerParams text) =>
        library.IsInitialized ? LocalizerModeHandler.Localize(text, library) : LocalizerModeHandler.Neutral(text);

    /// <summary>The player's choice, else what the machine speaks, else the fallback.</summary>
    internal void ChooseFirstLanguage() => _ = TrySetLanguage(saved.Get(SaveKeys.PreferredLanguageKey))
        || TrySetLanguage(device.LanguageCode)
        || TrySetFallbackLanguage();

    protected override void Initialize() => ChooseFirstLanguage();

    /// <summary>The old language goes only once the new one is there.</summary>
    bool TrySet(LanguageDataReference reference)
    {
        Language loaded;
        try
        {
            // Only an unknown culture gives false. Other failures pass to the caller, and the old
            // language still works, since nothing has been changed yet.
            loaded = Load(reference);
        }
        catch (CultureNotFoundException failure)
        {
            Log.Error<Localize>($"Culture Info is invalid for {reference.CultureCode}! "
                + $"Using fallback to system setting ({CultureInfo.CurrentCulture.Name})\n{failure}");
            Log.Error<Localize>("Localize initialization failed!");
            Log.Error<LocalizationService>($"Could not init Localize with cultureCode {reference.CultureCode}");
            return false;
        }
        library.Dispose();
        library.Init(loaded, new LocalizeFormatter(loaded, time, (key, parts) => library.Text(key, parts)));
        FillGlobalReplacements();
        LocaleCode = loaded.CultureCode;
        // The announcement comes later, so language.Current is still the previous one here, and
        // the code is saved only if it differs.
        if (LocaleCode != language.Current.CultureCode) saved.Set(SaveKeys.PreferredLanguageKey, LocaleCode);
        Announce(loaded);
        return true;
    }

    void FillGlobalReplacements()
    {
        // Add throws on a name that is there already, so the library's list is emptied before it
        // is filled again.
        library.GlobalReplacements.Dispose();
        foreach (var (placeholder, value) in replacements) library.GlobalReplacements.Add(placeholder, value);
    }

    void Announce(Language loaded)
    {
        if (language.Current == loaded) language.Announce();
        else language.Current = loaded;
    }

    void SetOptions(TextDebugOptions options)
    {
        if (options == library.Options) return;
        library.Options = options;
        language.Announce();
    }

    /// <summary>The texts ship with the game, so they have its version.</summary>
    Language Load(LanguageDataReference reference) =>
        new(reference.CultureCode, ContentTexts.Load(content, reference.EngineLanguage), device.CountryCode)
        {
            Version = new(device.Version.ToString(), Directory.GetLastWriteTimeUtc(content)),
        };
}
