/*
 * Keeps fetched inbox messages in memory by message id, so that a reader can ask for one as the
 * concrete type it expects. An entry stays until it is removed, replaced or cleared.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Inbox;

/// <summary>The messages whose bodies were fetched.</summary>
sealed class ReadInboxMessageHolder
{
    readonly Dictionary<long, IInboxMessage> messages = [];

    /// <summary>
    /// A message with the same id replaces the earlier one.
    /// </summary>
    public void AddMessage(IInboxMessage message) => messages[message.Title.MessageId] = message;

    public void Remove(long messageId) => messages.Remove(messageId);

    public void Clear() => messages.Clear();

    public bool TryGetReportById<TMessage>(long messageId, [NotNullWhen(true)] out TMessage? message)
        where TMessage : class, IInboxMessage
    {
        // An unknown id gives false silently; only a stored message of another type is logged.
        var stored = messages.GetValueOrDefault(messageId);
        message = stored as TMessage;
        if (stored is not null && message is null)
            Log.Error<ReadInboxMessageHolder>(
                $"Tried to get read report with id {messageId} which is of message type {stored.Title.MessageType} "
                + $"but the saved message was not of type {typeof(TMessage).Name}");
        return message is not null;
    }
}
