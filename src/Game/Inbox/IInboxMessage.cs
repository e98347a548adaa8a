using Google.Protobuf;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox;

/// <summary>A message that was read.</summary>
public interface IInboxMessage
{
    /// <summary>The inbox's own title: later reads and claims show in it.</summary>
    InboxMessageTitleParam Title { get; }
}

public interface IRewardInboxMessage : IInboxMessage
{
    IReadOnlyList<ItemParam> Attachments { get; }
}

/// <summary>The result of a guild's or a cruise ship's tournament.</summary>
public interface IGuildTournamentRankingRewardMessage : IRewardInboxMessage
{
    InboxMessageGuildEventCompletedBodyParam Body { get; }
}

/// <summary>A threshold reached in one of these.</summary>
public interface IGuildTournamentThresholdRewardMessage : IRewardInboxMessage
{
    InboxMessageGuildEventThresholdBodyParam Body { get; }
}

/// <summary>Gives each class of message its decoded body and its factory.</summary>
public abstract class AInboxMessage<TSelf, TBody> : IInboxMessage
    where TSelf : AInboxMessage<TSelf, TBody>, new() where TBody : IMessage<TBody>, new()
{
    public InboxMessageTitleParam Title { get; private init; } = null!;
    public TBody Body { get; } = new();
    private protected InboxMessageBodyParam Answer { get; private init; } = null!;

    /// <exception cref="InvalidProtocolBufferException">The body is no such record.</exception>
    public static TSelf CreateReadMessage(InboxMessageTitleParam title, InboxMessageBodyParam body)
    {
        var message = new TSelf { Title = title, Answer = body };
        message.Body.MergeFrom(body.BodyProtoMessage);
        return message;
    }
}

public abstract class ARewardInboxMessage<TSelf, TBody> : AInboxMessage<TSelf, TBody>, IRewardInboxMessage
    where TSelf : ARewardInboxMessage<TSelf, TBody>, new() where TBody : IMessage<TBody>, new()
{
    public IReadOnlyList<ItemParam> Attachments => Answer.AttachmentItem;
}
