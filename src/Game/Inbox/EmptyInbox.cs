using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox;

/// <summary>Nobody has written.</summary>
sealed class EmptyInbox : IInboxService
{
    public IReadOnlyList<InboxMessageTitleParam> GetInboxMessageTitles(Func<InboxMessageTitleParam, bool>? filter) =>
        [];

    public int GetUnreadMessageCount(Func<InboxMessageTitleParam, bool>? filter) => 0;
}
