/*
 * Keeps the titles of the player's messages and does what is done with them: reading, deleting and
 * claiming attachments. Game states replace the whole list, pushes add to it or update it, and
 * each change is told to the callbacks for the message's type and sent as events. Bodies are
 * fetched on demand and kept in readMessages, whose messages hold title objects; whatever replaces
 * or removes a title must therefore drop its message there too. Requests are awaited, and the list
 * may change meanwhile, so titles are looked up again afterwards.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox;

sealed class InboxService(params AInboxWatcher[] watchers) : GameService, IInboxService
{
    /// <summary>
    /// Each list is in order of registration; RunCallbacks goes through it backwards.
    /// </summary>
    readonly Dictionary<InboxMessageType, List<Action<InboxMessageTitleParam, MessageUpdateType>>> callbacks = [];
    readonly ReadInboxMessageHolder readMessages = new();

    /// <summary>By id, in the order in which they came.</summary>
    OrderedDictionary<long, InboxMessageTitleParam> all = [];

    /// <summary>
    /// Nothing in this service filters by this list. Titles and unread counts include these types
    /// unless the caller's filter leaves them out.
    /// </summary>
    public IReadOnlyList<InboxMessageType> InboxDialogIgnoredMessageTypes { get; } =
    [
        InboxMessageType.SystemMessage,
        InboxMessageType.PlayerEventThresholdMessage,
        InboxMessageType.GuildEventThresholdMessage,
        InboxMessageType.OfferPurchaseMessage,
        InboxMessageType.EventResourceConversionMessage,
        InboxMessageType.OpenEmailConnectDialog,
        InboxMessageType.SeasonPassVaultMessage,
        InboxMessageType.GuildEventCruiseShipThresholdMessage,
        InboxMessageType.FreeLuckyTreatMessage,
    ];

    /// <summary>
    /// Protobuf messages compare by content, so a changed title counts as both added and removed.
    /// With 1 and 2 before, and a changed 2 and a new 3 now, added is 2 and 3, removed is 1 and the
    /// old 2, and missed is only 3.
    /// </summary>
    public void SetInboxMessageTitles(IEnumerable<InboxMessageTitleParam> titles)
    {
        var before = all;
        all = [];
        foreach (var title in titles) all[title.MessageId] = title;
        // Both lists are finished before any callback runs, since a callback may change the inbox.
        var added = all.Values.Except(before.Values).ToList();
        var removed = before.Values.Except(all.Values).ToList();
        readMessages.Clear();
        Events.SendEvent(new InboxInfoReceivedEvent());
        foreach (var title in added) RunCallbacks(title, MessageUpdateType.Added);
        foreach (var title in removed) RunCallbacks(title, MessageUpdateType.Removed);
        // What came while the connection was lost was never pushed. After a start, each feature looks for its own.
        if (added.FindAll(title => !before.ContainsKey(title.MessageId)) is { Count: > 0 } missed
            && Get<IInitializationStateService>().IsGameReady) Events.SendEvent(new InboxMessagePushedEvent(missed));
    }

    public void AddOrUpdateInboxMessageTitles(IEnumerable<InboxMessageTitleParam> titles)
    {
        foreach (var title in titles)
        {
            // Must be asked before the next line stores the title. A known one keeps its place in
            // the order and causes no Added callback.
            var isKnown = all.ContainsKey(title.MessageId);
            all[title.MessageId] = title;
            if (isKnown)
            {
                readMessages.Remove(title.MessageId); // It holds the replaced title.
                continue;
            }

            RunCallbacks(title, MessageUpdateType.Added);
            Events.SendEvent(new InboxTitleAddedEvent(title));
        }

        Events.SendEvent(new InboxUpdatedEvent());
    }

    /// <summary>
    /// The list is updated first, so that handlers of the event can find the titles in it. The
    /// event also carries titles that were already known.
    /// </summary>
    public void ApplyPush(InboxUpdateResponse push)
    {
        AddOrUpdateInboxMessageTitles(push.Message);
        Events.SendEvent(new InboxMessagePushedEvent(push.Message));
    }

    /// <summary>
    /// Returns a copy, so callers may delete messages while going through it.
    /// </summary>
    public IReadOnlyList<InboxMessageTitleParam> GetInboxMessageTitles(Func<InboxMessageTitleParam, bool>? filter) =>
        [.. filter is null ? all.Values : all.Values.Where(filter)];

    public InboxMessageTitleParam? FindTitle(long messageId) => all.GetValueOrDefault(messageId);

    public int GetUnreadMessageCount(Func<InboxMessageTitleParam, bool>? filter) =>
        GetInboxMessageTitles(filter).Count(title => !title.IsRead);

    public async Task<TMessage?> ReadInboxMessageAsync<TMessage>(
        long messageId, bool noUpdateOnReadStatus, Func<InboxMessageTitleParam, InboxMessageBodyParam, TMessage> create)
        where TMessage : class, IInboxMessage
    {
        // A kept message will do unless the server must still be told that it was read. One
        // fetched with noUpdateOnReadStatus and still unread is requested again by the first real
        // reading.
        if (readMessages.TryGetReportById<TMessage>(messageId, out var known)
            && (known.Title.IsRead || noUpdateOnReadStatus)) return known;
        if (FindOrWarn(messageId, "read") is not { } title) return null;

        var answer = await SendAsync(
            new ReadInboxMessageRequest { MessageId = messageId, NoUpdateOnReadFlag = noUpdateOnReadStatus });
        var current = FindTitle(messageId); // A game state, a push or a deletion may have come meanwhile.
        title = current ?? title;
        // Only ever sets the flag: a look that doesn't count as reading leaves it as it was.
        title.IsRead |= !noUpdateOnReadStatus;
        try
        {
            var message = create(title, answer.MessageBody ?? new());
            // A message deleted meanwhile is still returned to the caller, but isn't kept, as its
            // id is no longer in the list.
            if (current is not null) readMessages.AddMessage(message);
            return message;
        }
        finally
        {
            // Sent even if create throws, because the title may already be marked as read.
            Events.SendEvent(new InboxUpdatedEvent());
        }
    }

    public Task DeleteInboxMessageAsync(long messageId) => Loop.IsQuitting || FindOrWarn(messageId, "delete") is null
        ? Task.CompletedTask
        : DeleteMultipleInboxMessagesAsync([messageId]);

    public async Task DeleteMultipleInboxMessagesAsync(IEnumerable<long> messageIds)
    {
        var ids = messageIds.Where(id => FindOrWarn(id, "delete") is not null).ToList();
        await SendAsync(new DeleteInboxMessagesRequest { MessageId = { ids } });
        // Looks each title up only when its turn comes. An id given twice is gone by the second
        // time, so its removal is announced once; one removed during the request is skipped.
        foreach (var title in ids.Select(FindTitle).OfType<InboxMessageTitleParam>())
        {
            all.Remove(title.MessageId);
            readMessages.Remove(title.MessageId);
            Events.SendEvent(new InboxTitleDeletedEvent(title.MessageId, title.MessageType));
            RunCallbacks(title, MessageUpdateType.Removed);
        }

        Events.SendEvent(new InboxUpdatedEvent());
    }

    /// <summary>
    /// Gives an empty list, without a request, when the game is quitting, the id is unknown or
    /// there is nothing left to claim.
    /// </summary>
    public async Task<IReadOnlyList<InventoryChange>> ClaimMessageAttachmentsAsync(long messageId)
    {
        if (Loop.IsQuitting || FindOrWarn(messageId, "claim attachments from") is not { } title) return [];
        if (title.AttachmentState != InboxMessageAttachmentStateType.ContainsAttachments)
        {
            Log.Warning<InboxService>($"Tried to claim attachments from messageId {messageId}, "
                + $"but attachment state was {title.AttachmentState}");
            return [];
        }

        var answer = await SendAsync(new ClaimMessageAttachmentRequest { MessageId = messageId });
        // Marks the title held since before the request; the next line marks the one now in the
        // list, if there still is one.
        title.AttachmentState = InboxMessageAttachmentStateType.CollectedAttachments;
        FindTitle(messageId)?.AttachmentState = title.AttachmentState; // A reconnection brings new title objects.
        var changes = Get<IPlayerInventoryService>().TakeChangesBy(answer);
        Events.SendEvent(new InboxUpdatedEvent());
        return changes;
    }

    public async Task ClaimMessageAttachmentsWithPelletDropAsync(long messageId)
    {
        var changes = await ClaimMessageAttachmentsAsync(messageId);
        Get<IFlyingRewardPelletService>().DropPellets(
            changes.Select(change => change.ToItemTransaction()), Get<UiRoot>().WindowBounds.Center);
    }

    public void RegisterForSpecificInboxMessageTypeUpdates(
        InboxMessageType type, Action<InboxMessageTitleParam, MessageUpdateType> callback)
    {
        if (!callbacks.TryAdd(type, [callback])) callbacks[type].Add(callback);
    }

    /// <summary>
    /// Delegates are equal if they have the same target and method, so pass the one that was
    /// registered. An unknown one is ignored.
    /// </summary>
    public void UnregisterForSpecificInboxMessageTypeUpdates(
        InboxMessageType type, Action<InboxMessageTitleParam, MessageUpdateType> callback) =>
        callbacks.GetValueOrDefault(type)?.Remove(callback);

    protected override void Initialize()
    {
        foreach (var watcher in watchers)
            RegisterForSpecificInboxMessageTypeUpdates(watcher.MessageType, watcher.OnMessageUpdated);
    }

    /// <summary>The latest registration runs first.</summary>
    void RunCallbacks(InboxMessageTitleParam title, MessageUpdateType update)
    {
        // Runs over a copy, so a callback may register or unregister others. AsEnumerable picks
        // the Reverse that leaves the registered list as it is.
        foreach (var callback in callbacks.GetValueOrDefault(title.MessageType, []).AsEnumerable().Reverse().ToList())
            Guard.Run(callback, call => call(title, update));
    }

    InboxMessageTitleParam? FindOrWarn(long messageId, string action)
    {
        var title = FindTitle(messageId);
        if (title is null) Log.Warning<InboxService>($"Tried to {action} unknown messageId {messageId}");
        return title;
    }

    Task<TResponse> SendAsync<TResponse>(IRequest<TResponse> request) where TResponse : IMessage<TResponse>, new() =>
        Get<INetworkService>().SendNetworkMessageAsync(request, isShared: true);
}
