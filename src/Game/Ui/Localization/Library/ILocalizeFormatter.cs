using System.Globalization;
using Kestrel.Tidewood.Engine.Text;

namespace Kestrel.Tidewood.Game.Ui.Localization.Library;

/// <summary>Writes numbers and times as a language does.</summary>
public interface ILocalizeFormatter
{
    string FormatNumber(double number, int decimalPrecision);

    string FormatCurrency(double number, int decimalPrecision);

    string FormatPercentage(double number, int decimalPrecision);

    RichText FormatDuration(TimeSpan span, DurationFormat format);

    RichText FormatDateTime(DateTime utc, DateTimeLocalizationType type);

    /// <param name="format">The culture's, such as "d" for its short date, or one's own. It is local time.</param>
    string FormatDateTime(DateTime utc, string format);
}

/// <summary>Needs no texts: durations are digits, and dates have the culture's general form.</summary>
public class SimpleFormatter(CultureInfo culture) : ILocalizeFormatter
{
    protected CultureInfo Culture => culture;

    public string FormatNumber(double number, int decimalPrecision) => number.ToString($"N{decimalPrecision}", culture);

    public string FormatCurrency(double number, int decimalPrecision) =>
        number.ToString($"C{decimalPrecision}", culture);

    public string FormatPercentage(double number, int decimalPrecision) =>
        number.ToString($"P{decimalPrecision}", culture);

    public virtual RichText FormatDuration(TimeSpan span, DurationFormat format) =>
        span.ToString(span.Days > 0 ? @"d\.hh\:mm\:ss" : @"hh\:mm\:ss", CultureInfo.InvariantCulture);

    public virtual RichText FormatDateTime(DateTime utc, DateTimeLocalizationType type) => utc.ToString("G", culture);

    public string FormatDateTime(DateTime utc, string format) => utc.ToLocalTime().ToString(format, culture);
}
