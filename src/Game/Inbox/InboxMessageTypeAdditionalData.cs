/*
 * Tells the inbox how to present a message type: where its title and text come from, which icon it
 * has and which view shows its content. The table All holds one entry per type listed; Of builds
 * each entry from a view class, and a with expression then sets what only some entries need. Of
 * the types in the inbox service's InboxDialogIgnoredMessageTypes, only SystemMessage has an entry
 * here.
 */
using Kestrel.Tidewood.Game.Inbox.Ui.Messages;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox;

using Type = Kestrel.Tidewood.Protocol.InboxMessageType;
/// <summary>How the dialog shows a type of message. Its texts are KEY.title and KEY.text.</summary>
public sealed record InboxMessageTypeAdditionalData(InboxMessageType MessageType, string Texts, string Icon)
{
    /// <summary>
    /// Types may share a view class or texts: six use RewardMessageContentDisplay, and both
    /// Christmas types read letters.christmas. A with expression copies the entry that Of made,
    /// view factory included, and changes only the named property.
    /// </summary>
    internal static readonly InboxMessageTypeAdditionalData[] All =
    [
        Of<SystemMessageContentDisplay>(Type.SystemMessage, "letters.system", "info"),
        Of<GameIntroMessageContentDisplay>(Type.GameIntroMessage, "letters.welcome", "kiko"),
        Of<CompensationMessageContentDisplay>(Type.CompensationMessage, "letters.compensation", "mail", true),
        Of<VoucherMessageContentDisplay>(Type.VoucherMessage, "letters.voucher", "ticket"),
        Of<VessaMessageContentDisplay>(Type.VessaMessage, "letters.receipt", "list")
            with { HideAttachmentState = true },
        Of<HelpFulfillOrderMessageContentDisplay>(Type.HelpFulfillOrder, "letters.help", "handshake"),
        Of<RewardMessageContentDisplay>(Type.PlaneCompletedMessage, "letters.plane", "plane"),
        Of<RewardMessageContentDisplay>(Type.ShipCompletedMessage, "letters.ship", "ship"),
        Of<RewardMessageContentDisplay>(Type.LiveOpsXMas, "letters.christmas", "christmas-tree"),
        Of<RewardMessageContentDisplay>(Type.LiveOpsXMas2024, "letters.christmas", "christmas-tree"),
        Of<RewardMessageContentDisplay>(Type.LiveOpsNewYear, "letters.newYear", "fireworks"),
        Of<RewardMessageContentDisplay>(Type.LiveOpsNewYear2024, "letters.newYear", "fireworks"),
        Of<CommunityPageFreeGiftContentDisplay>(Type.CommunityPageFreeGift, "letters.communityGift", "gift"),
        Of<OfferwallMessageContentDisplay>(Type.OfferWall, "letters.offerwall", "gem"),
        Of<SeasonFestivalEndMessageContentDisplay>(Type.SeasonFestivalEndMessage, "letters.seasonEnd", "rosette"),
        Of<SeasonFestivalEndIsNearMessageContentDisplay>(
            Type.SeasonFestivalEndIsNearMessage, "letters.seasonEndIsNear", "hourglass"),
        Of<GuildInviteMessageContentDisplay>(Type.GuildInvitation, "letters.invitation", "", true),
        Of<GuildInviteMessageContentDisplay>(Type.GuildInvitationFromApplication, "letters.application", "", true),
        Of<GuildProjectCompletedMessageContentDisplay>(
            Type.GuildProjectCompletedMessage, "letters.project", "guild", true),
        Of<PlayerTournamentCompletedMessageContentDisplay>(
            Type.PlayerEventCompletedMessage, "letters.playerTournament", "trophy")
            with { HideAttachmentState = true },
        Of<GuildTournamentCompletedMessageContentDisplay>(
            Type.GuildEventCompletedMessage, "letters.guildTournament", "trophy")
            with { HideAttachmentState = true },
        Of<CruiseTournamentCompletedMessageContentDisplay>(
            Type.GuildEventCruiseShipCompletedMessage, "letters.cruiseTournament", "cruise-ship")
            with { HideAttachmentState = true },
    ];

    /// <summary>The title's text is built from the title's record.</summary>
    public bool TitleDisplayNeedsByteString { get; private init; }

    /// <summary>The list shows no sign of attachments: something else hands them out.</summary>
    public bool HideAttachmentState { get; private init; }

    /// <summary>
    /// Follows from Texts, so letters.ship gives letters.ship.title here and letters.ship.text
    /// below. A new entry needs both keys in the localized texts.
    /// </summary>
    public string TitleLocalizationKey => $"{Texts}.title";
    public string DescriptionLocalizationKey => $"{Texts}.text";

    /// <summary>
    /// A factory, so that each call gives a new view and no two messages share one. Only Of sets
    /// it: an entry made with the public constructor alone has null here, and calling it would
    /// throw.
    /// </summary>
    internal Func<ASpecificInboxMessageContentDisplay> ContentDisplayReference { get; private init; } = null!;

    /// <summary>
    /// The constraint makes the compiler refuse a view class of the wrong base or without a
    /// parameterless constructor. needsRecord ends up as TitleDisplayNeedsByteString; the call has
    /// to pass it for a type whose title text takes values from the title's record.
    /// </summary>
    static InboxMessageTypeAdditionalData Of<TDisplay>(Type type, string texts, string icon, bool needsRecord = false)
        where TDisplay : ASpecificInboxMessageContentDisplay, new() => new(type, texts, icon)
        {
            ContentDisplayReference = () => new TDisplay(), TitleDisplayNeedsByteString = needsRecord,
        };
}
