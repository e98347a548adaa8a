/*
 * Gives each kind of message a type of its own that joins its title to its body. Most classes are
 * empty: they only tell a base class, ARewardInboxMessage or AInboxMessage, their own type and the
 * protocol class of their body. The two records do without that base and keep just the title, or
 * the title and the attachments. Factories that take a title and a body fit the create parameter
 * of the inbox service's ReadInboxMessageAsync, which calls them once the server has sent the
 * body.
 */
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox;

/// <summary>A message of any type, without its body.</summary>
public sealed record RewardInboxMessage(InboxMessageTitleParam Title, IReadOnlyList<ItemParam> Attachments)
    : IRewardInboxMessage
{
    /// <summary>
    /// Reads only the attachments, which lie outside the type-specific part of the body, so it
    /// serves any type of message. If the answer had no body, ReadInboxMessageAsync passes an empty
    /// one and the list is empty.
    /// </summary>
    public static RewardInboxMessage CreateRewardMessage(InboxMessageTitleParam title, InboxMessageBodyParam body) =>
        new(title, body.AttachmentItem);
}

public sealed record SystemMessageInboxMessage(InboxMessageTitleParam Title) : IInboxMessage
{
    /// <summary>
    /// The body goes unused, but the parameter is needed for the method to fit as a create
    /// function.
    /// </summary>
    public static SystemMessageInboxMessage CreateReadMessage(InboxMessageTitleParam title, InboxMessageBodyParam _) =>
        new(title);
}

/// <summary>
/// Naming itself as the first type argument lets the inherited factory return this class and not
/// just the base.
/// </summary>
public sealed class GameIntroMessage : ARewardInboxMessage<GameIntroMessage, InboxMessageGameIntroBodyParam>;

public sealed class CompensationMessage : ARewardInboxMessage<CompensationMessage, InboxMessageCompensationBodyParam>
{
    /// <summary>
    /// The title carries its own serialized record, so this needs no body and no request. Pass only
    /// titles of the compensation type: the type isn't checked, and protobuf can read another
    /// type's bytes into the wrong fields without an error. Malformed bytes throw.
    /// </summary>
    public static InboxMessageCompensationTitleParam GetReadTitle(InboxMessageTitleParam title) =>
        InboxMessageCompensationTitleParam.Parser.ParseFrom(title.TitleProtoMessage);
}

/// <summary>Items that were credited or taken without the player's doing.</summary>
public sealed class VessaMessage : ARewardInboxMessage<VessaMessage, InboxMessageVessaBodyParam>;

public sealed class VoucherMessage : ARewardInboxMessage<VoucherMessage, InboxMessageVoucherBodyParam>;

public sealed class OfferPurchaseMessage
    : ARewardInboxMessage<OfferPurchaseMessage, InboxMessageOfferPurchaseBodyParam>;

public sealed class OfferwallMessage : ARewardInboxMessage<OfferwallMessage, InboxMessageOfferWallBodyParam>;

public sealed class CommunityPageFreeGiftMessage
    : ARewardInboxMessage<CommunityPageFreeGiftMessage, InboxMessageCommunityPageFreeGiftBodyParam>
{
    /// <summary>
    /// Offers the inherited factory under a public name of this class.
    /// </summary>
    public static CommunityPageFreeGiftMessage CreatedReadMessage(
        InboxMessageTitleParam title, InboxMessageBodyParam body) => CreateReadMessage(title, body);
}

public sealed class EventResourceConversionMessage
    : ARewardInboxMessage<EventResourceConversionMessage, InboxMessageEventResourceConversionBodyParam>;

public sealed class SeasonFestivalEndMessage
    : ARewardInboxMessage<SeasonFestivalEndMessage, InboxMessageSeasonFestivalEndBodyParam>;

/// <summary>
/// Derives from AInboxMessage, as GuildInviteMessage does, and so is not one of the
/// ARewardInboxMessage types.
/// </summary>
public sealed class SeasonFestivalEndIsNearMessage
    : AInboxMessage<SeasonFestivalEndIsNearMessage, InboxMessageSeasonFestivalEndIsNearBodyParam>;

public sealed class SeasonPassVaultMessage
    : ARewardInboxMessage<SeasonPassVaultMessage, InboxMessageSeasonPassVaultBodyParam>
{
    public static SeasonPassVaultMessage CreatedReadMessage(InboxMessageTitleParam title, InboxMessageBodyParam body) =>
        CreateReadMessage(title, body);
}

public sealed class HelpFulfillOrderMessage
    : ARewardInboxMessage<HelpFulfillOrderMessage, InboxMessageHelpFulfillOrderBodyParam>;

/// <summary>An invitation, or the answer to an application.</summary>
public sealed class GuildInviteMessage : AInboxMessage<GuildInviteMessage, InboxMessageGuildInvitationBodyParam>;

public sealed class GuildProjectCompletedMessage
    : ARewardInboxMessage<GuildProjectCompletedMessage, InboxMessageGuildProjectCompletedBodyParam>;

public sealed class PlayerTournamentThresholdRewardMessage
    : ARewardInboxMessage<PlayerTournamentThresholdRewardMessage, InboxMessagePlayerEventThresholdBodyParam>;

public sealed class PlayerTournamentCompletedMessage
    : ARewardInboxMessage<PlayerTournamentCompletedMessage, InboxMessagePlayerEventCompletedBodyParam>;

/// <summary>
/// Shares its body class and its interface with GuildEventCruiseShipThresholdRewardMessage, so code
/// written for the interface can take either.
/// </summary>
public sealed class GuildTournamentThresholdRewardMessage
    : ARewardInboxMessage<GuildTournamentThresholdRewardMessage, InboxMessageGuildEventThresholdBodyParam>,
        IGuildTournamentThresholdRewardMessage;

public sealed class GuildTournamentCompletedMessage
    : ARewardInboxMessage<GuildTournamentCompletedMessage, InboxMessageGuildEventCompletedBodyParam>,
        IGuildTournamentRankingRewardMessage;

public sealed class GuildEventCruiseShipThresholdRewardMessage
    : ARewardInboxMessage<GuildEventCruiseShipThresholdRewardMessage, InboxMessageGuildEventThresholdBodyParam>,
        IGuildTournamentThresholdRewardMessage;

/// <summary>
/// Has the same body class and interface as GuildTournamentCompletedMessage; only the type tells
/// the two apart.
/// </summary>
public sealed class CruiseTournamentCompletedMessage
    : ARewardInboxMessage<CruiseTournamentCompletedMessage, InboxMessageGuildEventCompletedBodyParam>,
        IGuildTournamentRankingRewardMessage;
