using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox;

/// <summary>Messages have come, or were read, claimed or deleted.</summary>
public sealed record InboxUpdatedEvent : IGameEvent;

public sealed record InboxMessagePushedEvent(
    IReadOnlyList<InboxMessageTitleParam> PushedMessageTitleParams) : IGameEvent;

public interface IInboxService
{
    IReadOnlyList<InboxMessageTitleParam> GetInboxMessageTitles(Func<InboxMessageTitleParam, bool>? filter = null);

    int GetUnreadMessageCount(Func<InboxMessageTitleParam, bool>? filter = null);
}
