using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox;

public static class InboxOrder
{
    /// <summary>
    /// The oldest first. One that fails waits for the next showing, and doesn't keep the others back.
    /// </summary>
    public static async Task TakeEachAsync(
        this IInboxService inbox, IEnumerable<InboxMessageTitleParam> titles,
        Func<InboxMessageTitleParam, Task> takeAsync)
    {
        foreach (var title in titles.Order(Comparer<InboxMessageTitleParam>.Create(inbox.SortByCreationTime)))
            try
            {
                await takeAsync(title);
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                failure.LogFailure<InboxService>();
            }
    }
}
