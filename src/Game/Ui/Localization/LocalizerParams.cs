namespace Kestrel.Tidewood.Game.Ui.Localization;

/// <summary>
/// What a text shows, independent of the language: a key with placeholders, a number, a duration, a date, or plain
/// text.
/// </summary>
public abstract record LocalizerParams
{
    /// <summary>A text of the game by its key. Placeholders fill {0}, {1} …</summary>
    public static LocalizerParams CreateText(string key, params LocalizerParams[] placeholders) =>
        new Keyed(key, placeholders);

    public static LocalizerParams CreateNumber(double number, int precision = 0) =>
        new Formatted(number, NumberStyle.Number, precision);

    /// <summary>0.25 shows as 25%.</summary>
    public static LocalizerParams CreatePercentage(double share, int precision = 0) =>
        new Formatted(share, NumberStyle.Percentage, precision);

    public static LocalizerParams CreateCurrency(double amount, int precision = 2) =>
        new Formatted(amount, NumberStyle.Currency, precision);

    /// <summary>For running times: always the same number of units.</summary>
    public static LocalizerParams CreateDurationTicking(double seconds, int maxPrecision = 2, int minPrecision = 1) =>
        new Duration(seconds, new(DurationType.Default, minPrecision, maxPrecision));

    /// <summary>For given times: leaves out what is zero, as in "5 min".</summary>
    public static LocalizerParams CreateDurationFixed(double seconds, int maxPrecision = 2, int minPrecision = 1) =>
        new Duration(seconds, new(DurationType.StopOnZero, minPrecision, maxPrecision));

    public static LocalizerParams CreateDurationDigits(double seconds, int maxPrecision = 2, int minPrecision = 1) =>
        new Duration(seconds, new(DurationType.DigitsOnly, minPrecision, maxPrecision));

    public static LocalizerParams CreateDate(
        int timestamp, DateTimeLocalizationType type = DateTimeLocalizationType.Default) => new Date(timestamp, type);

    /// <summary>A web address that differs by language.</summary>
    public static LocalizerParams CreateUrl(string key) => new Url(key);

    /// <summary>Names, messages and all else that is shown as it stands.</summary>
    public static LocalizerParams CreateUnlocalizedPlainText(string? text) => new Plain(text ?? "");

    public static implicit operator LocalizerParams(long number) => CreateNumber(number);

    internal sealed record Keyed(string Key, IReadOnlyList<LocalizerParams> Placeholders) : LocalizerParams
    {
        /// <summary>Lists compare their entries: a row that says the same keeps its cell, and a click on it.</summary>
        public bool Equals(Keyed? other) =>
            other is not null && Key == other.Key && Placeholders.SequenceEqual(other.Placeholders);

        public override int GetHashCode() => HashCode.Combine(Key, Placeholders.Count);
    }

    internal sealed record Formatted(double Number, NumberStyle Style, int Precision) : LocalizerParams;

    internal sealed record Duration(double Seconds, DurationFormat Format) : LocalizerParams;

    internal sealed record Date(int Timestamp, DateTimeLocalizationType Type) : LocalizerParams;

    internal sealed record Url(string Key) : LocalizerParams;

    internal sealed record Plain(string Text) : LocalizerParams;

    internal enum NumberStyle { Number, Percentage, Currency }
}
