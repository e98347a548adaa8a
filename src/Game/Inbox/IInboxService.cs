using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox;

/// <summary>A full list of titles has replaced the known ones.</summary>
public sealed record InboxInfoReceivedEvent : IGameEvent;

public sealed record InboxTitleAddedEvent(InboxMessageTitleParam AddedTitleParam) : IGameEvent;

public sealed record InboxTitleDeletedEvent(long DeletedMessageId, InboxMessageType DeletedMessageType) : IGameEvent;

/// <summary>Messages have come, or were read, claimed or deleted.</summary>
public sealed record InboxUpdatedEvent : IGameEvent;

public sealed record InboxMessagePushedEvent(
    IReadOnlyList<InboxMessageTitleParam> PushedMessageTitleParams) : IGameEvent;

public enum MessageUpdateType { Added, Removed }

/// <summary>The player's messages. A refused command faults its task and changes nothing.</summary>
public interface IInboxService
{
    /// <summary>Other features consume these; the dialog neither lists nor counts them.</summary>
    IReadOnlyList<InboxMessageType> InboxDialogIgnoredMessageTypes { get; }

    void SetInboxMessageTitles(IEnumerable<InboxMessageTitleParam> titles);

    /// <summary>For titles that come in the answer to another feature's command.</summary>
    void AddOrUpdateInboxMessageTitles(IEnumerable<InboxMessageTitleParam> titles);

    IReadOnlyList<InboxMessageTitleParam> GetInboxMessageTitles(Func<InboxMessageTitleParam, bool>? filter = null);

    InboxMessageTitleParam? FindTitle(long messageId);

    /// <summary>False for what was collected on another computer meanwhile.</summary>
    bool IsUncollected(long messageId) =>
        FindTitle(messageId) is { AttachmentState: InboxMessageAttachmentStateType.ContainsAttachments };

    bool TryGetMessageTypeAdditionalData(
        InboxMessageType type, [NotNullWhen(true)] out InboxMessageTypeAdditionalData? data) =>
        (data = Array.Find(InboxMessageTypeAdditionalData.All, entry => entry.MessageType == type)) is not null;

    int GetUnreadMessageCount(Func<InboxMessageTitleParam, bool>? filter = null);

    /// <summary>Null for an unknown id. A message is fetched once.</summary>
    /// <param name="noUpdateOnReadStatus">Leaves it unread.</param>
    /// <param name="create">The factory of the message's class.</param>
    Task<TMessage?> ReadInboxMessageAsync<TMessage>(
        long messageId, bool noUpdateOnReadStatus, Func<InboxMessageTitleParam, InboxMessageBodyParam, TMessage> create)
        where TMessage : class, IInboxMessage;

    Task DeleteInboxMessageAsync(long messageId);

    Task DeleteMultipleInboxMessagesAsync(IEnumerable<long> messageIds);

    /// <summary>Answers what has changed in the inventory. Nothing flies, and the message stays.</summary>
    Task<IReadOnlyList<InventoryChange>> ClaimMessageAttachmentsAsync(long messageId);

    /// <summary>The rewards fly up from the middle of the window.</summary>
    Task ClaimMessageAttachmentsWithPelletDropAsync(long messageId);

    /// <summary>
    /// A title that differs in a new full list is added in its new form and then removed in its old one: look the id
    /// up before believing a removal.
    /// </summary>
    void RegisterForSpecificInboxMessageTypeUpdates(
        InboxMessageType type, Action<InboxMessageTitleParam, MessageUpdateType> callback);

    void UnregisterForSpecificInboxMessageTypeUpdates(
        InboxMessageType type, Action<InboxMessageTitleParam, MessageUpdateType> callback);

    bool IsListed(InboxMessageTitleParam title) => !InboxDialogIgnoredMessageTypes.Contains(title.MessageType);

    /// <summary>Something in it can still be collected.</summary>
    bool HoldsGift(InboxMessageTitleParam title) =>
        title.AttachmentState == InboxMessageAttachmentStateType.ContainsAttachments
        && !(TryGetMessageTypeAdditionalData(title.MessageType, out var data) && data.HideAttachmentState);

    bool DoMessagesIncludeType(IEnumerable<InboxMessageTitleParam>? titles, InboxMessageType type) =>
        titles?.Any(title => title.MessageType == type) ?? false;

    /// <summary>Oldest first.</summary>
    int SortByCreationTime(InboxMessageTitleParam x, InboxMessageTitleParam y) =>
        x.CreationTime.CompareTo(y.CreationTime);

    /// <summary>The oldest first. One that fails waits for the next time, and doesn't keep the others back.</summary>
    async Task TakeEachAsync(
        IEnumerable<InboxMessageTitleParam> titles, Func<InboxMessageTitleParam, Task> takeAsync)
    {
        foreach (var title in titles.Order(Comparer<InboxMessageTitleParam>.Create(SortByCreationTime)))
            try
            {
                await takeAsync(title);
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                failure.LogFailure<IInboxService>();
            }
    }
}
