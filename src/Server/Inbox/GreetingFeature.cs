using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Inbox;

/// <summary>The welcome letter, and greetings for whoever plays at Christmas or New Year.</summary>
sealed class GreetingFeature(DesignData design, Clock clock, InboxFeature inbox) : Feature
{
    public override IEnumerable<SetUpStep<Player>> PlayerSetUp => [new("welcomeLetter", Welcome)];

    public override void CatchUp(Player player)
    {
        if (clock.Date is not { } today) return;
        InboxMessageType? holiday = today switch
        {
            { Month: 12, Day: >= 24 and <= 26 } => InboxMessageType.LiveOpsXMas,
            { Month: 1, Day: <= 3 } => InboxMessageType.LiveOpsNewYear,
            _ => null,
        };
        if (holiday is { } type && player.Get<GreetingState>().Begin(type, today.Year))
            inbox.Send(player.Id, new(type) { Attachments = design.Constants.HolidayGift });
    }

    void Welcome(Player player) =>
        inbox.Send(player.Id, new(InboxMessageType.GameIntroMessage) { Attachments = design.Constants.WelcomeGift });
}

sealed class GreetingState : IPlayerState
{
    public static string Domain => "greetings";

    /// <summary>Year and message type of each holiday letter.</summary>
    public HashSet<string> Sent { get; init; } = [];

    /// <summary>False if it was greeted in that year, or in a later one before the clock was put back.</summary>
    public bool Begin(InboxMessageType type, int year)
    {
        var letter = $"{year:0000} {(int)type}";
        return !Sent.Any(earlier => earlier[4..] == letter[4..] && string.CompareOrdinal(earlier, letter) > 0)
            && Sent.Add(letter);
    }
}
