/*
 * Turns the type of a compensation message into its title or description. Title, Heading and
 * Description differ only in the type, the sent text and the key they hand to Text, which makes
 * the choice. Text shows the sent text as it is, reads it as a key, or takes a key from the table,
 * with Fallback for types that aren't listed.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox;

/// <param name="Texts">It says the texts KEY.title and KEY.text.</param>
sealed record CompensationTypeData(CompensationType CompensationType, string Texts)
{
    /// <summary>
    /// "letters.technicalIssue" becomes "letters.technicalIssue.title".
    /// </summary>
    public string TitleLocalizationKey => $"{Texts}.title";

    public string DescriptionLocalizationKey => $"{Texts}.text";
}

/// <summary>What a compensation says, by its cause.</summary>
static class CompensationTypeConfig
{
    /// <summary>
    /// Generic has no row in the table, so it gets here like an unlisted type and reads
    /// "letters.compensation.title" or ".text".
    /// </summary>
    static readonly CompensationTypeData Fallback = new(CompensationType.Generic, "letters.compensation");

    /// <summary>
    /// A type added here needs both texts, .title and .text, under its prefix.
    /// </summary>
    static readonly CompensationTypeData[] All =
    [
        new(CompensationType.LongDownTime, "letters.longDownTime"),
        new(CompensationType.UnexpectedDownTime, "letters.unexpectedDownTime"),
        new(CompensationType.TechnicalIssue, "letters.technicalIssue"),
        new(CompensationType.DailyQuestResetTimer, "letters.dailyQuestReset"),
    ];

    /// <summary>
    /// Goes by the title's own type, so it needs no body.
    /// </summary>
    public static LocalizerParams Title(InboxMessageCompensationTitleParam title) =>
        Heading(title, title.CompensationType);

    /// <summary>Over the opened message, whose body decides how its title is read.</summary>
    public static LocalizerParams Heading(InboxMessageCompensationTitleParam title, CompensationType bodyType) =>
        Text(bodyType, title.HardCodedText, data => data.TitleLocalizationKey);

    /// <summary>
    /// Only here is a name passed on, so titles that are keys are made without one.
    /// </summary>
    public static LocalizerParams Description(InboxMessageCompensationBodyParam body) =>
        Text(body.CompensationType, body.HardCodedText, data => data.DescriptionLocalizationKey, body.Name);

    static bool TryGetCompensationTypeData(CompensationType type, [NotNullWhen(true)] out CompensationTypeData? data) =>
        (data = Array.Find(All, entry => entry.CompensationType == type)) is not null;

    /// <summary>
    /// The arm for an empty name must stand before the general one for keys. Types from the table
    /// ignore both the sent text and the name.
    /// </summary>
    static LocalizerParams Text(
        CompensationType type, string sent, Func<CompensationTypeData, string> keyOf, string name = "") =>
        type switch
        {
            CompensationType.HardCoded => LocalizerParams.CreateUnlocalizedPlainText(sent),
            // A text with a placeholder of its own is left without names such as {home}.
            CompensationType.TextIsLocaKey when name == "" => LocalizerParams.CreateText(sent),
            CompensationType.TextIsLocaKey => LocalizerParams.CreateText(sent, PlayerNames.ToText(name)),
            _ => LocalizerParams.CreateText(keyOf(TryGetCompensationTypeData(type, out var data) ? data : Fallback)),
        };
}
