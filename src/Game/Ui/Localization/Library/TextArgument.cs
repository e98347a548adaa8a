using System.Globalization;
using Kestrel.Tidewood.Engine.Text;

namespace Kestrel.Tidewood.Game.Ui.Localization.Library;

/// <summary>What fills {0}, {1} … of a text.</summary>
/// <param name="Number">The value behind the text, for placeholders with a format of their own.</param>
public readonly record struct TextArgument(RichText Text, double? Number = null)
{
    const int WidestAlignment = 1000;

    public static implicit operator TextArgument(string text) => new(text);

    /// <summary>
    /// Fills a placeholder such as "0", "1:00" or "2,-8:N1"; null if it isn't one for these. "0:day|days" is the word
    /// that goes with the number, which may stand in it: "0:once|# times".
    /// </summary>
    internal static RichText? Fill(string placeholder, IReadOnlyList<TextArgument> arguments, CultureInfo culture)
    {
        var (head, format) = Split(placeholder, ':');
        var (position, alignment) = Split(head, ',');
        if (!int.TryParse(position, culture, out var index) || index < 0 || index >= arguments.Count) return null;
        if (!int.TryParse(alignment ?? "0", CultureInfo.InvariantCulture, out var width)) return null;
        if (width is > WidestAlignment or < -WidestAlignment) return null;
        var (text, number) = arguments[index];
        try
        {
            if (format is not null && number is { } value) text = Format(value, text.Text, format, culture);
        }
        catch (FormatException)
        {
            return null;
        }
        var missing = Math.Abs(width) - text.Text.Length;
        if (missing <= 0) return text;
        var padding = new TextRun(new(' ', missing), SpanStyle.None);
        return new(width > 0 ? [padding, .. text.Runs] : [.. text.Runs, padding]);
    }

    /// <summary>What "0:day|days" says where no number is known; null for any other placeholder.</summary>
    internal static RichText? WordForSeveral(string placeholder) =>
        Split(placeholder, ':').After is { } format && Split(format, '|').After is { } several
            ? (RichText)several
            : null;

    static string Format(double number, string written, string format, CultureInfo culture) =>
        Split(format, '|') is (var one, { } several) ? number == 1 ? one : several.Replace("#", written)
        : double.IsInteger(number) ? ((long)number).ToString(format, culture) : number.ToString(format, culture);

    static (string Before, string? After) Split(string text, char separator) =>
        text.Split(separator, 2) is [var before, var after] ? (before, after) : (text, null);
}
