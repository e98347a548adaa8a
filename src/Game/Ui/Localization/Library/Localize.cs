using Kestrel.Tidewood.Engine.Text;

namespace Kestrel.Tidewood.Game.Ui.Localization.Library;

/// <summary>Aids for finding texts that bypass the translation, and for finding a text's id.</summary>
public sealed record TextDebugOptions
{
    /// <summary>Everything that was looked up or formatted ends with the sign.</summary>
    public bool DebugModeActive { get; init; }

    public string DebugSign { get; init; } = "|";

    /// <summary>A text that is made of others has one sign, not one for each.</summary>
    public bool RemoveDoubleDebugSign { get; init; }

    public bool AlwaysShowTextIds { get; init; }
}

/// <summary>Holds the text table of one language and answers every lookup in it.</summary>
public sealed class Localize
{
    (Language Language, ILocalizeFormatter Formatter)? loaded;

    public bool IsInitialized => loaded is not null;

    public LanguageVersion LoadedVersion => loaded?.Language.Version ?? LanguageVersion.Invalid;

    public TextDebugOptions Options { get; set; } = new();

    /// <summary>They outlast a change of the language.</summary>
    public IGlobalReplacements GlobalReplacements { get; init; } = new GlobalReplacements();

    public DurationFormat DefaultDurationFormattingOption { get; set; } = new(DurationType.Default);

    public DateTimeLocalizationType DefaultDateTimeFormattingOption { get; set; }

    /// <summary>Asked for the ids that the table lacks. Where it has no text either, the id is shown.</summary>
    public Func<string, string?> FindElsewhere { get; init; } = _ => null;

    (Language Language, ILocalizeFormatter Formatter) Loaded =>
        loaded ?? throw new InvalidOperationException("[Verbalo-Engine] Localize is not initialized!");

    public void Init(Language language, ILocalizeFormatter? formatter = null) =>
        loaded = (language, formatter ?? new SimpleFormatter(language.Culture));

    /// <summary>Forgets the table and the debug options.</summary>
    public void Dispose()
    {
        loaded = null;
        Options = new();
    }

    /// <summary>Numbered placeholders may have an alignment and a format: {0,4:00}.</summary>
    public RichText Text(string textId, params IReadOnlyList<TextArgument> arguments) =>
        Text(textId, placeholder => TextArgument.Fill(placeholder, arguments, Loaded.Language.Culture));

    public RichText Text(string textId, IReadOnlyDictionary<string, string> replacements) =>
        Text(textId, name => replacements.TryGetValue(name, out var value) ? (RichText)value : null);

    /// <summary>Never has a debug sign.</summary>
    public string Url(string textId) => LookUp(textId, _ => null).Text;

    public RichText Number(double number, int decimalPrecision) =>
        AddDebugSign(Loaded.Formatter.FormatNumber(number, decimalPrecision));

    public RichText Currency(double number, int decimalPrecision) =>
        AddDebugSign(Loaded.Formatter.FormatCurrency(number, decimalPrecision));

    public RichText Percentage(double number, int decimalPrecision) =>
        AddDebugSign(Loaded.Formatter.FormatPercentage(number, decimalPrecision));

    public RichText Duration(TimeSpan span, DurationFormat? option = null) =>
        AddDebugSign(Loaded.Formatter.FormatDuration(span, option ?? DefaultDurationFormattingOption));

    public RichText DateTime(DateTime utc, DateTimeLocalizationType? option = null) =>
        AddDebugSign(Loaded.Formatter.FormatDateTime(utc, option ?? DefaultDateTimeFormattingOption));

    RichText Text(string textId, Func<string, RichText?> fill)
    {
        var text = LookUp(textId, fill);
        return Options.AlwaysShowTextIds ? text : AddDebugSign(text);
    }

    RichText LookUp(string textId, Func<string, RichText?> fill)
    {
        var language = Loaded.Language;
        if (Options.AlwaysShowTextIds || (language.Find(textId) ?? FindElsewhere(textId)) is not { } text)
            return textId;
        return Markup.Parse(text,
            name => fill(name) ?? (GlobalReplacements.Find(name) is { } value ? (RichText)value : null));
    }

    RichText AddDebugSign(RichText text)
    {
        if (Options is not { DebugModeActive: true, DebugSign: { Length: > 0 } sign }) return text;
        var runs = Options.RemoveDoubleDebugSign
            ? text.Runs.Select(run => run with { Text = run.Text.Replace(sign, "") }).Where(run => run.Text != "")
            : text.Runs;
        return new([.. runs, new(sign, Accent.None)]);
    }
}
