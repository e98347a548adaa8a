/*
 * Chooses the library call for each kind of parameter, or a neutral form that needs no loaded
 * language. Localize prepares placeholders through ArgumentOf, which calls Localize again, so that
 * texts can nest. Plain text falls through to Neutral, which throws for a kind that neither method
 * knows.
 */
using System.Globalization;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Game.Ui.Localization.Library;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Ui.Localization;

/// <summary>Turns each kind of <see cref="LocalizerParams"/> into text.</summary>
static class LocalizerModeHandler
{
    /// <summary>
    /// The percentage and currency cases must stay above the general Formatted case, which would
    /// otherwise take them as plain numbers.
    /// </summary>
    public static RichText Localize(LocalizerParams text, Localize library) => text switch
    {
        Keyed keyed => library.Text(keyed.Key, [.. keyed.Placeholders.Select(part => ArgumentOf(part, library))]),
        Url url => library.Url(url.Key),
        Duration time => library.Duration(time.Seconds, time.Format),
        Date date => library.DateTime(date.Timestamp, date.Type),
        Formatted { Style: NumberStyle.Percentage } share => library.Percentage(share.Number, share.Precision),
        Formatted { Style: NumberStyle.Currency } money => library.Currency(money.Number, money.Precision),
        Formatted number => library.Number(number.Number, number.Precision),
        _ => Neutral(text),
    };

    /// <summary>What is shown while no language is loaded.</summary>
    public static RichText Neutral(LocalizerParams text) => text switch
    {
        Plain plain => plain.Text,
        Keyed keyed => keyed.Key,
        Url url => url.Key,
        Duration time => DateTimeHelper.ToTimeSpan(time.Seconds).ToString("c", CultureInfo.InvariantCulture),
        Date date => DateTimeHelper.FromUnixTimeStamp(date.Timestamp).ToString("G", CultureInfo.CurrentCulture),
        Formatted { Style: NumberStyle.Percentage } share =>
            share.Number.ToString($"P{share.Precision}", CultureInfo.InvariantCulture),
        Formatted number => number.Number.ToString(CultureInfo.InvariantCulture),
        _ => throw new ArgumentOutOfRangeException(nameof(text), $"Unhandled localizer mode {text.GetType().Name}"),
    };

    /// <summary>
    /// The number goes along with its text, so that a placeholder can choose by it: in American
    /// English, 1250 turns "{0:day|# days}" into "1,250 days". Other kinds carry no number, and a
    /// format in their placeholder has no effect.
    /// </summary>
    static TextArgument ArgumentOf(LocalizerParams part, Localize library) =>
        new(Localize(part, library), (part as Formatted)?.Number);
}
