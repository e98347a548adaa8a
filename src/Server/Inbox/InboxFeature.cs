/*
 * Delivers letters to players and answers the commands that read, delete and claim them. Send and
 * the cheat command both end in Deliver, which stores the letter through InboxTable and then
 * queues a push of its title. Clients get titles with the game state, and fetch a body and its
 * attachments by reading one letter. The attachment state in the title decides what is allowed:
 * ContainsAttachments permits a claim and forbids deletion.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using static Kestrel.Tidewood.Protocol.InboxMessageAttachmentStateType;

namespace Kestrel.Tidewood.Server.Inbox;

/// <summary>Letters, and the rewards that come with them. Every feature sends through <see cref="Send"/>.</summary>
sealed class InboxFeature(DesignData design, Database database, Clock clock, Outbox outbox, IClients clients) : Feature
{
    readonly InboxTable letters = new(database);

    /// <summary>
    /// Stores a letter, and pushes its title if the player is connected. The player needn't be loaded. Returns the
    /// title, or null for a player who is simulated, or no longer exists.
    /// </summary>
    public InboxMessageTitleParam? Send(long player, Letter letter) => !letters.ReadsLetters(player)
        ? null
        : Deliver(player, letter.Type, BytesOf(letter.Title), BytesOf(letter.Body), letter.Attachments);

    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.InboxMessage.Add(letters.Titles(player.Id));

    [Command(CommandCode.ReadInboxMessage)]
    ReadInboxMessageResponse Read(Player player, ReadInboxMessageRequest request)
    {
        var letter = Require(player, request.MessageId);
        // Skips the write if the letter is already read, or if the client asks to leave the flag
        // alone.
        if (!request.NoUpdateOnReadFlag && !letter.Title.IsRead)
            letters.MarkRead(request.MessageId);

        return new()
        {
            MessageBody = new()
            {
                MessageId = request.MessageId,
                BodyProtoMessage = letter.Body,
                AttachmentItem = { letter.Attachments.Select(item => item.ToItemParam()) },
            },
        };
    }

    /// <summary>Unknown ids are fine: the letter may have gone to make room.</summary>
    [Command(CommandCode.DeleteInboxMessage)]
    DeleteInboxMessagesResponse Delete(Player player, DeleteInboxMessagesRequest request)
    {
        // Starting from the player's own titles drops ids that are unknown or belong to someone
        // else, which matters because the table deletes by id alone.
        var titles = letters.Titles(player.Id).IntersectBy(request.MessageId, title => title.MessageId).ToList();
        // Checked for the whole request before anything is deleted, so one unclaimed letter keeps
        // them all.
        if (titles.Exists(title => title.AttachmentState == ContainsAttachments))
            throw new Refused(StatusCode.InvalidInboxAttachmentState);

        foreach (var title in titles)
            letters.Delete(title.MessageId);
        return new();
    }

    [Command(CommandCode.ClaimMessageAttachment)]
    ClaimMessageAttachmentResponse Claim(Player player, ClaimMessageAttachmentRequest request)
    {
        var letter = Require(player, request.MessageId);
        if (letter.Title.AttachmentState != ContainsAttachments)
            throw new Refused(StatusCode.InvalidInboxAttachmentState);

        // Changing the state is what makes a second claim fail the check above. For the amounts
        // below, a letter that takes 50 from a player who holds 30 gives max(-50, min(0, -30)) =
        // -30, while a gift of 20 stays max(20, -30) = 20.
        letters.MarkClaimed(request.MessageId);
        // A loss takes no more than there is.
        player.Inventory.Earn(letter.Attachments.Select(item => new ItemTransaction(
            item.Item, Math.Max(item.Amount, Math.Min(0, -player.Inventory.GetAmount(item.Item))))).ToList());
        if (letter.Title.MessageType == InboxMessageType.GuildProjectCompletedMessage)
            player.Report(new GuildProjectRewardClaimed());
        return new();
    }

    [Command(CommandCode.SendInboxMessageCheat)]
    SendInboxMessageCheatResponse SendAny(Player player, SendInboxMessageCheatRequest request)
    {
        // The type, the items and the amounts are all checked before Deliver, so a refused request
        // stores no letter.
        var items = request.AttachmentItem.Select(item => item.ToItemTransaction()).ToList();
        if (!Enum.IsDefined(request.MessageType))
            throw new Refused(StatusCode.InvalidData);
        if (items.Exists(item => design.Items.Find(item.Item) is null))
            throw new Refused(StatusCode.InvalidItemId);
        if (items.Exists(item => item.Amount is < int.MinValue or > int.MaxValue))
            throw new Refused(StatusCode.InvalidInventoryItemAmount);

        // A correction lists what it brings and takes, unless the developer has written something else.
        var body = request is { MessageType: InboxMessageType.VessaMessage, BodyProtoMessage.IsEmpty: true }
            ? BytesOf(new InboxMessageVessaBodyParam { Item = { request.AttachmentItem } })
            : request.BodyProtoMessage;
        var title = Deliver(player.Id, request.MessageType, request.TitleProtoMessage, body, items);
        return new() { MessageId = title.MessageId };
    }

    InboxMessageTitleParam Deliver(
        long player, InboxMessageType type, ByteString titleRecord, ByteString body, IEnumerable<ItemTransaction> items)
    {
        // Zero amounts are dropped before the state is chosen, so a letter with nothing else
        // counts as NoAttachments and can be deleted without a claim.
        var attachments = items.Summed().Where(item => item.Amount != 0).ToList();
        var title = new InboxMessageTitleParam
        {
            MessageType = type,
            CreationTime = clock.Now,
            TitleProtoMessage = titleRecord,
            AttachmentState = attachments.Count > 0 ? ContainsAttachments : NoAttachments,
        };
        // The id exists only after the insert. It is set before the push is queued, as the push
        // and the caller share this title object.
        title.MessageId = letters.Add(player, new(title, body, attachments));
        outbox.Add(() => clients.Push(player, new InboxUpdateResponse { Message = { title } }));
        return title;
    }

    /// <summary>
    /// Find matches both the player and the id, so another player's letter is refused just like an
    /// unknown one.
    /// </summary>
    StoredLetter Require(Player player, long message) =>
        letters.Find(player.Id, message) ?? throw new Refused(StatusCode.InvalidInboxMessageId);

    /// <summary>
    /// A letter without a title or body record is stored with empty bytes instead of null, which
    /// ByteString doesn't allow in a message field.
    /// </summary>
    static ByteString BytesOf(IMessage? record) => record?.ToByteString() ?? ByteString.Empty;
}
