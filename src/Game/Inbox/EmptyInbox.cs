/*
 * Answers both queries with nothing, an empty list or a count of 0, and never calls the filter.
 */
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox;

/// <summary>An inbox without messages.</summary>
sealed class EmptyInbox : IInboxService
{
    public IReadOnlyList<InboxMessageTitleParam> GetInboxMessageTitles(Func<InboxMessageTitleParam, bool>? filter) =>
        [];

    public int GetUnreadMessageCount(Func<InboxMessageTitleParam, bool>? filter) => 0;
}
