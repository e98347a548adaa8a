using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.LuckyTreats;

/// <summary>Takes community treats out of their letters.</summary>
sealed class CommunityLuckyTreatInboxRewardChecker : GameService
{
    const InboxMessageType Letters = InboxMessageType.FreeLuckyTreatMessage;

    bool isClaiming;

    IInboxService Inbox => Get<IInboxService>();

    public async Task ClaimAndStartListeningAsync()
    {
        try
        {
            await ClaimAsync();
        }
        finally
        {
            StartListeningForInboxUpdates();
        }
    }

    void StartListeningForInboxUpdates()
    {
        Inbox.UnregisterForSpecificInboxMessageTypeUpdates(Letters, OnLuckyTreatInboxChanged);
        Inbox.RegisterForSpecificInboxMessageTypeUpdates(Letters, OnLuckyTreatInboxChanged);
    }

    void OnLuckyTreatInboxChanged(InboxMessageTitleParam title, MessageUpdateType update)
    {
        if (update != MessageUpdateType.Removed) Guard.InBackground(ClaimAndUseOneAsync);
    }

    async Task ClaimAndUseOneAsync()
    {
        if (!await ClaimAsync()) return;
        var treats = Get<ILuckyTreatService>();
        var community = treats.CommunityLuckyTreatResourceBalancingAsset.Id;
        treats.MarkLuckyTreatClaimAsSeen(community, hasSeen: false);
        await Get<IPlayerActivity>().UntilFreeAsync();
        // The player may have used it meanwhile.
        if (treats.GetCurrentMaxTreatUsageAmount(community) > 0) await treats.UseLuckyTreatAsync(community, 1);
    }

    /// <summary>Answers whether there was a letter. A run that is under way takes those that come meanwhile.</summary>
    async Task<bool> ClaimAsync()
    {
        if (isClaiming) return false;
        isClaiming = true;
        using var _ = new DisposeAction(() => isClaiming = false);
        var hasClaimed = false;
        // While the game quits no letter is deleted, and the first one would come up for ever.
        while (!Loop.IsQuitting
            && Inbox.GetInboxMessageTitles(title => title.MessageType == Letters) is [var letter, ..])
        {
            // An earlier run may have been cut off between the two steps.
            if (letter.AttachmentState == InboxMessageAttachmentStateType.ContainsAttachments)
            {
                await Inbox.ClaimMessageAttachmentsAsync(letter.MessageId);
                hasClaimed = true;
            }
            await Inbox.DeleteInboxMessageAsync(letter.MessageId);
        }
        return hasClaimed;
    }
}
