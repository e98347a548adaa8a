using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.VessaMessages;

/// <summary>Claims the messages that credit or take items by themselves. They stay in the inbox as a receipt.</summary>
sealed class VessaMessageListener : GameService
{
    protected override void Initialize()
    {
        Events.AddListener<InboxInfoReceivedEvent>(_ => CollectVessaRewards());
        Events.AddListener<InboxMessagePushedEvent>(_ => CollectVessaRewards());
    }

    static bool FilterVessaMessages(InboxMessageTitleParam title) => title.MessageType == InboxMessageType.VessaMessage;

    void CollectVessaRewards() => Guard.InBackground(async () =>
    {
        var inbox = Get<IInboxService>();
        foreach (var title in inbox.GetInboxMessageTitles(FilterVessaMessages))
        {
            if (title.AttachmentState != InboxMessageAttachmentStateType.ContainsAttachments) continue;

            try
            {
                await inbox.ClaimMessageAttachmentsAsync(title.MessageId);
            }
            catch (Exception trouble) when (trouble.IsRequestFailure())
            {
                Log.Exception<VessaMessageListener>(trouble); // It must not hold up the messages behind it.
            }
        }
    });
}
