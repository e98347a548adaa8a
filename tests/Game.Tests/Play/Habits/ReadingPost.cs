/*
 * Claims the attachments of one letter per call, once the inbox feature is unlocked. Act picks the
 * first title that is both listed and full and lets TryRead press its way through the inbox. Where
 * TryByHand yields false, the inbox service is asked for the claim directly.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Inbox.Ui;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Takes what lies in the letters.</summary>
sealed class ReadingPost : IHabit
{
    public bool Act(Islander player)
    {
        var post = player.Get<IInboxService>();
        if (!player.Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Inbox)) return false;
        if (post.GetInboxMessageTitles(title => post.IsListed(title) && IsFull(title)).FirstOrDefault()
            is not { MessageId: var letter }) return false;
        if (!player.TryByHand("post", () => TryRead(player, post, letter)))
            player.Do(() => post.ClaimMessageAttachmentsWithPelletDropAsync(letter));
        return true;
    }

    static bool IsFull(InboxMessageTitleParam title) =>
        title.AttachmentState == InboxMessageAttachmentStateType.ContainsAttachments;

    static bool TryRead(Islander player, IInboxService post, long letter)
    {
        player.Press("inbox.title");
        player.Press(player.SeeRow<InboxTitleCellView>(title => title.Item.MessageId == letter));
        player.Hand.RunFor(.5);
        player.Press(player.See<InboxDialog>()?.FindControl("inbox.claim"));
        player.Hand.RunFor(1);
        player.LookUp();
        // Judged by the letter, not by the presses: one that is gone from the inbox counts as
        // read, as does one that no longer contains attachments.
        return post.FindTitle(letter) is not { } title || !IsFull(title);
    }
}
