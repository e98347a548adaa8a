using Kestrel.Tidewood.Engine.Core;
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
    readonly HashSet<string> warnings = [];

    public Localize() => GlobalReplacements = new GlobalReplacements(WrapPlaceHolderName);

    public bool IsInitialized => loaded is not null;

    public LanguageVersion LoadedVersion => loaded?.Language.Version ?? LanguageVersion.Invalid;

    public TextDebugOptions Options { get; set; } = new();

    /// <summary>Whether named placeholders are given without the braces that they have in the texts.</summary>
    public bool AutoWrapNamedPlaceholders { get; set; }

    public IGlobalReplacements GlobalReplacements { get; set; }

    public DurationFormat DefaultDurationFormattingOption { get; set; } = new(DurationType.Default);

    public DateTimeLocalizationType DefaultDateTimeFormattingOption { get; set; }

    (Language Language, ILocalizeFormatter Formatter) Loaded =>
        loaded ?? throw new InvalidOperationException("[Verbalo-Engine] Localize is not initialized!");

    public void Init(Language language, ILocalizeFormatter? formatter = null) =>
        loaded = (language, formatter ?? new SimpleFormatter(language.Culture));

    /// <summary>Forgets the table, the global replacements and the debug options.</summary>
    public void Dispose()
    {
        loaded = null;
        GlobalReplacements.Dispose();
        Options = new();
    }

    public string WrapPlaceHolderName(string placeholderName) =>
        AutoWrapNamedPlaceholders ? $"{{{placeholderName}}}" : placeholderName;

    /// <summary>
    /// Arguments fill the numbered placeholders, which may have an alignment and a format: {0,4:00}. Without arguments
    /// the global replacements are filled in instead, and "{0:day|days}" says "days".
    /// </summary>
    public RichText Text(string textId, params IReadOnlyList<TextArgument> arguments) => arguments.Count == 0
        ? Text(textId, text => Replace(text, GlobalReplacements.Apply))
        : Text(textId, text => Markup.Parse(text, item => Fill(textId, item, arguments)));

    public RichText Text(string textId, IReadOnlyDictionary<string, string> replacements) =>
        Text(textId, text => Replace(text, letters =>
        {
            foreach (var (name, value) in replacements) letters = letters.Replace(WrapPlaceHolderName(name), value);
            return GlobalReplacements.Apply(letters);
        }));

    /// <summary>Never has a debug sign.</summary>
    public string Url(string textId) => LookUp(textId, text => Replace(text, GlobalReplacements.Apply)).Text;

    public RichText Number(double number, int decimalPrecision) =>
        AddDebugSign(Loaded.Formatter.FormatNumber(number, decimalPrecision));

    public RichText Currency(double number, int decimalPrecision) =>
        AddDebugSign(Loaded.Formatter.FormatCurrency(number, decimalPrecision));

    public RichText Percentage(double number, int decimalPrecision) =>
        AddDebugSign(Loaded.Formatter.FormatPercentage(number, decimalPrecision));

    public RichText Duration(TimeSpan span, DurationFormat? option = null) =>
        AddDebugSign(Loaded.Formatter.FormatDuration(span, option ?? DefaultDurationFormattingOption));

    public RichText Duration(double seconds, DurationFormat? option = null) =>
        Duration(DateTimeHelper.ToTimeSpan(seconds), option);

    public RichText DateTime(double unixSeconds, DateTimeLocalizationType? option = null) =>
        DateTime(DateTimeHelper.FromUnixTimeStamp(unixSeconds), option);

    public RichText DateTime(DateTime utc, DateTimeLocalizationType? option = null) =>
        AddDebugSign(Loaded.Formatter.FormatDateTime(utc, option ?? DefaultDateTimeFormattingOption));

    public RichText DateTime(DateTime utc, string format) =>
        AddDebugSign(Loaded.Formatter.FormatDateTime(utc, format));

    RichText Text(string textId, Func<string, RichText> fill)
    {
        var text = LookUp(textId, fill);
        return Options.AlwaysShowTextIds ? text : AddDebugSign(text);
    }

    RichText LookUp(string textId, Func<string, RichText> fill)
    {
        var language = Loaded.Language;
        if (Options.AlwaysShowTextIds) return textId;
        if (language.Find(textId) is { } text) return fill(text);
        WarnOnce($"There is no text \"{textId}\".");
        return textId;
    }

    /// <summary>The markup is read first, so that a player's name never turns into any.</summary>
    static RichText Replace(string markup, Func<string, string> replace) =>
        new([
            .. Markup.Parse(markup, TextArgument.WordForSeveral).Runs
                .Select(run => run with { Text = replace(run.Text) }).Where(HasText),
        ]);

    static bool HasText(TextRun run) => run.Text != "";

    /// <summary>A malformed item is shown as it is written, so that one bad text doesn't break a dialog.</summary>
    RichText? Fill(string textId, string item, IReadOnlyList<TextArgument> arguments)
    {
        var filled = TextArgument.Fill(item, arguments, Loaded.Language.Culture);
        if (filled is null) WarnOnce($"The arguments of \"{textId}\" can't fill {{{item}}}.");
        return filled;
    }

    void WarnOnce(string warning)
    {
        if (warnings.Add(warning)) Log.Warning<Localize>(warning);
    }

    RichText AddDebugSign(RichText text)
    {
        if (Options is not { DebugModeActive: true, DebugSign: { Length: > 0 } sign }) return text;
        var runs = Options.RemoveDoubleDebugSign
            ? text.Runs.Select(run => run with { Text = run.Text.Replace(sign, "") }).Where(HasText)
            : text.Runs;
        return new([.. runs, new(sign, SpanStyle.None)]);
    }
}
