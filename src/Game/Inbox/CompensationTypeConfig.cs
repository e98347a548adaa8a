using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox;

/// <summary>What a compensation says, by its cause.</summary>
static class CompensationTypeConfig
{
    public static LocalizerParams Title(InboxMessageCompensationTitleParam title) =>
        Text(title.CompensationType, title.HardCodedText, "title");

    public static LocalizerParams Description(InboxMessageCompensationBodyParam body) =>
        Text(body.CompensationType, body.HardCodedText, "text");

    static LocalizerParams Text(CompensationType type, string sent, string part) => type switch
    {
        CompensationType.HardCoded => LocalizerParams.CreateUnlocalizedPlainText(sent),
        CompensationType.TextIsLocaKey => LocalizerParams.CreateText(sent),
        _ => LocalizerParams.CreateText($"{TextsOf(type)}.{part}"),
    };

    static string TextsOf(CompensationType type) => type switch
    {
        CompensationType.LongDownTime => "letters.longDownTime",
        CompensationType.UnexpectedDownTime => "letters.unexpectedDownTime",
        CompensationType.TechnicalIssue => "letters.technicalIssue",
        CompensationType.DailyQuestResetTimer => "letters.dailyQuestReset",
        _ => "letters.compensation",
    };
}
